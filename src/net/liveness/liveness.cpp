/*
 * Decides, frame by frame, whether a socket that still looks open has died. In a match it pings
 * every 10 seconds and breaks the connection after more than 30 seconds of silence. Outside of
 * matches a check sends one ping, waits up to 8 seconds for a message, then drops the socket and
 * starts the reconnection. Such checks begin after an idle interval, a request without an answer
 * or a return to the foreground.
 */
#include "net/liveness/liveness.h"

#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "net/connection/connection.h"
#include "net/hooks.h"
#include "net/liveness/reconnection.h"
#include "net/liveness/recycling.h"
#include "net/match/current_game.h"

namespace net {
namespace {

constexpr double InGamePingSeconds = 10;
constexpr double InGameSilenceSeconds = 30;
constexpr double ResumeReconnectAfterSeconds = 15;
constexpr double AliveTimeoutSeconds = 8;
constexpr double AnswerSeconds = 4;    // every server is quicker with something
constexpr double PatienceSeconds = 3;  // of players, before they are told

}  // namespace

void Liveness::Update() {
  KeepAlive();
  WatchMatch();
  MissAnswer();
  FinishCheck();
}

bool Liveness::IsInTrouble() const {
  if (_signIn.IdToken().empty() || _server.IsTakenOver()) return false;
  double now = base::Uptime();
  if (!_server.IsConnected()) return now - _connectedAt >= PatienceSeconds;
  // With no request open, `value_or(now)` makes the wait zero. A request unanswered since 100
  // counts as trouble from 107 on, 4 + 3 seconds later.
  return now - _server.UnansweredSince().value_or(now) >= AnswerSeconds + PatienceSeconds;
}

void Liveness::Ping() { _server.SendMessage("ping"); }

void Liveness::KeepAlive() {
  double now = base::Uptime();
  if (_server.IsConnected()) _connectedAt = now;
  else _idleSince = now;
  // Requests alone don't show that anybody is there, nor do messages keep a gateway open that counts requests.
  _idleSince = std::max(_idleSince, std::min(_server.LastSent(), _server.LastReceived()));
  // Idle time counts from the older of the last send and the last receipt: with 100 and 90 it runs
  // from 90.
  if (now - _idleSince < _pingIntervalSeconds) return;
  _idleSince = now;
  if (_game.IsPlayed()) Ping();
  else CheckConnectionAlive("ping régulier");
}

void Liveness::WatchMatch() {
  if (_server.TakeLoss() || _recycling.TakeFailure()) _reconnection.Start();
  double now = base::Uptime();
  if (!_game.IsPlayed() || _reconnection.IsAutoReconnecting() || !_server.IsConnected()) {
    // Pushed ahead while there is nothing to watch, so the first ping comes 10 seconds after the
    // match and its connection are there.
    _matchPingAt = now + InGamePingSeconds;
    return;
  }
  if (now >= _matchPingAt) {
    _matchPingAt = now + InGamePingSeconds;
    Ping();
  }
  double silence = now - _server.LastReceived();
  if (silence <= InGameSilenceSeconds) return;
  base::LogWarning(base::Format("[Reconnect] Plus rien recu depuis {0}s en partie : socket consideree morte.",
                                base::FormatNumber(silence, "0")));
  _server.Break();
}

void Liveness::CheckConnectionAlive(const std::string& reason) {
  if (_game.IsPlayed() || _reconnection.IsRunning() || _recycling.IsRunning() || _signIn.IdToken().empty()) return;
  if (_server.IsTakenOver()) return;
  if (!_server.IsConnected()) {
    base::LogWarning("[Reconnect] Hors partie, socket fermée (" + reason + ") : reconnexion.");
    return _reconnection.Start();
  }
  // A check under way keeps its start; otherwise the repeated calls from `MissAnswer` would ping
  // in each frame and keep putting the deadline off.
  if (_checkedAt != none) return;
  _checkedAt = base::Uptime();
  Ping();
}

// Outside of matches, which have a watch of their own, a request that nobody answers is the first sign.
void Liveness::MissAnswer() {
  if (base::Uptime() - _server.UnansweredSince().value_or(base::Uptime()) >= AnswerSeconds)
    CheckConnectionAlive("demande sans réponse");
}

void Liveness::FinishCheck() {
  if (_checkedAt == none) return;
  // Any message since the ping counts as an answer, whatever it holds.
  bool isAnswered = _server.LastReceived() >= _checkedAt;
  if (!isAnswered && base::Uptime() - _checkedAt < AliveTimeoutSeconds) return;
  _checkedAt = none;
  // A match or a reconnection may have begun during the wait, and each looks after the connection
  // itself.
  if (isAnswered || _game.IsPlayed() || _reconnection.IsRunning() || _signIn.IdToken().empty()) return;
  base::LogWarning(base::Format("[Reconnect] Aucune réponse au ping depuis {0}s hors partie : socket considérée morte.",
                                AliveTimeoutSeconds));
  _server.Drop();  // to the system a socket whose other end is gone counts as open for a long time
  _reconnection.Start();
}

void Liveness::Pause() { _pausedAt = base::Uptime(); }

void Liveness::Resume() {
  if (_pausedAt == none) return;
  double away = base::Uptime() - std::exchange(_pausedAt, none);
  // A closed socket is checked however short the absence was, an open one only from 15 seconds on.
  if (_game.IsPlayed() || (_server.IsConnected() && away < ResumeReconnectAfterSeconds)) return;
  CheckConnectionAlive(base::Format("retour au premier plan après {0}s", base::FormatNumber(away, "0")));
}

}  // namespace net
