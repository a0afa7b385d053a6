#include "features/profile/profile_widgets.h"

#include "features/parts.h"
#include "features/profile/profile_style.h"

namespace features {

void HoverReveal::Show(bool isShown) {
  SetActive(target, isShown && revealEnabled);
  SetActive(hideWhileShown, !isShown || !revealEnabled);
}

// A finger enters just before its click, which would then hide the target again.
void HoverReveal::PointerEnter(engine::PointerEvent& event) {
  if (!event.IsTouch()) Show(true);
}

void HoverReveal::PointerExit(engine::PointerEvent& event) {
  if (!event.IsTouch()) Show(false);
}

void HoverReveal::PointerClick(engine::PointerEvent& event) {
  // The target's own active flag is the only state kept, so each tap flips what the last one left.
  if (event.IsTouch() && target) Show(!target->IsActiveSelf());
}

void ProfileFormStrip::Show(std::span<const std::string> form, float cellHeight) {
  using Style = ProfileStyle;
  constexpr float cellAspect = 1.2f;
  if (!cells || !formCellTemplate) return;
  cells->ClearChildren();
  // Counting down makes form[0] the last cell: of 25 results, indices 19 to 0 are shown and 20 to
  // 24 left out.
  for (std::size_t i = std::min(form.size(), MostResults); i-- > 0;) {
    Picture* cell = ShowCopy(formCellTemplate, cells);
    SetColor(cell, form[i] == "W" ? Style::CrownWin : form[i] == "L" ? Style::CrownLoss : Style::CrownDraw);
    if (auto* room = cell->object().Get<engine::LayoutElement>(); room && cellHeight > 0)
      room->min = room->preferred = {cellHeight * cellAspect, cellHeight};
  }
}

}  // namespace features
