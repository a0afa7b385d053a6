/*
 * Turns a click into a call on the map's navigation hub. The component listens to the button or
 * the building on its own object, and both ways end in Run, which other code can also call with an
 * action directly.
 */
#include "menu/shell/map/map_action_button.h"

#include "menu/shell/map/building_hover_glow.h"
#include "menu/shell/map/map_navigation_hub.h"

namespace menu {

void MapActionButton::Created() {
  WhenClicked(object().Get<Button>(), *this, &MapActionButton::Invoke);
  auto* building = object().Get<BuildingHoverGlow>();
  // A building with choices isn't bound, because its click has to offer them first.
  if (building && !building->HasChoiceMenu()) WhileAlive(building->onClick, &MapActionButton::Invoke);
}

void MapActionButton::Run(ActionType action) {
  using enum ActionType;
  // Stands before the search for the hub, as going back needs the navigator alone.
  if (action == GoBack && MenuNavigator::Instance()) MenuNavigator::Instance()->GoBack();
  MapNavigationHub* hub = MapNavigationHub::Instance();
  if (!hub) return;
  // Without a default, a compiler that warns of unhandled enum values will point out a new action.
  switch (action) {
    case OpenArenaEntrainement: return hub->OpenArenaEntrainement();
    case OpenArenaReraze: return hub->OpenArenaReraze();
    case OpenLobbyDuel: return hub->OpenLobbyDuel();
    case OpenLobbyTDMulti: return hub->OpenLobbyTDMulti();
    case LoadTDSolo: return hub->LoadTDSolo();
    case LoadPuzzleTutos: return hub->LoadPuzzleTutos();
    case LoadPuzzleSprint: return hub->LoadPuzzleSprint();
    case OpenObservatoire: return hub->OpenObservatoire();
    case LoadPuzzleKillTheKing: return hub->LoadPuzzleKillTheKing();
    case LoadPuzzleTutoGeneral: return hub->LoadPuzzleTutoGeneral();
    case LoadPuzzleEditor: return hub->LoadPuzzleEditor();
    case OpenSprintLeaderboard: return hub->OpenSprintLeaderboard();
    case OpenThroneRoom: return hub->OpenThroneRoom();
    case OpenLobbyDuelInvite: return hub->OpenLobbyDuelInvite();
    case OpenLobbyDuelBot: return hub->OpenLobbyDuelBot();
    case OpenArenaLessons: return hub->OpenArenaLessons();
    case GoBack: return;
  }
}

}  // namespace menu
