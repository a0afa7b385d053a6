#pragma once
// What the signed-in player wears, or what everybody starts with.

#include "engine/ui/picture.h"

namespace ui {

struct OwnLook {
  static std::string AvatarId();  // empty before the server has told
  static std::string NameStyleId();
  static std::string PlateId();
  static void ShowAvatar(engine::Ref<engine::Picture> picture, bool animated);  // round, in its border
};

}  // namespace ui
