/*
 * Keeps one search for a match in step with the server while scenes come and go. Events from the
 * lobby and the connection enter through the handlers connected in Created, change the flags for
 * searching and acceptance, and end in Changed, which starts or stops the tick loop and tells the
 * listeners. A found match opens the overlay's popup; the player's answer goes to the server,
 * whose events then call the match off or begin the game. The flags for his own refusal and
 * cancellation keep an end he asked for from being announced to him as news.
 */
#include "menu/lobby/matchmaking_session.h"

#include "account/cognito_auth_service.h"
#include "base/storage.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "menu/lobby/identities.h"
#include "menu/lobby/matchmaking_overlay.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/connection/server_clock.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace menu {
namespace {

using net::NetworkManager, ui::Loc;

void SaveEditor() {
  if (LobbySurroundings::saveEditor) LobbySurroundings::saveEditor();
}

// The order of the tests decides the reason: his own silence first, if the search is over, then
// silence or refusal by others. With two playerIds, his own among the accepted and nobody
// declined, the text says that the opponent didn't respond.
std::string WhyCalledOff(const net::MatchAcceptanceState& asked, bool isSearchOver) {
  if (isSearchOver && !std::ranges::count(asked.acceptedUserIds, OwnUserId()))
    return Loc::TOr("matchmaking.called_off.late", "Tu n'as pas accepté à temps.");
  bool isDuel = asked.playerIds.size() == 2;
  if (asked.declinedUserIds.empty())
    return isDuel ? Loc::TOr("matchmaking.called_off.silent_opponent", "Ton adversaire n'a pas répondu.")
                  : Loc::TOr("matchmaking.called_off.silence", "Quelqu'un n'a pas répondu.");
  return isDuel ? Loc::TOr("matchmaking.called_off.opponent", "Ton adversaire a refusé.")
                : Loc::TOr("matchmaking.called_off.somebody", "Quelqu'un a refusé.");
}

void TellSearchIsLost() {
  ui::ErrorToast::ShowMessage(Loc::TOr("matchmaking.stopped.title", "Recherche arrêtée"),
                              Loc::TOr("matchmaking.stopped.offline",
                                       "La connexion s'est coupée. Relance la recherche dès qu'elle est revenue."));
}

void SendAnswer(bool accept) { NetworkManager::Instance().lobby.RespondMatchAcceptance(accept); }

}  // namespace

void MatchmakingSession::Created() {
  EnsureOverlay();
  WhileAlive(world().scenes().loaded, [this](auto&&...) { OnSceneLoaded(); });
  WhileAlive(MainMenuController::OnEnteredIntoDraft, [] { PendingOpenLobby = false; });
  NetworkManager& network = NetworkManager::Instance();
  net::LobbyChannel& lobbies = network.lobby;
  for (auto* event : {&lobbies.OnLobbyCreated, &lobbies.OnLobbyUpdated, &lobbies.OnLobbyRestored})
    WhileAlive(*event, &MatchmakingSession::OnLobbyUpdated);
  WhileAlive(lobbies.OnMatchFound, &MatchmakingSession::OnMatchFound);
  WhileAlive(lobbies.OnMatchAcceptanceUpdate, [this](const net::MatchAcceptanceState& state) {
    // Keeps the latest answers, from which WhyCalledOff later finds the reason.
    _acceptance = state;
    if (_overlay) _overlay->UpdatePopup(state);
  });
  WhileAlive(lobbies.OnMatchDeclined, [this] { OnMatchCalledOff(true); });
  WhileAlive(lobbies.OnMatchmakingResumed, [this] { OnMatchCalledOff(false); });
  auto end = [this](auto&&...) { EndSearch(); };
  WhileAlive(lobbies.OnLobbyDisbanded, end);
  WhileAlive(lobbies.OnLobbyLeft, end);
  WhileAlive(network.match.OnGameStart, end);
  WhileAlive(network.match.OnTDMultiGameStart, end);
  WhileAlive(network.connection.OnDisconnected, &MatchmakingSession::OnConnectionLost);
  WhileAlive(network.OnPlayerLeft, [] { PendingOpenLobby = false; });
  // Takes up a search that was running before these handlers were connected.
  OnLobbyUpdated(net::OrEmpty(lobbies.CurrentLobbyState()));
}

// Called again wherever the overlay may be needed: one that exists is kept, and after a failed
// spawn the next call tries again.
void MatchmakingSession::EnsureOverlay() {
  if (_overlay) return;
  _overlay = engine::Spawn<MatchmakingOverlay>(OverlayResourcePath, object());
  if (!_overlay)
    return base::LogWarning("[MatchmakingSession] The overlay's template is missing: no banner, no popup.");
  _overlay->Follow(*this);
}

double MatchmakingSession::SearchElapsed() const {
  return _isSearching ? engine::Time().realTime - _searchStartedAt : 0;
}

bool MatchmakingSession::IsBusy() const { return !_idleMoment && match::InMatch(); }

// --- what the server says ---

void MatchmakingSession::OnLobbyUpdated(const net::LobbyState& lobby) {
  if (!lobby.gameMode.empty()) _gameMode = lobby.gameMode;
  // The exchange stores the new value and hands back the old one. When a lobby shrinks from two
  // players to one and its search stops, wasAlone is false, so the stop counts as the others'
  // doing and no toast appears.
  bool wasAlone = std::exchange(_isAlone, lobby.players.size() < 2);
  bool isByOthers = !wasAlone || !_isAlone;  // they can stop it, also by leaving
  bool isGivenUp = _isSearching && !lobby.isSearching && !isByOthers && !MayEnd();
  if (isGivenUp) TellSearchIsLost();  // by the server, as the device slept
  // Only the start of a search sets the clock; later updates of the same search leave it alone. An
  // old refusal is dropped here, or the loss of the new search would go untold.
  if (lobby.isSearching && !_isSearching) {
    _searchStartedAt = engine::Time().realTime;
    _localDeclined = false;
    EnsureOverlay();
  }
  _isSearching = lobby.isSearching;
  Changed();
}

