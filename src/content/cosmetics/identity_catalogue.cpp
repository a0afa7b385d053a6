/*
 * Completes the items of the three identity catalogues, finds them by id and splits the ids of
 * avatars that show a cosmetic. NameItems has to run after reading and before Get, since Id is not
 * among the fields read.
 */
#include "content/cosmetics/identity_catalogue.h"

#include "content/catalogues.h"
#include "content/services.h"

namespace content {

std::string IdentityItem::Name() const { return Localized(std::string(locKind) + "." + Kind + ".name", FrenchName); }

void IdentityCatalogue::NameItems() {
  for (IdentityItem& item : All) {
    item.Id = std::string(Prefix) + item.Kind;
    item.locKind = locKind;
  }
}

const IdentityItem* IdentityCatalogue::Get(std::string_view id) const {
  auto found = std::ranges::find(All, id, &IdentityItem::Id);
  return found == All.end() ? nullptr : &*found;
}

const IdentityCatalogue& AvatarBorderCatalog() { return content::Get().borders; }
const IdentityCatalogue& NameStyleCatalog() { return content::Get().nameStyles; }
const IdentityCatalogue& PlateCatalog() { return content::Get().plates; }

// "boat:radeau" gives "boat" and "radeau", both views into the argument, whose text must outlive
// the result. "boat:" and unknown kinds give nothing.
std::optional<AvatarSource> SplitAvatarId(std::string_view avatarId) {
  std::size_t colon = avatarId.find(':');
  if (colon == avatarId.npos || colon + 1 == avatarId.size()) return std::nullopt;
  AvatarSource source{avatarId.substr(0, colon), avatarId.substr(colon + 1)};
  bool isKnown = source.kind == "skin" || source.kind == "ridoz" || source.kind == "boat";
  return isKnown ? std::optional(source) : std::nullopt;
}

}  // namespace content
