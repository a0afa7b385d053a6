/*
 * Fills the gaps in a player's look from the ownership data of the network manager and puts names
 * and avatars on screen with the result. ShowName and ShowAvatar both send their ids through
 * Resolved, so a caller may pass empty ones.
 */
#include "menu/lobby/identities.h"

#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/styled_name.h"

namespace menu {

using net::NetworkManager;

std::string OwnUserId() { return NetworkManager::Instance().UserId(); }

ui::PlayerLook EquippedLook() {
  const net::Ownership& own = NetworkManager::Instance().ownership;
  return {"", own.EquippedAvatarId(), own.EquippedBorderId(), own.EquippedNameStyleId(), own.EquippedPlateId()};
}

ui::PlayerLook Resolved(ui::PlayerLook look) {
  const net::Ownership& ownership = NetworkManager::Instance().ownership;
  if (look.avatarId.empty()) look.avatarId = ownership.DefaultAvatarId();
  look.borderId = ownership.ResolveBorderId(look.borderId);
  look.nameStyleId = ownership.ResolveNameStyleId(look.nameStyleId);
  look.plateId = ownership.ResolvePlateId(look.plateId);
  return look;
}

// Builds a look with nothing but the style id and keeps only that field of the answer.
void ShowName(Ref<Text> label, std::string_view name, const std::string& nameStyleId) {
  SetText(label, name);
  ui::StyledName::Apply(label, Resolved({.nameStyleId = nameStyleId}).nameStyleId, true);
}

// False for a null view, and also when after Show the view has no picture or the picture no
// sprite.
bool ShowAvatar(Ref<ui::AvatarView> avatar, const std::string& avatarId, const std::string& borderId) {
  if (!avatar) return false;
  ui::PlayerLook look = Resolved({.avatarId = avatarId, .borderId = borderId});
  avatar->Show(look.avatarId, look.borderId);
  return avatar->picture && avatar->picture->sprite;
}

}  // namespace menu
