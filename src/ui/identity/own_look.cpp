#include "ui/identity/own_look.h"

#include "net/network_manager.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/avatar_image_util.h"

namespace ui {
namespace {

std::string Worn(net::Text net::Identity::*item, const char* otherwise) {
  return net::UnlessEmpty(net::NetworkManager::Instance().wardrobe.CachedIdentity().*item).value_or(otherwise);
}

}  // namespace

std::string OwnLook::AvatarId() { return Worn(&net::Identity::avatarId, ""); }
std::string OwnLook::NameStyleId() { return Worn(&net::Identity::nameStyleId, "name_classique"); }
std::string OwnLook::PlateId() { return Worn(&net::Identity::plateId, "plate_nuit"); }

void OwnLook::ShowAvatar(engine::Ref<engine::Picture> picture, bool animated) {
  AvatarImageUtil::ApplyRound(picture, AvatarId());
  AvatarBorderView::AttachAround(picture, Worn(&net::Identity::borderId, "border_simple"), animated);
}

}  // namespace ui
