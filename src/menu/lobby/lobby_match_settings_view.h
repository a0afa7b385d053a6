/*
 * Declares a panel whose options are told apart by position: the index of a button in its row
 * picks the entry of Durations or DifficultyBySlot that it stands for. Paint is the way in and
 * Wished the way out, with _shown between them as the base for the next wish.
 */
#pragma once
// "UI/LobbyMatchSettings": length of the turns, ban phase and the bot's strength. It shows what it is told, and tells
// what the player would like instead.

#include <array>

#include "menu/common.h"
#include "menu/lobby/lobby_model.h"
#include "ui/style/rgb.h"

namespace menu {

class LobbyMatchSettingsView : public Component {
 public:
  struct Duration {
    int seconds;
    bool noLimit;
  };
  // The entry without a limit still carries 45 seconds, so its wish holds a usable number;
  // PlaysLike ignores it.
  static constexpr Duration Durations[] = {{45, false}, {90, false}, {45, true}};
  // In the order of the buttons, easy to hard, which gives the values 1, 0, 2.
  static constexpr int DifficultyBySlot[] = {MatchSettings::EasyBot, MatchSettings::NormalBot, MatchSettings::HardBot};

  struct Option {
    Ref<Button> button;
    Ref<Graphic> fill;
    Ref<Text> label;
    FIELDS(Option, button, fill, label)
  };
  // Created and Paint walk both rows and the tables with one index, so all of them must keep the
  // same length.
  std::array<Option, 3> durations, difficulties;
  Ref<Group> group;
  Ref<Graphic> border, clockIcon, difficultyIcon, banIcon, toggleTrack, toggleKnob;
  Ref<Object> lockMark, difficultyRow;
  Ref<Text> lockLabel, banLabel, banState;
  Ref<Button> banToggle;
  Vec2 heights{86, 124};  // without the bot's row, and with it
  Vec2 knobX{-10, 10};    // without bans, and with them
  // Members are initialised in the order of declaration: activeFill has to stand before
  // onStateText and editableClock, which copy it.
  Color activeFill = ui::Rgb(0xF0CF7A), activeText = ui::Rgb(0x2A1C04), idleText, offTrack = ui::Rgb(0x26336E);
  Color offKnob = ui::Rgb(0xB9C3EE), onStateText = activeFill, offStateText = ui::Rgb(0x8F9BD0);
  Color banIconOn = ui::Rgb(0xFF9AA8), banIconOff = ui::Rgb(0x6F7CB8);
  Color editableBorder = ui::Rgb(0xC99A3B), editableClock = activeFill;
  Color readOnlyBorder = ui::Rgb(0x465896), readOnlyFill = ui::Rgb(0x34478F), readOnlyText = ui::Rgb(0xCFD6FF);
  Color readOnlyKnob = ui::Rgb(0x96A2D6), readOnlyStateText = ui::Rgb(0x9FB0E0);
  FIELDS(LobbyMatchSettingsView, durations, difficulties, group, border, clockIcon, lockMark, lockLabel, difficultyRow,
         difficultyIcon, heights, banIcon, banLabel, banState, banToggle, toggleTrack, toggleKnob, activeFill,
         activeText, idleText, offTrack, offKnob, onStateText, offStateText, banIconOn, banIconOff, editableBorder,
         editableClock, readOnlyBorder, readOnlyFill, readOnlyText, readOnlyKnob, readOnlyStateText, knobX)

  base::Event<const MatchSettings&> Wished;
  void Paint(const MatchSettings& settings, bool canEdit, bool hasBot);

  void Created() override;

 private:
  void Wish(const std::function<void(MatchSettings&)>& change);
  void PaintOption(const Option& option, std::string_view text, bool isSelected, bool canEdit);
  void PaintBans(bool noBans, bool canEdit);

  // Before the first Paint this holds the defaults of MatchSettings.
  MatchSettings _shown;
};

}  // namespace menu
