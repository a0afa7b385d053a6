#pragma once
// How pages and popups come and go.

#include "menu/common.h"

namespace menu {

class PageFades {
 public:
  explicit PageFades(Component& owner) : _owner(owner) {}

  static void SetOpacity(Part page, float opacity);  // it takes pointers above one half
  static void HideNow(Part page);

  void Cross(Ref<Object> outgoing, Ref<Object> incoming, float seconds);
  void FadePopup(Ref<Object> popup, bool isShown, float seconds);
  void StopPopupFade(Ref<Object> next = nullptr);

 private:
  Sequence Crossing(Ref<Object> outgoing, Ref<Object> incoming, float seconds);
  Sequence FadingPopup(Ref<Object> popup, float target, float seconds);

  Component& _owner;
  engine::SequenceHandle _cross, _popup;
  Ref<Object> _leavingPage, _leavingPopup;  // a fade that is cut short must not leave them half visible
  Ref<Object> _comingPage;
};

}  // namespace menu
