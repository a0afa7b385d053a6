/*
 * Reads the equipped avatar, border, name style and plate from the network manager's ownership
 * record at each call and stores nothing, so a picture shown earlier changes when ShowAvatar is
 * called again.
 */
#include "ui/identity/own_look.h"

#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/avatar_image_util.h"

namespace ui {

static const net::Ownership& Own() { return net::NetworkManager::Instance().ownership; }

std::string OwnLook::AvatarId() { return Own().EquippedAvatarId(); }
std::string OwnLook::NameStyleId() { return Own().EquippedNameStyleId(); }
std::string OwnLook::PlateId() { return Own().EquippedPlateId(); }

void OwnLook::ShowAvatar(engine::Ref<engine::Picture> picture, bool animated) {
  AvatarImageUtil::ApplyRound(picture, AvatarId());
  AvatarBorderView::AttachAround(picture, Own().EquippedBorderId(), animated);
}

}  // namespace ui
