/*
 * Switches between tab pages and opens or closes a sheet. Clicks arrive through handlers bound in
 * Created; pages are shown or hidden through their groups, the sheet by its active state.
 */
#include "ui/phone/mobile_tabs.h"

#include "base/maths.h"
#include "engine/ui/group.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"

namespace ui {

void MobileTabs::Created() {
  for (int i = 0; i < std::ssize(pages); ++i) WhenClicked(pages[i].tab, *this, [this, i] { Select(i); });
}

// Enabling returns to the start page, even if another was chosen before; a startPage of 5 with
// three pages shows index 2.
void MobileTabs::Enabled() { Show(base::Clamp(startPage, 0, static_cast<int>(pages.size()) - 1)); }

void MobileTabs::Select(int index) {
  if (index != _current) Show(index);
}

void MobileTabs::Show(int index) {
  _current = index;
  for (int i = 0; const Page& page : pages) {
    bool isShown = i++ == index;
    for (engine::Ref<engine::Object> part : page.content)
      if (part) SetShown(GroupOf(*part), isShown);
    SetColor(page.tabBorder, isShown ? selectedColor : idleColor);
    SetColor(page.tabLabel, isShown ? selectedLabel : idleLabel);
  }
}

void MobileToggleSheet::Created() {
  WhenClicked(object().Get<engine::Button>(), *this, &MobileToggleSheet::Toggle);
  WhenClicked(closeCatcher, *this, &MobileToggleSheet::Close);
  SetText(label, Loc::TOr(labelKey, labelFallback));
  // Brings sheet, catcher and border into the closed state, however they were authored.
  Close();
}

void MobileToggleSheet::Set(bool isOpen) {
  SetActive(sheet, isOpen);
  SetActive(closeCatcher, isOpen);
  SetColor(border, isOpen ? borderOpen : borderIdle);
}

}  // namespace ui
