#pragma once
// What a component beside a control says of itself: it makes the control's sounds, so the usual ones are left out.

namespace ui {

struct HasOwnHoverSound {
 protected:
  ~HasOwnHoverSound() = default;
};
struct HasOwnClickSound {
 protected:
  ~HasOwnClickSound() = default;
};

}  // namespace ui
