#pragma once
// Takes the menu away from before the room, and puts it back as it was.

#include "features/common.h"
#include "features/throne_room/view/platform_framing.h"

namespace features {

class ThroneMenuCover {
 public:
  void Hide(bool keepsPlayerCard);
  void Restore();

  static void SetSharedProfileVisible(bool visible);
  static void SetRoomEditButton(bool show);
  static std::optional<ThroneFreeArea> FreeScreenArea();  // that the bars and the card leave

 private:
  void Switch(Object& object, bool active);

  std::vector<std::pair<Ref<Object>, bool>> _hiddenStates;
};

}  // namespace features
