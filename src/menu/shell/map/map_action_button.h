#pragma once
// Binds a building or a button to one of the things that the map can do.

#include "menu/common.h"

namespace menu {

struct MapActionButton : Component {
  // clang-format off
  enum class ActionType {
    OpenArenaEntrainement, OpenArenaReraze, OpenLobbyDuel, OpenLobbyTDMulti, LoadTDSolo, LoadPuzzleTutos,
    LoadPuzzleSprint, OpenObservatoire, LoadPuzzleKillTheKing, LoadPuzzleTutoGeneral, GoBack, LoadPuzzleEditor,
    OpenSprintLeaderboard, OpenThroneRoom, OpenLobbyDuelInvite, OpenLobbyDuelBot, OpenArenaLessons
  };
  // clang-format on
  ActionType action = ActionType::OpenArenaEntrainement;
  FIELDS(MapActionButton, action)

  static void Run(ActionType action);
  void Invoke() { Run(action); }

  void Created() override;
};
ENUM(MapActionButton::ActionType, OpenArenaEntrainement, OpenArenaReraze, OpenLobbyDuel, OpenLobbyTDMulti, LoadTDSolo,
     LoadPuzzleTutos, LoadPuzzleSprint, OpenObservatoire, LoadPuzzleKillTheKing, LoadPuzzleTutoGeneral, GoBack,
     LoadPuzzleEditor, OpenSprintLeaderboard, OpenThroneRoom, OpenLobbyDuelInvite, OpenLobbyDuelBot, OpenArenaLessons)

using MapAction = MapActionButton::ActionType;

}  // namespace menu
