#pragma once
// A tooltip with texts, icons or rich content. Its owner hears of the mouse, not of fingers.

#include "engine/graphics/sprite.h"
#include "engine/ui/button.h"
#include "ui/tooltip/rich_tooltip_view.h"
#include "ui/tooltip/tooltip_trigger.h"

namespace ui {

class HistoryTooltipTrigger : public TooltipTrigger {
 public:
  using Icons = std::vector<engine::Ref<engine::Sprite>>;
  using Builder = std::function<std::optional<RichTooltipContent>()>;  // asked each time the tooltip opens

  void Setup(std::string title, std::string description);
  void SetupRich(std::string title, std::string description, Builder builder);  // the texts stand in for it
  void SetupOverflow(std::string title, Icons icons);
  void SetForwardClickTarget(engine::Ref<engine::Button> button) { _forwardClickTarget = button; }

  void ShowNow() { ShowTooltip(); }

  void PointerClick(engine::PointerEvent& event) override;

 protected:
  bool Show(TooltipManager& tooltips) override;
  bool TapHasOwnAction() const override;
  bool TellsOwner() const override;
  virtual bool IsForcedAbove() const { return false; }

 private:
  std::optional<RichTooltipContent> BuildRich() const;

  std::string _title, _description;
  Icons _overflowIcons;
  Builder _rich;
  engine::Ref<engine::Button> _forwardClickTarget;
};

}  // namespace ui
