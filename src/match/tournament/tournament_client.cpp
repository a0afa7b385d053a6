/*
 * Gives the screens one place to read what is known of tournaments and to move the player in and
 * out of a match's lobby. All of it lives in the single `TournamentState`, apart from the page
 * waiting to be opened. `GoToMatch` sets the lobby mode there and `ExitLobbyMode` ends it.
 */
#include "match/tournament/tournament_client.h"

#include "engine/objects/scenes.h"
#include "match/orchestration/game_manager.h"
#include "match/tournament/tournament_state.h"
#include "net/connection/server_clock.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/widgets/scene_transition.h"

namespace match {
namespace {

TournamentState& State() { return TournamentState::Get(); }

}  // namespace

// Built on the first call; later calls share that one object.
TournamentState& TournamentState::Get() {
  static TournamentState state;
  return state;
}

void TournamentClient::Forget() {
  State() = {};
  // Lives outside the state, so resetting the state doesn't clear it.
  PendingOpenTournamentId.clear();
}

const TournamentClient::Summaries& TournamentClient::Tournaments() { return State().tournaments; }
TournamentClient::Lobby TournamentClient::ActiveLobby() { return State().activeLobby; }
TournamentClient::Lobby TournamentClient::CurrentGameMatch() { return State().currentGameMatch; }
TournamentClient::Lobby TournamentClient::LobbyModeMatch() { return State().lobbyModeMatch; }
TournamentClient::Result TournamentClient::LastResult() { return State().lastResult; }
bool TournamentClient::IsCasterSpectating() { return State().isCasterSpectating; }
const std::string& TournamentClient::SpectateGameId() { return State().spectateGameId; }

std::string TournamentClient::LocalUserId() { return net::NetworkManager::Instance().UserId(); }

std::int64_t TournamentClient::ServerNowMs() { return net::ServerClock::NowUtc(); }

// Also what was held back until the board had shown it: its time is over then.
void TournamentClient::SyncClock(std::int64_t serverNow) { net::ServerClock::Hear(serverNow); }

void TournamentClient::SetActiveLobby(Lobby lobby) {
  // A lobby in any other status counts as none. The event follows even when nothing changed.
  State().activeLobby = lobby && lobby->match.status == "lobby" ? std::move(lobby) : nullptr;
  OnActiveLobbyChanged.Raise();
}

// --- to a match's lobby -----------------------------------------------------------------------------------------

bool TournamentClient::GoToMatch(Lobby lobby) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!lobby || !ui::CheckOnline()) return false;
  // Watching is tested first, because a watched game can simply be left while a game being played
  // refuses the move.
  if (network.spectating.IsWatching()) {
    network.spectating.LeaveSpectate();
  } else if (!network.CurrentGameId().empty()) {
    ui::ErrorToast::ShowMessage(ui::Loc::TOr("toast.title.tournament", "Tournoi"),
                                ui::Loc::TOr("tournament.finish_current_game", "Termine d'abord ta partie en cours."));
    return false;
  }
  // Raised while nothing has been left yet, so editors can still save.
  OnLeavingForMatch.Raise();
  if (!network.lobby.CurrentLobbyId().empty()) network.lobby.LeaveLobby();
  // Set before the page opens or the menu loads, so that both find the lobby mode active.
  State().lobbyModeMatch = std::move(lobby);
  if (engine::ActiveScene() == "MainMenu") OpenLobbyPage();
  else GameManager::Instance().ReturnToMainMenu();
  return true;
}

void TournamentClient::ExitLobbyMode(bool sendLeave) {
  // Emptied before anything is sent, so a second call finds no lobby and sends no second "leave".
  Lobby left = std::exchange(State().lobbyModeMatch, nullptr);
  if (left && sendLeave)
    net::NetworkManager::Instance().tournaments.TournamentLobby(left->tournamentId, left->match.matchId, "leave");
}

}  // namespace match
