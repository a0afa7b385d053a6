#include "menu/lobby/matchmaking_session.h"

#include "base/storage.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/tournament/tournament_client.h"
#include "menu/lobby/matchmaking_overlay.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace menu {
namespace {

using net::NetworkManager;

bool IsOnTheBoard() { return engine::ActiveScene() == "Game"; }

void SaveEditor() {
  if (LobbySurroundings::saveEditor) LobbySurroundings::saveEditor();
}

void SendAnswer(bool accept) {
  if (NetworkManager* network = NetworkManager::Instance()) network->lobby.RespondMatchAcceptance(accept);
}

}  // namespace

bool MatchmakingPrefs::AllowBot() { return base::StoredSettings().Int(AllowBotKey, 1) == 1; }

void MatchmakingPrefs::SetAllowBot(bool allows) {
  base::StoredSettings().SetInt(AllowBotKey, allows ? 1 : 0);
  base::StoredSettings().Flush();
}

MatchmakingSession& MatchmakingSession::Instance() {
  if (_instance) return *_instance;
  Object& object = engine::World::Current().Create("MatchmakingSession");
  object.SurviveScenes();
  _instance = &object.Add<MatchmakingSession>();
  _instance->EnsureOverlay();
  _instance->Start(_instance->Subscribe());
  return *_instance;
}

Sequence MatchmakingSession::Subscribe() {
  WhileAlive(world().scenes().loaded, [this](auto&&...) { OnSceneLoaded(); });
  WhileAlive(match::TournamentClient::OnLeavingForMatch, &MatchmakingSession::CancelSearch);
  WhileAlive(MainMenuController::OnEnteredIntoDraft, [] { PendingOpenLobby = false; });
  co_await engine::Until([] { return NetworkManager::Instance() != nullptr; });

  NetworkManager& network = *NetworkManager::Instance();
  net::LobbyChannel& lobbies = network.lobby;
  for (auto* event : {&lobbies.OnLobbyCreated, &lobbies.OnLobbyUpdated, &lobbies.OnLobbyRestored})
    WhileAlive(*event, &MatchmakingSession::OnLobbyUpdated);
  WhileAlive(lobbies.OnMatchFound, &MatchmakingSession::OnMatchFound);
  WhileAlive(lobbies.OnMatchAcceptanceUpdate, [this](const net::MatchAcceptanceState& state) {
    _acceptance = state;
    if (_overlay) _overlay->UpdatePopup(state);
  });
  WhileAlive(lobbies.OnMatchDeclined, &MatchmakingSession::OnMatchCalledOff);
  WhileAlive(lobbies.OnMatchmakingResumed, &MatchmakingSession::OnMatchCalledOff);
  auto end = [this](auto&&...) { EndSearch(); };
  WhileAlive(lobbies.OnLobbyDisbanded, end);
  WhileAlive(network.match.OnGameStart, end);
  WhileAlive(network.match.OnTDMultiGameStart, end);
  WhileAlive(network.connection.OnDisconnected, end);
  WhileAlive(network.OnPlayerLeft, [] { PendingOpenLobby = false; });
  OnLobbyUpdated(net::OrEmpty(lobbies.CurrentLobbyState()));
}

void MatchmakingSession::EnsureOverlay() {
  if (_overlay) return;
  _overlay = engine::Spawn<MatchmakingOverlay>(OverlayResourcePath);
  if (!_overlay)
    return base::LogWarning("[MatchmakingSession] The overlay's template is missing: no banner, no popup.");
  _overlay->object().SurviveScenes();
  _overlay->Follow(*this);
}

double MatchmakingSession::SearchElapsed() const {
  return _isSearching ? engine::Time().realTime - _searchStartedAt : 0;
}

bool MatchmakingSession::IsBusy() const { return !_idleMoment && IsOnTheBoard(); }

// --- what the server says ---

void MatchmakingSession::OnLobbyUpdated(const net::LobbyState& lobby) {
  if (!lobby.gameMode.empty()) _gameMode = lobby.gameMode;
  if (lobby.isSearching && !_isSearching) {
    _searchStartedAt = engine::Time().realTime;
    EnsureOverlay();
  }
  _isSearching = lobby.isSearching;
  Changed();
}

void MatchmakingSession::OnMatchFound(const net::MatchAcceptanceState& state) {
  _localDeclined = false;
  _inAcceptance = true;
  _acceptance = state;
  EnsureOverlay();
  if (_overlay) _overlay->ShowPopup(state);
  else base::LogError("[MatchmakingSession] No overlay — cannot show the acceptance popup.");
  Changed();
}

void MatchmakingSession::OnMatchCalledOff() {
  if (_inAcceptance && !_localDeclined) ui::SoundManager::Sfx(&ui::Sounds::matchCancelled);
  EndAcceptance();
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
  if (!_isSearching || _inAcceptance) _ticks.Stop();
  else if (!_ticks.IsRunning()) _ticks = Start(TickLoop());
  OnStateChanged.Raise();
}

// --- what the player does ---

void MatchmakingSession::CancelSearch() {
  if (_isSearching && NetworkManager::Instance()) NetworkManager::Instance()->lobby.LobbySearch();
}

void MatchmakingSession::Respond(bool accept) {
  if (!_inAcceptance) return;
  if (accept) SaveEditor();
  else _localDeclined = true;
  SendAnswer(accept);
}

void MatchmakingSession::DeclineFromLobby() {
  if (!_inAcceptance) return;
  SendAnswer(false);
  EndAcceptance();
}

void MatchmakingSession::ReturnToLobby() {
  PendingOpenLobby = true;
  if (!IsOnTheBoard()) {
    if (MapNavigationHub* hub = MapNavigationHub::Instance()) hub->OpenLobbyCurrentMode();
    return;
  }
  SaveEditor();
  if (match::GameManager* game = match::GameManager::Instance()) game->ReturnToMainMenu();
  else ui::SceneTransition::Load("MainMenu");
}

// --- signs of life ---

void MatchmakingSession::OnSceneLoaded() {
  _idleMoment = false;
  EnsureOverlay();
  SendTick();
  OnStateChanged.Raise();
}

void MatchmakingSession::SetIdleMoment(bool isIdle) {
  if (match::GameManager* game = match::GameManager::Instance(); game && isIdle)
    WhileAlive(game->puzzles().OnPuzzleStarted, [this] { NotifyBusy(); }, "puzzle");
  if (std::exchange(_idleMoment, isIdle) != isIdle) SendTick();
}

Sequence MatchmakingSession::TickLoop() {
  for (;;) {
    co_await engine::RealSeconds(TickIntervalSec);
    SendTick();
  }
}

void MatchmakingSession::SendTick() {
  if (_isSearching && NetworkManager::Instance()) NetworkManager::Instance()->lobby.LobbyMatchmakingTick(IsBusy());
}

}  // namespace menu
