#pragma once
// Tells where its rectangle is pressed or dragged over.

#include "engine/ui/pointer_event.h"
#include "match/common.h"

namespace match {

struct ReplayTimelineClick : Component, engine::PressHandler, engine::DragHandler {
  static constexpr bool needsRectangle = true;

  base::Event<float> Picked;  // 0 at the left edge, 1 at the right one

  void PointerDown(engine::PointerEvent& event) override { Pick(event.position); }
  void Drag(engine::PointerEvent& event) override { Pick(event.position); }

 private:
  void Pick(Vec2 pixel);
};

}  // namespace match
