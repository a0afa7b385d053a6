/*
 * Brings a connection back in stages that `Update` advances once a frame. An attempt is a pause, a
 * session refresh and a connect, each with its own deadline; a failure leads to the next pause.
 * `Reconnection` runs these attempts for a match, which it then asks the server to resume, or for
 * the menu, where the connection alone is enough. If sessions keep failing, the menu flow rests
 * for 20 seconds and starts over.
 */
#include "net/liveness/reconnection.h"

#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "content/services.h"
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

// --- attempts -----------------------------------------------------------------------------------------

void ConnectionAttempts::Begin(std::string_view name, double firstPause) {
  _name = name;
  _count = 0;
  Enter(Stage::Pausing, firstPause);
}

// `_count` is the number of attempts begun, so the first failure waits 2 seconds, the second 3,
// and later ones 5.
void ConnectionAttempts::Repeat() { Enter(Stage::Pausing, backoffSeconds[std::min(_count, 3)]); }

void ConnectionAttempts::Enter(Stage stage, double seconds) {
  _stage = stage;
  _stageEnd = base::Uptime() + seconds;
}

// True just before `GoOn` would begin an attempt, which lets callers stop before the old socket is
// dropped.
bool ConnectionAttempts::IsNextDue() const { return _stage == Stage::Pausing && base::Uptime() >= _stageEnd; }

bool ConnectionAttempts::GoOn() {
  if (_stage == Stage::Connecting && _server.IsConnected()) return true;
  if (base::Uptime() < _stageEnd) return false;
  if (_stage == Stage::Pausing) Refresh();
  else if (_stage == Stage::Refreshing) FinishRefresh("timeout");
  else Fail("connexion impossible");
  return false;
}

void ConnectionAttempts::Refresh() {
  ++_count;
  _hasNoSession = false;
  _server.Drop();
  // Stage and token are set before the call, because `RefreshSession` may answer at once, as the
  // default in `SignIn` does; set afterwards, the stage would overwrite the result.
  Enter(Stage::Refreshing, stageSeconds);
  _refresh = std::make_shared<int>();
  _signIn.RefreshSession([this, refresh = std::weak_ptr(_refresh)](const Text& error) {
    // An answer after a timeout, a stop or a newer attempt finds its token gone and changes
    // nothing.
    if (!refresh.expired()) FinishRefresh(error);
  });
}

void ConnectionAttempts::FinishRefresh(const Text& error) {
  _refresh.reset();
  // A timeout comes here with an error too, so it also counts as having no session.
  _hasNoSession = error.has_value();
  if (error) return Fail("rafraichissement de session impossible (" + *error + ")");
  Enter(Stage::Connecting, stageSeconds);
  _server.Connect(_signIn.IdToken());
}

void ConnectionAttempts::Fail(const std::string& why) {
  base::LogWarning(base::Format("[Reconnect] {0} {1} : {2}.", _name, _count, why));
  Repeat();
}

// --- reconnection -------------------------------------------------------------------------------------

void Reconnection::Start() {
  if (IsRunning()) return;
  _startsAgainAt = never;
  _startedAt = base::Uptime();
  if (_game.IsPlayed()) {
    base::LogWarning("[Reconnect] Connexion perdue en partie " + _game.Id() + ", reconnexion automatique.");
    _flow = Flow::Match;
    _attempts.Begin("Tentative", backoffSeconds[0]);
    OnAutoReconnectChanged.Raise(true);
  } else {
    base::LogWarning("[Reconnect] Connexion perdue hors partie, reconnexion automatique.");
    _flow = Flow::Menu;
    _attempts.Begin("Menu, tentative", firstMenuPause);
  }
}

void Reconnection::Stop() {
  // Read before `End`, which clears the flow.
  bool wasInMatch = IsAutoReconnecting();
  End();
  _startsAgainAt = never;
  if (wasInMatch) OnAutoReconnectChanged.Raise(false);
}

void Reconnection::End() {
  _flow = Flow::None;
  _attempts.Stop();
  _resumeListener.Disconnect();
}

void Reconnection::Update() {
  switch (_flow) {
    case Flow::Match: return BringMatchBack();
    case Flow::Resuming: return AwaitResume();
    case Flow::Menu: return BringMenuBack();
    case Flow::None:
      // A connection made by others cancels the rest; outside of a rest the time is infinite and
      // nothing starts here.
      if (_server.IsConnected()) _startsAgainAt = never;
      else if (base::Uptime() >= _startsAgainAt) Start();
  }
}

// --- in a match ---

void Reconnection::BringMatchBack() {
  if (_attempts.IsNextDue() && !_game.IsPlayed()) FinishMatch(false);
  else if (_attempts.GoOn()) Resume();
}

void Reconnection::Resume() {
  _flow = Flow::Resuming;
  _resumeEnd = base::Uptime() + stageSeconds;
  _isResumed.reset();
  // Listens before asking, so no answer is missed, and just notes it: `AwaitResume` acts on it
  // from `Update`.
  _resumeListener = _match.OnGameResume.Connect([this](bool isResumed) { _isResumed = isResumed; });
  _match.ResumeGame();
}

void Reconnection::AwaitResume() {
  if (!_server.IsConnected()) {
    _resumeListener.Disconnect();
    _flow = Flow::Match;
    // The count goes on, so a connection lost while resuming doesn't shorten the pauses.
    return _attempts.Repeat();
  }
  if (_isResumed) return FinishMatch(*_isResumed || !_game.IsPlayed());  // an end that was heard first shows by itself
  if (base::Uptime() < _resumeEnd) return;
  base::LogWarning("[Reconnect] Pas de reponse a resumeGame (serveur d'avant la reprise ?).");
  FinishMatch(false);
}

void Reconnection::FinishMatch(bool isResumed) {
  // Ends the flow before raising, so listeners already find `IsAutoReconnecting` false.
  End();
  OnAutoReconnectChanged.Raise(false);
  if (isResumed) {
    base::LogInfo("[Reconnect] Partie reprise.");
  } else {
    _game.GiveUp();
    _hooks.screens.ShowError(content::Localized("toast.title.game_over", "Partie terminée"), _match.HowItEnded());
    _hooks.match.ReturnToMainMenu();
  }
}

// --- in the menu ---

void Reconnection::BringMenuBack() {
  if (_attempts.IsNextDue() && (_game.IsPlayed() || _server.IsConnected())) return End();  // somebody else connected
  if (_attempts.GoOn()) {
    base::LogInfo("[Reconnect] Menu reconnecté.");
    End();
  } else if (_attempts.HasNoSession() && _attempts.Count() >= menuAttempts) {
    // From the eighth attempt on a failed session ends the flow, while a failed connect just leads
    // to the next attempt.
    End();
    _startsAgainAt = base::Uptime() + restSeconds;
  }
}

}  // namespace net
