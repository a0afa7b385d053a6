/*
 * Lets callers treat four kinds of items alike by way of a table. Each row of kinds holds member
 * pointers into Ownership and WardrobeChannel; KindOf finds the row from the id, and the other
 * methods call through it. An id that no catalogue knows counts as an avatar. No answer is stored
 * here, so each call reflects the state at that moment.
 */
#include "features/wardrobe/picker/identities.h"

#include "account/cognito_auth_service.h"
#include "content/catalogues.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using net::NetworkManager, net::Ownership, net::WardrobeChannel;
using Id = Identities::Id;
using Question = bool (Ownership::*)(Id) const;

// A null catalogue marks the avatars, whose entries come from the avatar database. A null question
// is answered with no.
struct Kind {
  const content::IdentityCatalogue& (*catalogue)();
  Question owned, earned, free, hidden;
  std::string (Ownership::*equipped)() const;
  void (WardrobeChannel::*save)(Id);
};

// Rows stand in the order of PickerMode, which is their index, and the initialisers follow the
// order of the fields in Kind.
constexpr ByMode<Kind> kinds{{{
    {nullptr, &Ownership::IsAvatarOwned, &Ownership::IsAvatarEarned, &Ownership::IsAvatarFree, nullptr,
     &Ownership::EquippedAvatarId, &WardrobeChannel::SaveAvatar},
    {&content::AvatarBorderCatalog, &Ownership::IsBorderOwned, &Ownership::IsBorderEarned, &Ownership::IsBorderFree,
     &Ownership::IsBorderHidden, &Ownership::EquippedBorderId, &WardrobeChannel::SaveBorder},
    {&content::NameStyleCatalog, &Ownership::IsNameStyleOwned, &Ownership::IsNameStyleEarned,
     &Ownership::IsNameStyleFree, &Ownership::IsNameStyleHidden, &Ownership::EquippedNameStyleId,
     &WardrobeChannel::SaveNameStyle},
    {&content::PlateCatalog, &Ownership::IsPlateOwned, &Ownership::IsPlateEarned, &Ownership::IsPlateFree,
     &Ownership::IsPlateHidden, &Ownership::EquippedPlateId, &WardrobeChannel::SavePlate},
}}};

// The id gives the row and which gives the column. Asking whether an avatar is hidden meets a null
// question and returns false without a call.
bool Ask(Question Kind::*which, Id id) {
  NetworkManager& network = NetworkManager::Instance();
  Question question = kinds[Identities::KindOf(id)].*which;
  return question && (network.ownership.*question)(id);
}

}  // namespace

PickerMode Identities::KindOf(Id id) {
  // The first catalogue that has the form wins; avatars have none to ask and are what remains.
  for (PickerMode kind : pickerModes)
    if (kinds[kind].catalogue && kinds[kind].catalogue().HasForm(id)) return kind;
  return PickerMode::Avatars;
}

std::vector<std::string> Identities::IdsOf(PickerMode kind) {
  std::vector<std::string> ids;
  if (kinds[kind].catalogue)
    for (const content::IdentityItem& item : kinds[kind].catalogue().All) ids.push_back(item.Id);
  else
    for (const content::AvatarEntry& avatar : content::Get().avatars.avatars) ids.push_back(avatar.id);
  std::erase(ids, "");
  return ids;
}

const content::IdentityItem* Identities::ItemOf(PickerMode kind, Id id) {
  if (!kinds[kind].catalogue) return nullptr;
  const content::IdentityCatalogue& catalogue = kinds[kind].catalogue();
  const content::IdentityItem* item = catalogue.Get(id);
  // Relies on a catalogue with at least one entry. Thanks to this fallback PictureOf can use the
  // result without a check.
  return item ? item : &catalogue.All.front();
}

bool Identities::IsOwned(Id id) { return Ask(&Kind::owned, id); }
bool Identities::IsEarned(Id id) { return Ask(&Kind::earned, id); }
bool Identities::IsFree(Id id) { return Ask(&Kind::free, id); }
bool Identities::IsHidden(Id id) { return Ask(&Kind::hidden, id); }

std::string Identities::EquippedId(PickerMode kind) {
  std::string id = (NetworkManager::Instance().ownership.*kinds[kind].equipped)();
  return id.empty() ? content::Get().avatars.fallbackAvatarId : id;  // until the server names one
}

// The kind comes from the id, not from what the window shows. Whether the item may be worn is for
// the caller to ask first, as the panel does with MayWear.
void Identities::Equip(Id id) { (NetworkManager::Instance().wardrobe.*kinds[KindOf(id)].save)(id); }

std::string Identities::LocalUsername() {
  std::string name = account::CognitoAuthService::Username();
  return name.empty() ? ui::Loc::T("code.profilepart.joueur") : name;
}

}  // namespace features