void MatchmakingSession::OnMatchFound(const net::MatchAcceptanceState& state) {
  // A match that crosses his cancellation counts as declined, so its end makes no sound and no
  // toast.
  _localDeclined = _isCancelled;
  _inAcceptance = true;
  _acceptance = state;
  EnsureOverlay();
  if (_overlay) _overlay->ShowPopup(state);
  else base::LogError("[MatchmakingSession] No overlay — cannot show the acceptance popup.");
  Changed();
}

void MatchmakingSession::OnMatchCalledOff(bool isSearchOver) {
  // This must read the acceptance before EndAcceptance wipes it.
  if (_inAcceptance && !_localDeclined) {
    ui::SoundManager::Sfx(&ui::Sounds::matchCancelled);
    ui::ErrorToast::ShowMessage(isSearchOver ? Loc::TOr("matchmaking.stopped.title", "Recherche arrêtée")
                                             : Loc::TOr("matchmaking.resumed.title", "On continue à chercher"),
                                WhyCalledOff(net::OrEmpty(_acceptance), isSearchOver), false);
  }
  EndAcceptance();
}

void MatchmakingSession::OnConnectionLost() {
  bool hasSignedOut = account::CognitoAuthService::IdToken().empty();
  // EndSearch clears _isSearching, so the test comes first. An empty token means that he signed
  // out, and then there is nothing to warn of.
  if (_isSearching && !hasSignedOut) TellSearchIsLost();
  EndSearch();
}

void MatchmakingSession::EndSearch() {
  _isSearching = false;
  EndAcceptance();
}

void MatchmakingSession::EndAcceptance() {
  _inAcceptance = false;
  _acceptance.reset();
  if (_overlay) _overlay->HidePopup();
  Changed();
}

void MatchmakingSession::Changed() {
  // The loop rests while a match awaits its answers, and starts again if the search goes on.
  bool isRunning = _isSearching && !_inAcceptance;
  _isCancelled &= _isSearching;
  // A running loop is left as it is: restarted at each update, it could put off its next tick
  // again and again.
  if (!isRunning) _ticks.Stop();
  else if (!_ticks.IsRunning()) _ticks = Start(TickLoop());
  OnStateChanged.Raise();
}

// --- what the player does ---

// Asked twice, the server would search on.
void MatchmakingSession::CancelSearch() {
  if (!_isSearching || std::exchange(_isCancelled, true)) return;
  // Through MayEnd, this lets OnLobbyUpdated take the coming stop as wanted and not as a loss.
  _localDeclined = true;
  NetworkManager::Instance().lobby.LobbySearch();
}

void MatchmakingSession::Respond(bool accept) {
  if (!_inAcceptance) return;
  // A refusal after the deadline leaves _localDeclined false, so OnMatchCalledOff still tells him
  // what happened.
  bool isInTime = net::ServerClock::NowUtc() < net::OrEmpty(_acceptance).deadlineUnixMs;
  if (accept) SaveEditor();
  else _localDeclined = isInTime;  // else the popup has, and he is somewhere else
  SendAnswer(accept);
}

void MatchmakingSession::DeclineFromLobby() {
  if (!_inAcceptance) return;
  // Once EndAcceptance has run, only this flag keeps OnLobbyUpdated from reporting the end of the
  // search as a loss.
  _localDeclined = true;
  SendAnswer(false);
  EndAcceptance();
}

void MatchmakingSession::ReturnToLobby() {
  // The flag is static, so it outlives the change of scene on the way out of a match.
  PendingOpenLobby = true;
  if (!match::InMatch()) {
    if (MapNavigationHub* hub = MapNavigationHub::Instance()) hub->OpenLobbyCurrentMode();
    return;
  }
  SaveEditor();
  match::GameManager& game = match::GameManager::Instance();
  if (game.IsLiveSpectator()) NetworkManager::Instance().spectating.LeaveSpectate();
  game.ReturnToMainMenu();
}

// --- signs of life ---

void MatchmakingSession::OnSceneLoaded() {
  _idleMoment = false;
  EnsureOverlay();
  SendTick();
  OnStateChanged.Raise();
}

void MatchmakingSession::SetIdleMoment(bool isIdle) {
  if (match::GameManager& game = match::GameManager::Instance(); isIdle)
    WhileAlive(
        game.puzzles().OnPuzzleStarted, [this] { NotifyBusy(); }, "puzzle");
  // Only a change is worth a tick of its own: two idle notices in a row send one at most.
  if (std::exchange(_idleMoment, isIdle) != isIdle) SendTick();
}

Sequence MatchmakingSession::TickLoop() {
  for (;;) {
    // The wait comes first, so a new loop is silent for 7 seconds. It never ends by itself;
    // Changed stops it.
    co_await engine::RealSeconds(TickIntervalSec);
    SendTick();
  }
}

void MatchmakingSession::SendTick() {
  if (_isSearching) NetworkManager::Instance().lobby.LobbyMatchmakingTick(IsBusy());
}

}  // namespace menu
