/*
 * Declares a rail of three entries whose position in the array is the mode's number. The owner
 * passes texts and state in, and hears of a click by the same number through Picked.
 */
#pragma once
// "UI/LobbyModeRail": ranked, with a friend or against the computer. It shows what the lobby says and tells of clicks.

#include <array>

#include "menu/common.h"
#include "ui/style/rgb.h"

namespace menu {

class LobbyModeRailView : public Component {
 public:
  // These index entries, so the array must be filled in this order.
  static constexpr int Ranked = 0, Friend = 1, Bot = 2;
  struct Entry {
    Ref<Button> button;
    Ref<Object> circle;
    Ref<Graphic> ring, icon, glow, band;
    Ref<Text> title, sub;
    FIELDS(Entry, button, circle, ring, icon, glow, band, title, sub)
  };

  std::array<Entry, 3> entries;
  Ref<Group> group;
  float selectedCircle = 96, otherCircle = 72, selectedTitleSize = 30, otherTitleSize = 23;
  // iconOn copies the default of ringOn; setting ringOn later doesn't change it.
  Color ringOn = ui::Rgb(0xFFE7A0), ringOff = ui::Rgb(0xC99A3B), iconOn = ringOn, iconOff = ui::Rgb(0xC9A85A);
  Color titleOn = ui::Rgb(0xF4D98C), titleOff = ui::Rgb(0xC3CBEF);
  Color subOn = ui::Rgb(0xDFE5FF), subOff = ui::Rgb(0x8F9BD0);
  float lockedAlpha = 0.55f;
  FIELDS(LobbyModeRailView, entries, group, selectedCircle, otherCircle, selectedTitleSize, otherTitleSize, ringOn,
         ringOff, iconOn, iconOff, titleOn, titleOff, subOn, subOff, lockedAlpha)

  base::Event<int> Picked;
  void SetTexts(const std::vector<std::string>& titles, const std::vector<std::string>& subs);
  void Set(int selected, bool locked);
  void Wire();

  void Created() override { Wire(); }
  void Frame() override;

 private:
  void Animate(const Entry& entry, bool isOn);

  // Until the first Set, the ranked entry is the one lit.
  int _selected = Ranked;
  bool _locked = false, _wired = false;
};

}  // namespace menu
