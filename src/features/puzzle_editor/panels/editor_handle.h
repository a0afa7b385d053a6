#pragma once
// Something in a sidebar that can be clicked, and dragged out onto the board.

#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

struct EditorHandle : Component, engine::ClickHandler, engine::DragHandler {
  static constexpr bool needsRectangle = true;

  std::function<void()> onClick, onBeginDrag, onEndDrag;

  void PointerClick(engine::PointerEvent&) override { Call(onClick); }
  void BeginDrag(engine::PointerEvent&) override { Call(onBeginDrag); }
  void EndDrag(engine::PointerEvent&) override { Call(onEndDrag); }

 private:
  static void Call(const std::function<void()>& action) {
    if (action) action();
  }
};

}  // namespace features
