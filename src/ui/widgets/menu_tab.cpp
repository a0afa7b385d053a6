/*
 * Recolours the parts of a tab for its chosen or idle state, and hides its count unless that is
 * above 0.
 */
#include "ui/widgets/menu_tab.h"

namespace ui {

void MenuTab::SetSelected(bool on) {
  _selected = on;
  SetColor(fill, on ? activeFill : idleFill);
  SetColor(border, on ? activeBorder : idleBorder);
  if (glow) glow->isVisible = on;
  SetColor(label, on ? activeText : idleText);
  SetColor(countText, on ? activeText : idleCount);
}

void MenuTab::SetCount(int count) {
  SetActive(countRoot, count > 0);
  SetText(countText, std::to_string(count));
}

}  // namespace ui
