#pragma once
// Tells what a status effect does, or a list of them, while the pointer is over its icon; on phones from a touch on.

#include "content/board/effect_icons.h"
#include "engine/ui/pointer_event.h"
#include "match/common.h"

namespace match {

class EffectIconTooltipTrigger : public Component,
                                 public engine::HoverHandler,
                                 public engine::PressHandler,
                                 public engine::ClickHandler {
 public:
  void Tell(const content::GroupedEffect& effect);
  void TellOthers(std::span<const content::GroupedEffect> effects);  // those that have no icon of their own

  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerDown(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;

 private:
  void Toggle();
  void Show();
  base::Rect Place() const;  // pixels

  std::vector<content::GroupedEffect> _effects;
  bool _isList = false;
};

}  // namespace match
