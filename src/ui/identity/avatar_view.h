#pragma once
// A round avatar in its border, which reaches beyond the rectangle:
//
//   <avatar id="rival" size="96 96"/>          rival->Show(avatarId, borderId);

#include "engine/ui/picture.h"
#include "ui/identity/avatar_border_view.h"

namespace ui {

struct AvatarView : engine::Component {
  static constexpr bool needsRectangle = true;
  engine::Ref<engine::Picture> picture;
  engine::Ref<AvatarBorderView> border;
  std::string avatarId;
  std::string borderId;
  bool animated = true;  // not in long lists
  FIELDS(AvatarView, picture, border, avatarId, borderId, animated)

  void Show(std::string_view avatar, std::string_view frame);
  void Created() override { Show(avatarId, borderId); }
};

}  // namespace ui
