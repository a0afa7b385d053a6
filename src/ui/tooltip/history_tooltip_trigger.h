#pragma once
// Opens a tooltip for the element that it stands on: while the mouse is over it, or on phones by a long press, and by a
// tap where a tap does nothing else.

#include <functional>

#include "engine/graphics/sprite.h"
#include "engine/ui/button.h"
#include "ui/tooltip/rich_tooltip_content.h"

namespace ui {

class HistoryTooltipTrigger : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  using Icons = std::vector<engine::Ref<engine::Sprite>>;
  using Builder = std::function<std::optional<RichTooltipContent>()>;  // asked each time the tooltip opens

  void Setup(std::string title, std::string description);
  void SetupRich(std::string title, std::string description, Builder builder);  // the texts stand in for it
  void SetupOverflow(std::string title, Icons icons);
  void SetForwardClickTarget(engine::Ref<engine::Button> button) { _forwardClickTarget = button; }
  std::function<void()> onHoverEnter, onHoverExit;

  void ShowNow();

  void Created() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;

 private:
  bool TapHasOwnAction() const;
  base::Vec3 Anchor() const;
  std::optional<RichTooltipContent> BuildRich() const;

  std::string _title, _description;
  Icons _overflowIcons;
  Builder _rich;
  engine::Ref<engine::Button> _forwardClickTarget;
};

}  // namespace ui
