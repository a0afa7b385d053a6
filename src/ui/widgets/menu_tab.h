/*
 * Holds the parts of a tab and two sets of colours, between which SetSelected switches. The tab
 * does not react to clicks itself: its owner connects to Button and calls SetSelected.
 */
#pragma once
// A tab of a menu window: <menu-tab id="tabs" text="QUÊTES"/>.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "ui/style/rgb.h"

namespace ui {

class MenuTab : public engine::Component {
 public:
  engine::Ref<engine::Graphic> fill, border, glow;
  engine::Ref<engine::Text> label, countText;
  engine::Ref<engine::Object> countRoot;
  base::Color idleFill = Rgb(0x10173A), idleBorder = Rgb(0x37427A), idleText = Rgb(0x8A93C4);
  base::Color activeFill = Rgb(0x17225C), activeBorder = Rgb(0xF0CF7A), activeText = activeBorder;
  // Has no active counterpart: a chosen tab writes its count in activeText.
  base::Color idleCount = Rgb(0x8A93C0);
  FIELDS(MenuTab, fill, border, glow, label, countRoot, countText, idleFill, idleBorder, idleText, activeFill,
         activeBorder, activeText, idleCount)

  engine::Button* Button() const { return object().Get<engine::Button>(); }
  bool Selected() const { return _selected; }
  void SetSelected(bool on);
  void SetLabel(std::string_view text) { SetText(label, text); }
  void SetCount(int count);  // shown above 0

 private:
  // Changed by SetSelected alone, which also recolours the parts.
  bool _selected = false;
};

}  // namespace ui
