#pragma once
// What the lobby page knows: the server's lobby, if there is one, and what the player has chosen or asked for.

#include <array>
#include <optional>

#include "menu/common.h"
#include "net/wire/lobby_records.h"
#include "ui/style/rgb.h"

namespace menu {

struct MatchSettings {
  static constexpr int UsualSeconds = 45;
  static constexpr int NormalBot = 0, EasyBot = 1, HardBot = 2;

  std::string gameMode = "Duel";
  int turnDurationSeconds = UsualSeconds;
  bool noTurnLimit = false, noBans = false;
  int botDifficulty = NormalBot;

  bool PlaysLike(const MatchSettings& other) const;  // without a limit the seconds don't count
};

struct LobbyModel {
  std::optional<net::LobbyState> lobby;
  MatchSettings chosen;  // counts while there is no lobby
  bool friendMode = false, practiceBotMode = false;
  bool pendingAutoSearch = false, pendingBotStart = false;  // what follows when the lobby arrives
  bool inAcceptance = false;

  void Adopt(const std::optional<net::LobbyState>& state);

  MatchSettings Selected() const;
  bool IsHost() const;
  bool IsGuest() const { return lobby && !IsHost(); }
  bool IsSearching() const { return lobby && lobby->isSearching; }
  bool MayChange() const { return IsHost() && !IsSearching(); }
  int PlayerCount() const { return lobby ? static_cast<int>(lobby->players.size()) : 0; }
  int MaxPlayers() const;
  bool HasGuest() const { return PlayerCount() > 1; }
  bool HasRoom() const { return PlayerCount() < MaxPlayers(); }
  bool IsFree() const { return !HasGuest() && !IsSearching() && !inAcceptance; }
  bool AllInvitedPresent() const;
  const net::LobbyPlayerInfo* Host() const;
  std::vector<net::LobbyPlayerInfo> Guests() const;
};

// "UI/LobbyMatchSettings": length of the turns, ban phase and the bot's strength. It shows what it is told, and tells
// what the player would like instead.
class LobbyMatchSettingsView : public Component {
 public:
  struct Duration {
    int seconds;
    bool noLimit;
  };
  static constexpr Duration Durations[] = {{45, false}, {90, false}, {45, true}};
  static constexpr int DifficultyBySlot[] = {MatchSettings::EasyBot, MatchSettings::NormalBot, MatchSettings::HardBot};

  struct Option {
    Ref<Button> button;
    Ref<Graphic> fill;
    Ref<Text> label;
    FIELDS(Option, button, fill, label)
  };
  std::array<Option, 3> durations, difficulties;
  Ref<Group> group;
  Ref<Graphic> border, clockIcon, difficultyIcon, banIcon, toggleTrack, toggleKnob;
  Ref<Object> lockMark, difficultyRow;
  Ref<Text> lockLabel, banLabel, banState;
  Ref<Button> banToggle;
  Vec2 heights{86, 124};  // without the bot's row, and with it
  Vec2 knobX{-10, 10};    // without bans, and with them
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

  MatchSettings _shown;
};

}  // namespace menu
