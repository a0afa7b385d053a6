/*
 * Plays finished turns to a spectator one at a time, and keeps a caster some turns behind.
 * Incoming turns pass through Append into _queue, from which a single pump sequence takes the
 * front one when IsNextTurnDue allows it and hands it to the playback. Times of arrival and of
 * playback start are recorded in the same order, so that other news can be shown with the lag of
 * the turn it follows. ResetSpectatorPlayback zeroes the delay that EnterLiveSpectator sets, so a
 * reset has to come before entering.
 */
#include "match/orchestration/online/spectating.h"

#include <map>

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/world.h"
#include "match/board/planning_input.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace match {
namespace {

base::Name backlogGame;
std::map<int, core::TurnResult> backlogTurns;

}  // namespace

void CastBacklog::Keep(base::Name gameId, int turn, core::TurnResult result) {
  // The exchange stores the new id and yields the old one, so turns of another game are gone
  // before the first turn of this one goes in.
  if (std::exchange(backlogGame, gameId) != gameId) Clear();
  backlogTurns[turn] = std::move(result);
}

bool CastBacklog::Has(base::Name gameId) { return backlogGame == gameId && !backlogTurns.empty(); }

std::vector<core::TurnResult> CastBacklog::Take(base::Name gameId) {
  std::vector<core::TurnResult> results;
  if (!Has(gameId)) return results;
  for (auto& [turn, result] : std::exchange(backlogTurns, {})) results.push_back(std::move(result));
  return results;
}

void CastBacklog::Clear() { backlogTurns.clear(); }

void Spectating::EnterLiveSpectator(GameState state, Name slot0PlayerId) {
  _match.isLiveSpectator = true;
  _match.Run(GameMode::Online);
  _match.localPlayerId = slot0PlayerId ? slot0PlayerId : state.Players.empty() ? Name() : state.Players[0].Id;
  _match.mirror = {.RotationSteps = state.Map ? state.Map->GetRotationSteps(0) : 0,
                   .BoardWidth = state.Width(),
                   .BoardHeight = state.Height()};
  _parts.clock.SpectatorDeadlineTurn = -1;
  _parts.clock.SpectatorDeadlineUtc = 0;
  const net::SpectateClock& clock = net::NetworkManager::Instance().spectating.Clock();
  _parts.clock.SetSpectatorDeadline(clock.LiveTurnNumber, clock.TurnDeadlineUtc);
  SpectatorDelayTurns = clock.IsCaster ? CasterDelay : 0;
  // Comes last, because the lines above still read the state that is moved away here.
  _match.SetCurrentState(std::move(state));
}

// --- turns ------------------------------------------------------------------------------------------------------

void Spectating::EnqueueSpectatorTurn(core::TurnResult result) {
  Append({std::move(result), engine::Time().realTime});
  StartPump();
}

void Spectating::Append(SpectatorTurn turn) {
  // The maximum keeps the live turn from falling back when AdoptCastBacklog appends older turns.
  _liveTurn = std::max(_liveTurn, turn.Result.NewState.TurnNumber);
  _arrivals.push_back(turn.ArrivedAt);
  _queue.push_back(std::move(turn));
}

void Spectating::StartPump() {
  // The pump ends when the queue runs empty, so new turns have to start it again. While it runs it
  // finds them by itself, and a second pump would play turns side by side.
  if (!_pump.IsRunning()) _pump = _match.orchestrator.Start(SpectatorTurnPump());
}

void Spectating::AdoptCastBacklog() {
  std::vector<core::TurnResult> backlog = CastBacklog::Take(_match.CurrentState()->GameId);
  if (backlog.empty()) return;
  std::deque<SpectatorTurn> live = std::exchange(_queue, {});
  // Takes back the arrivals of the waiting turns, which are the last ones recorded, since Append
  // records them again below. With 5 arrivals and 2 waiting turns, 3 stay.
  _arrivals.resize(_arrivals.size() - live.size());
  for (core::TurnResult& result : backlog) {
    auto isSame = [&](const SpectatorTurn& turn) {
      return turn.Result.NewState.TurnNumber == result.NewState.TurnNumber;
    };
    // A turn that also came live stays in its live copy, which has its true arrival time and is
    // already turned into the view.
    if (std::ranges::any_of(live, isSame)) continue;
    _match.mirror.MirrorTurnResultInPlace(result);
    Append({std::move(result), engine::Time().realTime});
  }
  for (SpectatorTurn& turn : live) Append(std::move(turn));
  base::LogInfo(base::Format("[Spectate] Cast backlog adopted: {0} turn(s), live turn {1}, delay {2}", backlog.size(),
                             _liveTurn, SpectatorDelayTurns));
  StartPump();
}

