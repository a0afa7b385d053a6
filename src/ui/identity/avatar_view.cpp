/*
 * Shows an avatar together with its border, and hides the border as long as the picture has no
 * sprite.
 */
#include "ui/identity/avatar_view.h"

#include "ui/identity/avatar_image_util.h"

namespace ui {

void AvatarView::Show(std::string_view avatar, std::string_view frame) {
  avatarId = avatar;
  borderId = frame;
  AvatarImageUtil::Apply(picture, avatarId);
  if (!border) return;
  border->Set(borderId, animated);
  engine::SetActive(border, picture && picture->sprite);
}

}  // namespace ui
