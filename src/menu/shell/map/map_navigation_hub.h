#pragma once
// What each action of the map does. What the next screen has to know waits for it in the stored settings.

#include "menu/shell/navigation/menu_navigator.h"

namespace menu {

class MapNavigationHub : public Component {
 public:
  static constexpr std::string_view PREF_PENDING_LOBBY_MODE = "quenvale.pending_lobby_mode",
                                    PREF_PENDING_LOBBY_INTENT = "quenvale.pending_lobby_intent",
                                    PREF_PUZZLE_LIST_ID = "quenvale.puzzle_list_id",
                                    PREF_PUZZLE_SPRINT = "quenvale.puzzle_sprint";
  static constexpr std::string_view LOBBY_INTENT_INVITE = "invite", LOBBY_INTENT_BOT = "bot";

  Ref<MenuNavigator> menuNavigator;
  std::string lobbyPageName = "Lobby", arenaEntrainementPageName = "ArenaEntrainement";
  std::string arenaRerazePageName = "ArenaReraze", observatoirePageName = "Observatoire", gameSceneName = "Game";
  FIELDS(MapNavigationHub, (menuNavigator, MayMiss), lobbyPageName, arenaEntrainementPageName, arenaRerazePageName,
         observatoirePageName, gameSceneName)

  static MapNavigationHub* Instance() { return _instance.Get(); }
  MenuNavigator* Nav() const { return menuNavigator ? menuNavigator.Get() : MenuNavigator::Instance(); }

  void OpenArenaEntrainement() { OpenPage(arenaEntrainementPageName); }
  void OpenArenaReraze() { OpenPage(arenaRerazePageName); }
  void OpenObservatoire() { OpenPage(observatoirePageName); }

  // Without a lobby to show or a server to hold it, the computer is played at once and duels are joined directly.
  bool HasLobby() const;
  void OpenLobbyDuel() { OpenLobbyDuelWithIntent({}); }
  void OpenLobbyDuelBot() { OpenLobbyDuelWithIntent(LOBBY_INTENT_BOT); }
  void OpenLobbyDuelInvite() { OpenLobbyDuelWithIntent(LOBBY_INTENT_INVITE); }
  void OpenLobbyDuelWithIntent(std::string_view intent);
  void OpenLobbyTDMulti();
  void OpenLobbyCurrentMode();

  void LoadTDSolo();
  void LoadPuzzleTutos();
  void LoadPuzzleKillTheKing();
  void LoadPuzzleTutoGeneral() { LoadPuzzleWithList("tuto_general"); }
  void LoadPuzzleWithList(std::string_view listId);
  void LoadPuzzleSprint();
  void LoadPuzzleEditor();

  void OpenSprintLeaderboard();
  void OpenThroneRoom();
  void OpenArenaLessons();

  void Created() override { _instance = this; }

 private:
  void OpenPage(std::string_view pageName);
  void OpenLobby(std::string_view gameMode);
  static void DuelWithoutLobby(std::string_view intent);

  static inline Ref<MapNavigationHub> _instance;
};

}  // namespace menu