// The last turns of a match keep the distance that those before them had.
bool Spectating::IsNextTurnDue() const {
  auto* input = _match.orchestrator.world().Find<PlanningInput>();
  bool isOpening = input && !input->IsEnabled();  // who came in the first turn sees the players arrive
  if (_match.IsResolving || isOpening) return false;
  // No further turns will push the count past the delay, so time decides: with a last shift of 40
  // seconds, a turn that arrived at 200 is due at 240. The queue must not be empty here.
  if (_hasStreamEnded) return engine::Time().realTime - _queue.front().ArrivedAt >= _lastShift;
  // The turn about to play is counted too: with a delay of 2 it starts once a third one waits.
  return SpectatorBufferedTurns() > SpectatorDelayTurns;
}

Sequence Spectating::SpectatorTurnPump() {
  if (!_match.CurrentState()) co_return;
  Name gameId = _match.CurrentState()->GameId;
  for (int frame = 0; frame < 3; ++frame) co_await engine::NextFrame();  // the opening of a new scene begins by then
  while (!_queue.empty() && _match.isLiveSpectator && _match.IsCurrentGame(gameId)) {
    if (!IsNextTurnDue()) {
      co_await engine::NextFrame();
      continue;
    }
    SpectatorTurn turn = std::move(_queue.front());
    _queue.pop_front();
    double now = engine::Time().realTime;
    _lastShift = _shifts[turn.Result.NewState.TurnNumber] = now - turn.ArrivedAt;
    _playStarts.push_back(now);
    // This turn has left the queue already. With a delay of 2, catching up needs 4 more turns
    // waiting behind it.
    _parts.speed.IsCatchingUp = !_hasStreamEnded && SpectatorBufferedTurns() > SpectatorDelayTurns + 1;
    _match.OnPreTurnResolution.Raise(*_match.CurrentState());
    co_await _parts.playback.PlayTurnResultAndUpdate(std::move(turn.Result));
  }
}

void Spectating::ResetSpectatorPlayback() {
  _pump.Stop();
  _queue.clear();
  _arrivals.clear();
  _playStarts.clear();
  _shifts.clear();
  _lastShift = 0;
  _liveTurn = -1;
  _hasStreamEnded = _parts.speed.IsCatchingUp = false;
  SpectatorDelayTurns = 0;
}

void Spectating::OnOnlineSpectateEnded(const std::string& reason, Name winnerId) {
  base::LogInfo("[Spectate] Ended (reason=" + reason + ", winner=" + winnerId.String() + ")");
  if (!_match.isLiveSpectator || _match.IsReplay) return;
  if (reason != "gameEnded") {
    _match.isLiveSpectator = false;
    _match.ReturnToMainMenu();
    if (reason == net::SpectatorChannel::OverWhileAway)
      ui::ErrorToast::ShowMessage(
          ui::Loc::TOr("toast.title.game_over", "Partie terminée"),
          ui::Loc::TOr("reconnect.watched_over", "La partie que tu regardais s'est terminée pendant la coupure."),
          false);
    return;
  }
  // Turns that still wait are played out, now spaced by _lastShift instead of by their number.
  StreamEnded();
  _parts.ending.OnOnlineGameEnd(winnerId, {});
}

// --- what lies behind, and what ahead -----------------------------------------------------------------------------

int Spectating::SpectatorLiveTurnNumber() const {
  return std::max(_liveTurn, _match.CurrentState() ? _match.CurrentState()->TurnNumber : 0);
}

double Spectating::SpectatorPrepShift(int turn) const {
  const double* shift = _shifts.Find(turn);
  return shift ? *shift : 0;
}

std::optional<double> Spectating::TrySpectatorDisplayTime(int turnsReceived, double arrivedAt) const {
  // What came before the first turn has no playback to wait for, and is shown as it arrived.
  if (turnsReceived <= 0 || SpectatorTurnsReceived() < turnsReceived) return arrivedAt;
  if (static_cast<int>(_playStarts.size()) < turnsReceived) return std::nullopt;
  std::size_t last = static_cast<std::size_t>(turnsReceived) - 1;
  // Keeps the distance to the turn before it: if that one arrived at 100 and played from 160, news
  // from 112 is shown at 172.
  return _playStarts[last] + (arrivedAt - _arrivals[last]);
}

}  // namespace match
