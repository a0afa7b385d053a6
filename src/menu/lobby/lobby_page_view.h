#pragma once
// "lobby/page": draws what the page knows.

#include "menu/lobby/lobby_match_settings_view.h"
#include "menu/lobby/lobby_slot_ui.h"
#include "menu/shell/bars/lobby_mode_rail_view.h"
#include "menu/shell/bars/play_button_controller.h"

namespace menu {

// One of the older buttons for the mode and the length of turns, which the rail and the card have replaced.
struct GameModeButtonUI : Component, engine::HoverHandler {
  Ref<Button> button;
  Ref<Object> buttonUnselected, buttonSelected, buttonHoverNotSelected;
  Ref<Text> textError;
  FIELDS(GameModeButtonUI, button, buttonUnselected, buttonSelected, buttonHoverNotSelected, textError)

  bool isCurrent = false;
  void PointerEnter(engine::PointerEvent&) override { Hover(true); }
  void PointerExit(engine::PointerEvent&) override { Hover(false); }

 private:
  void Hover(bool isOver);
};

class LobbyPageView : public Component {
 public:
  Ref<LobbySlotUI> mainSlot;
  std::vector<Ref<LobbySlotUI>> inviteSlots;
  Ref<PlayButtonController> playButton;
  Ref<LobbyMatchSettingsView> matchSettings;
  Ref<LobbyModeRailView> modeRail;
  Ref<engine::Toggle> allowBotToggle;
  Ref<Text> tournamentHeader, goldText, diamondText;  // those two, for a page without the top bar
  Ref<Object> gameModeButtonsContainer, customGamePanel;
  Ref<GameModeButtonUI> duelButton, tdMultiplayerButton;
  std::array<Ref<GameModeButtonUI>, 3> durationButtons;
  FIELDS(LobbyPageView, mainSlot, inviteSlots, playButton, matchSettings, modeRail, allowBotToggle, tournamentHeader,
         (goldText, MayMiss), (diamondText, MayMiss), gameModeButtonsContainer, customGamePanel, duelButton,
         tdMultiplayerButton, durationButtons)

  static int CurrentRailMode(const LobbyModel& model);
  static bool RailLocked(const LobbyModel& model);

  void Show(const LobbyModel& model);
  bool LooksSearching() const;
  void ShowSearch(double since = -1);
  void EndSearch();

 private:
  void ShowSlots(const LobbyModel& model);
  void ShowPlayButton(const LobbyModel& model);
  void ShowSettings(const LobbyModel& model);
  void ShowRail(const LobbyModel& model);
};

}  // namespace menu
