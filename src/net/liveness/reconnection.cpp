#include "net/liveness/reconnection.h"

#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "content/services.h"
#include "net/liveness/tournament_rejoin.h"
#include "net/match/current_game.h"
#include "net/match/match_channel.h"

namespace net {
namespace {

constexpr double backoffSeconds[] = {1, 2, 3, 5};  // the last one from then on
constexpr double firstMenuPause = 0.2;
constexpr double stageSeconds = 10;
constexpr int menuAttempts = 8;     // after these a session that can't be renewed ends it
constexpr double restSeconds = 20;  // until it begins anew: the menu promises another attempt

}  // namespace

void Reconnection::Start() {
  if (IsRunning()) return;
  _isInMatch = _game.IsPlayed();
  _attempts = 0;
  _startedAt = base::Uptime();
  base::LogWarning(_isInMatch ? "[Reconnect] Connexion perdue en partie " + _game.Id() + ", reconnexion automatique."
                              : "[Reconnect] Connexion perdue hors partie, reconnexion automatique.");
  Pause();
  if (_isInMatch) OnAutoReconnectChanged.Raise(true);
}

void Reconnection::Stop() {
  bool wasInMatch = IsAutoReconnecting();
  End();
  _attempts = 0;
  if (wasInMatch) OnAutoReconnectChanged.Raise(false);
}

void Reconnection::End() {
  _stage = Stage::None;
  _refresh.reset();
  _resumeListener.Disconnect();
}

void Reconnection::Update() {
  bool isLate = base::Uptime() >= _stageEnd;
  switch (_stage) {
    case Stage::None:
      if (_attempts < menuAttempts) return;
      if (_server.IsConnected()) _attempts = 0;
      else if (isLate) Start();
      return;
    case Stage::Pausing:
      if (isLate) BeginAttempt();
      return;
    case Stage::Refreshing:
      if (isLate) FinishRefresh("timeout");
      return;
    case Stage::Connecting:
      if (_server.IsConnected()) return FinishConnect();
      if (!isLate) return;
      Warn("connexion impossible");
      return Pause();
    case Stage::Resuming:
      if (_isResumed) return FinishMatch(*_isResumed);
      if (!_server.IsConnected()) return Pause();
      if (!isLate) return;
      base::LogWarning("[Reconnect] Pas de reponse a resumeGame (serveur d'avant la reprise ?).");
      return FinishMatch(false);
  }
}

void Reconnection::Enter(Stage stage, double seconds) {
  _stage = stage;
  _stageEnd = base::Uptime() + seconds;
}

void Reconnection::Pause() {
  _resumeListener.Disconnect();
  double pause = backoffSeconds[std::min(_attempts, 3)];
  Enter(Stage::Pausing, _isInMatch || _attempts > 0 ? pause : firstMenuPause);
}

void Reconnection::BeginAttempt() {
  ++_attempts;
  if (_isInMatch && !_game.IsPlayed()) return FinishMatch(false);
  if (!_isInMatch && (_game.IsPlayed() || _server.IsConnected())) return End();  // somebody else connected
  _server.Drop();
  Enter(Stage::Refreshing, stageSeconds);
  _refresh = std::make_shared<int>();
  _hooks.signIn.RefreshSession([this, refresh = std::weak_ptr(_refresh)](const Text& error) {
    if (!refresh.expired()) FinishRefresh(error);
  });
}

void Reconnection::FinishRefresh(const Text& error) {
  _refresh.reset();
  if (!error) {
    Enter(Stage::Connecting, stageSeconds);
    return _server.Connect(_hooks.signIn.IdToken());
  }
  Warn("rafraichissement de session impossible (" + *error + ")");
  if (_isInMatch || _attempts < menuAttempts) return Pause();
  End();
  _stageEnd = base::Uptime() + restSeconds;
}

void Reconnection::FinishConnect() {
  if (_isInMatch) return Resume();
  base::LogInfo("[Reconnect] Menu reconnecté.");
  End();
  _rejoin.RejoinTournamentLobbyIfNeeded();
}

void Reconnection::Resume() {
  _isResumed.reset();
  _resumeListener = _match.OnGameResume.Connect([this](bool isResumed) { _isResumed = isResumed; });
  Enter(Stage::Resuming, stageSeconds);
  _match.ResumeGame();
}

void Reconnection::FinishMatch(bool isResumed) {
  End();
  OnAutoReconnectChanged.Raise(false);
  if (isResumed) {
    base::LogInfo("[Reconnect] Partie reprise.");
  } else {
    _game.GiveUp();
    _hooks.screens.ShowError(content::Localized("toast.title.game_over", "Partie terminée"), _match.HowItEnded());
    _hooks.match.ReturnToMainMenu();
  }
  _rejoin.RejoinTournamentLobbyIfNeeded();
}

void Reconnection::Warn(const std::string& what) const {
  base::LogWarning(
      base::Format("[Reconnect] {0} {1} : {2}.", _isInMatch ? "Tentative" : "Menu, tentative", _attempts, what));
}

}  // namespace net
