#pragma once
// Opens a tooltip for the element that it stands on: while the mouse is over it, or on phones by a long press or a tap.
// A second tap closes it.

#include <functional>

#include "engine/ui/pointer_event.h"

namespace ui {

class TooltipManager;

class TooltipTrigger : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  std::function<void()> onHoverEnter, onHoverExit;  // on phones: when a finger opens and closes it

  void ShowTooltip();

  void Created() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;

 protected:
  virtual bool Show(TooltipManager& tooltips) = 0;  // false: there is nothing to tell
  virtual void LongPressed() { Open(); }
  base::Vec3 PointOfRectangle(base::Vec2 share) const;  // in the world; (0.5, 1) is the middle of the upper edge

 private:
  void Open();
  void Close();
};

}  // namespace ui
