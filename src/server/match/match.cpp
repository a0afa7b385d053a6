#include "server/match/match.h"

#include "base/log.h"
#include "base/random.h"
#include "core/rules/draw_tiebreak.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/match/match_messages.h"
#include "server/match/planning.h"

namespace server {
namespace {

// Enemies are sent in tower defence; the rules leave it to the match to say so.
bool IsOfDuels(const core::GameAction& action) {
  return action.Type != core::ActionType::SendEnemy;
}

bool IsAccepted(const core::GameState& state, core::PlayerActions& plan) {
  return std::ranges::all_of(plan.Actions, IsOfDuels) && IsValid(state, plan);
}

core::ActionResponse RefuseReady() {
  return core::ActionResponse::Fail(core::reasons::TurnConfirmed);
}

}  // namespace

Match::Match(Duel duel, const Surroundings& surroundings)
    : _surroundings(surroundings),
      _duel(std::move(duel)),
      _draft(_duel, {.clock = surroundings.clock,
                     .users = surroundings.users,
                     .data = surroundings.data,
                     .tellAll = [this](const net::ServerMessage& message) { TellAll(message); },
                     .changed = [this] { _surroundings.save(_duel); },
                     .completed = [this] { LeaveDraft(); }}) {}

Seat* Match::SeatOf(const UserId& userId) {
  auto found = std::ranges::find(_duel.seats, userId, &Seat::userId);
  return found == _duel.seats.end() ? nullptr : &*found;
}

// --- from turn to turn ------------------------------------------------------------------------------

void Match::Begin() {
  _duel.startedAt = _surroundings.clock.Now();
  for (Seat& seat : _duel.seats) {
    if (seat.bot) continue;
    _surroundings.connections.SendLateOnes(seat.userId);  // nothing of an earlier match may come after this
    TellBeginning(seat);
    Heard(seat);
  }
  Open();
}

void Match::GoOn() {
  if (std::exchange(_duel.isClockRunning, false)) _duel.state.TurnDeadlineUtc = 0;
  Open();
  for (Seat& seat : _duel.seats)
    if (!seat.bot) Lost(seat);
}

void Match::Open() { _draft.IsRunning() ? _draft.Begin() : OpenTurn(); }

void Match::LeaveDraft() {
  for (const Seat& seat : _duel.seats) Tell(seat, Beginning("draftComplete", _duel, seat, _surroundings.clock));
  _audience.ShowLineUp();
  OpenTurn();
}

void Match::OpenTurn() {
  const Waits& waits = _surroundings.waits;
  _playback = _surroundings.clock.In(waits.playbackAtMost, [this] { StartClock(); });
  for (Seat& seat : _duel.seats) {
    if (!seat.bot) continue;
    seat.isReady = false;
    seat.hasWatched = true;
    _surroundings.bots.Think({.gameId = _duel.id,
                              .level = *seat.bot,
                              .view = core::GameStateFilter::FilterForObserver(_duel.state, seat.userId),
                              .botId = seat.userId,
                              .opponentId = OpponentOf(seat).userId,
                              .seed = static_cast<std::uint64_t>(_duel.seed + _duel.state.TurnNumber)});
  }
  _surroundings.save(_duel);
}

void Match::WatchedIntro(Seat& seat) {
  if (_duel.state.TurnNumber) Tell(seat, {.type = "gameReady"});  // who heard late of the match comes in the middle
  Watched(seat, _duel.state.TurnNumber);
}

void Match::Watched(Seat& seat, int turn) {
  if (turn != _duel.state.TurnNumber || _draft.IsRunning()) return;
  if (_duel.isClockRunning)
    return Tell(seat, TimerMessage(turn ? "timerStarted" : "gameReady", _duel, _surroundings.clock));
  seat.hasWatched = true;
  const Waits& waits = _surroundings.waits;
  if (!_othersPlayback)
    _othersPlayback =
        _surroundings.clock.In(turn ? waits.playbackAfterFirst : waits.introAfterFirst, [this] { StartClock(); });
  StartClockWhenWatched();
}

// Nobody waits for who is away; but while everybody is, the turn does.
void Match::StartClockWhenWatched() {
  auto isThere = [](const Seat& seat) { return !seat.bot && !seat.IsAway(); };
  auto isDone = [&](const Seat& seat) { return seat.hasWatched || !isThere(seat); };
  if (!_duel.isClockRunning && std::ranges::any_of(_duel.seats, isThere) && std::ranges::all_of(_duel.seats, isDone))
    StartClock();
}

void Match::StartClock() {
  Clock& clock = _surroundings.clock;
  const Waits& waits = _surroundings.waits;
  _playback.Stop();
  _othersPlayback.Stop();
  _duel.isClockRunning = true;
  core::GameState& state = _duel.state;
  if (!state.NoTurnLimit) {
    std::int64_t length = std::int64_t{state.TurnDurationSeconds} * 1000;
    state.TurnDeadlineUtc = clock.Now() + length;
    _turnEnd = clock.In(length + waits.latePlans, [this] { Resolve(); });
  }
  base::Random random(static_cast<std::uint64_t>(_duel.seed - state.TurnNumber));
  net::ServerMessage timer = TimerMessage(state.TurnNumber ? "timerStarted" : "gameReady", _duel, clock);
  _audience.Tell(timer);
  for (Seat& seat : _duel.seats) {
    Tell(seat, timer);
    if (seat.bot)
      seat.show = clock.In(waits.botShowsFrom + random.Below(waits.botShowsUntil - waits.botShowsFrom),
                           [this, &seat] { ShowBot(seat); });
  }
}

void Match::ShowBot(Seat& seat) {
  if (!seat.thought || seat.isReady) return;  // it shows as soon as it knows
  seat.plan = *std::exchange(seat.thought, {});
  seat.isReady = true;
  TellPlan(seat);
  TellOthers(seat, {.type = "opponentReady"});
  _audience.ShowReady(seat);
  ResolveWhenReady();
}

void Match::TakeThought(int turn, const core::PlayerActions& plan) {
  Seat* seat = SeatOf(plan.PlayerId.String());
  if (_isOver || turn != _duel.state.TurnNumber || !seat) return;
  seat->thought = plan;
  if (_duel.isClockRunning && !seat->show) ShowBot(*seat);
}

void Match::ResolveWhenReady() {
  if (std::ranges::all_of(_duel.seats, &Seat::isReady)) Resolve();
}

std::vector<core::PlayerActions> Match::FinalPlans() const {
  std::vector<core::PlayerActions> plans;
  for (const Seat& seat : _duel.seats) {
    core::PlayerActions& plan = plans.emplace_back(seat.thought.value_or(seat.plan));
    plan.PlayerId = seat.userId;
    if (!IsAccepted(_duel.state, plan)) plan.Actions.clear();
  }
  return plans;
}

void Match::Resolve() {
  _turnEnd.Stop();
  _playback.Stop();
  _othersPlayback.Stop();
  core::GameState before = _duel.state;
  std::vector<core::PlayerActions> plans = FinalPlans();
  core::TurnResult result;
  try {
    result = _resolver.Resolve(before, plans);
  } catch (const std::exception& error) {
    base::LogError("[" + _duel.id + "] the turn cannot be resolved, so nobody wins: " + error.what());
    return End({});
  }
  _duel.turns.push_back(std::move(plans));
  base::Random random(static_cast<std::uint64_t>(_duel.seed ^ before.TurnNumber));
  core::DrawTiebreak::Apply(result,
                            _duel.tournament ? _duel.tournament->betterSeeded : random.Pick(_duel.seats).userId);
  result.NewState.TurnDeadlineUtc = 0;
  _duel.state = result.NewState;
  _duel.isClockRunning = false;

  for (Seat& seat : _duel.seats) {
    seat.plan = {seat.userId, {}};
    seat.thought.reset();
    seat.isReady = seat.hasWatched = false;
    seat.show.Stop();
    core::TurnResult view = result.FilterForPlayer(seat.userId, &before);
    view.NewState = ViewOf(_duel, seat, _surroundings.clock);
    net::ServerMessage message{.type = "turnResult"};
    message.turnResult = std::move(view);
    message.resolutionSpeed = PlaybackSpeed();
    Tell(seat, message);
  }
  _audience.ShowTurn(before, result);
  if (_duel.state.Phase == core::GamePhase::Finished)
    End({.winnerId = result.WinnerId.value_or(base::Name()).String()});
  else
    OpenTurn();
}

int Match::PlaybackSpeed() const {
  int speed = 0;  // everybody's own
  for (const Seat& seat : _duel.seats) {
    if (seat.bot) return 0;
    if (seat.speed && (!speed || seat.speed < speed)) speed = seat.speed;
  }
  return speed;
}

void Match::End(const Outcome& outcome) {
  _isOver = true;
  _draft.Stop();
  for (Clock::Timer* timer : {&_playback, &_othersPlayback, &_turnEnd}) timer->Stop();
  for (Seat& seat : _duel.seats)
    for (Clock::Timer* timer : {&seat.giveUp, &seat.silence, &seat.show}) timer->Stop();
  net::ServerMessage message{.type = _draft.IsRunning() ? "draftForfeit" : "gameEnd"};
  message.winnerId = outcome.winnerId;
  message.isDraw = outcome.winnerId.empty();
  if (!outcome.forfeiterId.empty()) message.forfeitPlayerId = outcome.forfeiterId;
  for (const Seat& seat : _duel.seats) Tell(seat, message);
  if (message.forfeitPlayerId) _audience.Tell(message);  // no turn shows it
  _audience.Dismiss(outcome.winnerId);
  _surroundings.ended(*this, outcome);
}

void Match::Decide(const Seat& seat, std::string_view outcome) {
  End({.winnerId = outcome == "win" ? seat.userId : outcome == "loss" ? OpponentOf(seat).userId : ""});
}

// --- what players do --------------------------------------------------------------------------------

core::ActionResponse Match::Plan(Seat& seat, const core::GameAction& action, int turn) {
  if (turn != _duel.state.TurnNumber || _draft.IsRunning()) return RefuseLate();
  if (!IsOfDuels(action)) return RefuseImpossible();
  return seat.isReady ? RefuseReady() : Told(seat, AddToPlan(_duel.state, seat.plan, action));
}

core::ActionResponse Match::CancelPlan(Seat& seat, base::Name pawnId) {
  return seat.isReady ? RefuseReady() : Told(seat, DropFromPlan(_duel.state, seat.plan, pawnId));
}

core::ActionResponse Match::Told(const Seat& seat, core::ActionResponse change) const {
  if (!change.Success) return change;
  _surroundings.save(_duel);
  TellPlan(seat);
  return change;
}

void Match::Submit(Seat& seat, core::PlayerActions plan) {
  plan.PlayerId = seat.userId;
  if (!seat.isReady && !_draft.IsRunning() && IsAccepted(_duel.state, plan)) {
    seat.plan = std::move(plan);
    _surroundings.save(_duel);
  }
  net::ServerMessage message{.type = "actionsReceived"};
  message.actionCount = static_cast<int>(seat.plan.Actions.size());
  Tell(seat, message);
  TellOthers(seat, {.type = "opponentSubmitted"});
  _audience.ShowPlan(seat);
}

void Match::GetReady(Seat& seat, int turn) {
  if (_draft.IsRunning()) return;
  // A plan that came too late for its turn is none for the next one.
  if (turn == _duel.state.TurnNumber - 1 && !seat.isReady) seat.plan.Actions.clear();
  if (turn != _duel.state.TurnNumber || std::exchange(seat.isReady, true)) return;
  _surroundings.save(_duel);
  TellOthers(seat, {.type = "opponentReady"});
  _audience.ShowPlan(seat);
  _audience.ShowReady(seat);
  ResolveWhenReady();
}

void Match::TakeReadyBack(Seat& seat) {
  if (!std::exchange(seat.isReady, false)) return;
  _surroundings.save(_duel);
  TellOthers(seat, {.type = "opponentUnready"});
  _audience.ShowPlan(seat);
  _audience.ShowReady(seat);
}

void Match::TellTimer(const Seat& seat) {
  Tell(seat, TimerMessage("timerSync", _duel, _surroundings.clock));
}

void Match::ChooseSpeed(Seat& seat, int speed) {
  if (speed != 1 && speed != 3 && speed != 5) return;
  seat.speed = speed;
  net::ServerMessage message{.type = "opponentSpeed"};
  message.speed = speed;
  TellOthers(seat, message);
}

void Match::Resume(const Seat& seat) {
  _surroundings.connections.Send(seat.userId, Resumption(_duel, seat, _surroundings.clock), Looks(_duel));
}

void Match::TellBeginning(const Seat& seat) {
  const Clock& clock = _surroundings.clock;
  _surroundings.connections.Send(seat.userId, Beginning("gameStart", _duel, seat, clock),
                                 StartKeys(_duel, seat, clock));
}

void Match::Forfeit(const Seat& seat) {
  End({.winnerId = OpponentOf(seat).userId, .forfeiterId = seat.userId});
}

// --- what happens to them ---------------------------------------------------------------------------

void Match::Heard(Seat& seat) {
  if (seat.IsAway()) return;
  seat.silence = _surroundings.clock.In(_surroundings.waits.silence,
                                        [this, &seat] { _surroundings.connections.HangUp(seat.userId); });
}

void Match::Lost(Seat& seat) {
  Clock& clock = _surroundings.clock;
  int comeBack = _surroundings.waits.comeBack;
  seat.silence.Stop();
  seat.awayUntil = clock.Now() + comeBack;
  seat.giveUp = clock.In(comeBack, [this, &seat] { Forfeit(seat); });
  net::ServerMessage message = AwayMessage(_duel, seat, clock);
  TellOthers(seat, message);
  _audience.Tell(message);
  StartClockWhenWatched();
}

void Match::CameBack(Seat& seat) {
  if (!std::exchange(seat.awayUntil, 0)) return;
  Heard(seat);
  seat.giveUp.Stop();
  net::ServerMessage message{.type = "opponentReconnected"};
  message.gameId = _duel.id;
  message.playerId = seat.userId;
  TellOthers(seat, message);
  _audience.Tell(message);
}

// --- telling ----------------------------------------------------------------------------------------

void Match::Tell(const Seat& seat, const net::ServerMessage& message) const {
  if (!seat.bot) _surroundings.connections.Send(seat.userId, message);
}

void Match::TellAll(const net::ServerMessage& message) const {
  for (const Seat& seat : _duel.seats) Tell(seat, message);
  _audience.Tell(message);
}

void Match::TellOthers(const Seat& seat, const net::ServerMessage& message) const {
  for (const Seat& other : _duel.seats)
    if (&other != &seat) Tell(other, message);
}

void Match::TellPlan(const Seat& seat) const {
  net::ServerMessage message{.type = "opponentActionCount"};
  message.actionCount = core::ActionValidator::CountActiveChampions(seat.plan.Actions);
  TellOthers(seat, message);
  _audience.ShowPlan(seat);
}

}  // namespace server
