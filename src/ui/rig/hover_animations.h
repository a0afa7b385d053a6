#pragma once
// Skeletons that move otherwise while a pointer is over them.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/pointer_event.h"

namespace ui {

// "south_idle" becomes "south_hover" and back, "idle" becomes "idle_hover". Whatever else plays is left alone.
class SkeletonHover : public engine::Component {
 public:
  // Without an animation for it the skeleton takes no notice.
  static void Attach(engine::Ref<engine::SkeletonGraphic> skeleton, std::string_view idleAnimation);
  static void SetHover(engine::Part root, bool on);  // of the first one on or below it

  void Frame() override;
  void Disabled() override { _isHovering = false; }

 private:
  std::string _idle, _hover;
  bool _isHovering = false;
};

// By itself, for buttons.
struct RigButtonHover : engine::Component, engine::HoverHandler {
  engine::Ref<engine::SkeletonGraphic> skeletonGraphic;
  std::string activeAnimation = "active", hoverAnimation = "hovered";
  FIELDS(RigButtonHover, skeletonGraphic, activeAnimation, hoverAnimation)

  void Enabled() override { Play(skeletonGraphic, activeAnimation, true); }
  void PointerEnter(engine::PointerEvent&) override { Play(skeletonGraphic, hoverAnimation, true); }
  void PointerExit(engine::PointerEvent&) override { Play(skeletonGraphic, activeAnimation, true); }
};

}  // namespace ui
