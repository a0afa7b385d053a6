#pragma once
// Tells a tutorial when the pointer is on a part of the screen.

#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

class TutorialHoverProxy : public Component, public engine::HoverHandler {
 public:
  base::Event<> OnEntered, OnExited;
  bool IsHovered() const { return _isHovered; }

  void PointerEnter(engine::PointerEvent&) override {
    _isHovered = true;
    OnEntered.Raise();
  }
  void PointerExit(engine::PointerEvent&) override {
    _isHovered = false;
    OnExited.Raise();
  }

 private:
  bool _isHovered = false;
};

}  // namespace features
