#pragma once
// The unseen surface over a wheel of emotes that is being arranged: it tells its editor of clicks and drags.

#include "engine/ui/pointer_event.h"
#include "match/common.h"

namespace match {

// The wardrobe's editor of the wheel.
struct EmoteWheelGestures : Component {
  virtual void SurfaceClick(engine::PointerEvent& event) = 0;
  virtual void SurfaceBeginDrag(engine::PointerEvent& event) = 0;
  virtual void MoveGhost(engine::PointerEvent& event) = 0;
  virtual void EndDrag(engine::PointerEvent& event) = 0;
};

class EmoteWheelSurface : public Component, public engine::ClickHandler, public engine::DragHandler {
 public:
  static constexpr bool needsRectangle = true;
  using Event = engine::PointerEvent;

  void Init(EmoteWheelGestures& editor) { _editor = editor; }

  void PointerClick(Event& event) override { Tell(&EmoteWheelGestures::SurfaceClick, event); }
  void BeginDrag(Event& event) override { Tell(&EmoteWheelGestures::SurfaceBeginDrag, event); }
  void Drag(Event& event) override { Tell(&EmoteWheelGestures::MoveGhost, event); }
  void EndDrag(Event& event) override { Tell(&EmoteWheelGestures::EndDrag, event); }

 private:
  void Tell(void (EmoteWheelGestures::*what)(Event&), Event& event) const {
    if (_editor) (_editor.Get()->*what)(event);
  }
  Ref<EmoteWheelGestures> _editor;
};

}  // namespace match
