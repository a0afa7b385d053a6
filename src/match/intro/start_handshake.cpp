/*
 * Holds back the first turn until the server says that the match may begin. Players report the end
 * of their opening and then wait; live spectators wait without reporting. The wait also ends when
 * the match is finished, when a spectator sees that it already runs, or when patience runs out.
 */
#include "match/intro/start_handshake.h"

#include "base/log.h"
#include "base/text.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/match_clock.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace match::intro {
namespace {

using net::NetworkManager;

// A match that was given up meanwhile never becomes ready.
bool IsOver() {
  const GameState* state = GameManager::Instance().CurrentState();
  return state && state->Phase == core::GamePhase::Finished;
}

// Who began to watch later has missed the answer, but not the clock that it started.
bool IsUnderWay() {
  // For players this is false, so a running clock never cuts their wait short. A match without
  // turn limit has no deadline to look at, so its state alone is enough.
  GameManager& game = GameManager::Instance();
  if (!game.IsLiveSpectator() || !game.CurrentState()) return false;
  return game.CurrentState()->NoTurnLimit || game.clock().SpectatorDeadlineUtc > 0;
}

// giveUp is called only when time runs out, not when the match is ready, finished or under way.
Sequence WaitForGameReady(float seconds, void (*giveUp)() = nullptr) {
  bool isReady = false;
  // The handler writes to isReady, which lives in this sequence. Declared after it, the guard is
  // destroyed first, so the event never calls into a dead variable.
  struct Listening {  // the event outlives this wait
    base::Connection connection;
    ~Listening() { connection.Disconnect(); }
  } listening{NetworkManager::Instance().match.OnGameReady.Connect([&isReady] { isReady = true; })};
  for (float waited = 0; !isReady && !IsOver() && !IsUnderWay(); waited += co_await engine::NextFrame())
    if (waited >= seconds) co_return giveUp ? giveUp() : void();
}

void SendIntroComplete() { NetworkManager::Instance().match.SendIntroComplete(); }

void ProceedAnyway() {
  base::LogWarning(
      base::Format("[GameIntro] gameReady not received after {0}s — "
                   "proceeding anyway (opponent likely crashed). Re-sending introComplete.",
                   PlayerPatience));
  SendIntroComplete();
}

Sequence PlayerHandshake() {
  const GameManager& game = GameManager::Instance();
  if (!game.IsOnlineMode() || game.IsLiveSpectator()) co_return;
  SendIntroComplete();
  co_await WaitForGameReady(PlayerPatience, &ProceedAnyway);
}

}  // namespace

Sequence HandshakeAfterOpening() {
  if (GameManager::Instance().IsLiveSpectator()) co_await WaitForGameReady(SpectatorPatience);
  else co_await PlayerHandshake();
}

Sequence HandshakeWithoutOpening() {
  const GameManager& game = GameManager::Instance();
  // A resumed match does not wait. It reports only while the turn number is still 0; later turns
  // need no report.
  if (!game.IsResumedGame) co_await PlayerHandshake();
  else if (game.CurrentState() && game.CurrentState()->TurnNumber == 0) SendIntroComplete();
}

}  // namespace match::intro
