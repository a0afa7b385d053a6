#pragma once
// Tells what a status effect does, or a list of them, while the pointer is over its icon; on phones from a touch on.

#include "content/board/effect_icons.h"
#include "match/common.h"
#include "ui/tooltip/tooltip_trigger.h"

namespace match {

class EffectIconTooltipTrigger : public ui::TooltipTrigger, public engine::PressHandler {
 public:
  void Tell(const content::GroupedEffect& effect);
  void TellOthers(std::span<const content::GroupedEffect> effects);  // those that have no icon of their own

  void Created() override {}   // a touch opens it at once
  void Disabled() override {}  // badges come back below a resting mouse
  void PointerDown(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override { PointerEnter(event); }  // whom a click selects closes it

 protected:
  bool Show(ui::TooltipManager& tooltips) override;

 private:
  base::Rect Place() const;  // pixels

  std::vector<content::GroupedEffect> _effects;
  bool _isList = false;
};

}  // namespace match
