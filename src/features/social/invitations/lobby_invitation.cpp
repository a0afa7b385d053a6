/*
 * Invites at once where a lobby exists; otherwise it notes the player, has a lobby created, and
 * SendWaiting() sends the invitation once the owner hears of that lobby.
 */
#include "features/social/invitations/lobby_invitation.h"

#include "engine/objects/world.h"
#include "menu/lobby/lobby_page_controller.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"

namespace features {

using net::NetworkManager;

void LobbyInvitation::Send(const std::string& userId) {
  NetworkManager& network = NetworkManager::Instance();
  if (!network.lobby.CurrentLobbyId().empty()) return network.lobby.InviteToLobby(userId);
  Forget();
  // Nothing is left waiting when offline: a lobby made later would otherwise invite somebody
  // unasked.
  if (!network.IsConnected()) return;
  _pendingAutoInviteUserId = userId;
  // The page may be inactive now, yet its chosen settings still count; without a chosen mode it is
  // "Duel".
  auto* page = engine::World::Current().Find<menu::LobbyPageController>(engine::Inactive::Include);
  menu::MatchSettings chosen = page ? page->Selected() : menu::MatchSettings{};
  network.lobby.CreateLobby(chosen.gameMode.empty() ? "Duel" : chosen.gameMode, chosen.turnDurationSeconds,
                            chosen.noTurnLimit, false, 0);
}

void LobbyInvitation::SendFromLobbyPage(std::string userId) {
  constexpr std::string_view page = "Lobby";
  menu::MenuNavigator* navigator = menu::MenuNavigator::Instance();
  if (navigator && !navigator->IsPageActive(page)) navigator->OpenPageAsRoot(page);
  Send(userId);
}

bool LobbyInvitation::SendWaiting() {
  NetworkManager& network = NetworkManager::Instance();
  if (_pendingAutoInviteUserId.empty() || network.lobby.CurrentLobbyId().empty()) return false;
  // Emptied as it is sent, so the next update of the lobby does not repeat it.
  network.lobby.InviteToLobby(std::exchange(_pendingAutoInviteUserId, {}));
  return true;
}

}  // namespace features
