#pragma once
// What a desktop shows side by side, a phone shows in turn: behind tabs, or in a sheet that a button opens.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "ui/style/rgb.h"

namespace ui {

// The pages that are not shown stay active, and so keep their layout.
class MobileTabs : public engine::Component {
 public:
  struct Page {
    engine::Ref<engine::Button> tab;
    engine::Ref<engine::Graphic> tabBorder;
    engine::Ref<engine::Text> tabLabel;
    std::vector<engine::Ref<engine::Object>> content;
    FIELDS(Page, tab, (tabBorder, engine::MayMiss), (tabLabel, engine::MayMiss), content)
  };
  std::vector<Page> pages;
  int startPage = 0;
  base::Color selectedColor = Rgb(0xF0CF7A), idleColor = Rgb(0xF0CF7A, 70);
  base::Color selectedLabel = Rgb(0xF4D98C), idleLabel = Rgb(0xAAB4D7);
  FIELDS(MobileTabs, pages, startPage, selectedColor, idleColor, selectedLabel, idleLabel)

  void Select(int index);
  int Current() const { return _current; }

  void Created() override;
  void Enabled() override;

 private:
  void Show(int index);

  int _current = -1;
};

// Beside a button.
struct MobileToggleSheet : engine::Component {
  engine::Ref<engine::Object> sheet;
  engine::Ref<engine::Button> closeCatcher;  // covers the rest of the screen while the sheet is open
  engine::Ref<engine::Text> label;
  std::string labelKey = "mobile.filters", labelFallback = "FILTRES";
  engine::Ref<engine::Graphic> border;
  base::Color borderIdle = Rgb(0x37427A), borderOpen = Rgb(0xF0CF7A);
  FIELDS(MobileToggleSheet, sheet, closeCatcher, (label, engine::MayMiss), labelKey, labelFallback,
         (border, engine::MayMiss), borderIdle, borderOpen)

  void Set(bool isOpen);
  void Toggle() { Set(!sheet || !sheet->IsActiveSelf()); }
  void Close() { Set(false); }
  OPERATIONS(MobileToggleSheet, Toggle, Close)

  void Created() override;
};

}  // namespace ui
