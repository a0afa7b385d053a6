/*
 * Makes the lobby's components known to the engine, puts the lobby page into the menu's page slot
 * and lets tournaments open it.
 */
#include "menu/menu_setup.h"

#include "menu/lobby/lobby_page_controller.h"
#include "menu/lobby/matchmaking_overlay.h"
#include "menu/shell/menu_slots.h"

namespace menu {

void RegisterLobby() {
  using engine::Register;
  Register<GameModeButtonUI, LobbyMatchSettingsView, LobbyPageController, LobbyPageView, LobbyPendingInviteView,
           LobbyPlateHover, LobbyShowcaseCardView, LobbySlotUI>();
  Register<AcceptanceButton, MatchmakingOverlay, MatchmakingPopupController>();
  MenuSlots::Add(MenuSlot::Page, "lobby/page");
  // Static, so a second call doesn't connect again and the connection outlasts this function.
  static base::Connection wanted =
      match::TournamentClient::OnLobbyPageWanted.Connect(&LobbyPageController::OpenForTournament);
}

}  // namespace menu
