/*
 * Carries a duel from its start to its outcome in rounds of watching, planning and resolving.
 * OpenTurn lets bots think while players watch the last turn, StartClock sets the deadline once
 * they have watched or waited long enough, and Resolve turns the plans into a new state, then
 * opens the next turn or ends the duel. Resolve comes early when each seat is ready, otherwise by
 * timer. All of it works on _duel; timers hold references to its seats, so that list must not grow
 * or move.
 */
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
bool IsOfDuels(const core::GameAction& action) { return action.Type != core::ActionType::SendEnemy; }

bool IsAccepted(const core::GameState& state, core::PlayerActions& plan) {
  return std::ranges::all_of(plan.Actions, IsOfDuels) && IsValid(state, plan);
}

core::ActionResponse RefuseReady() { return core::ActionResponse::Fail(core::reasons::TurnConfirmed); }

}  // namespace

// Members are built in the order of the header, so _duel is filled before the course replays its
// turns and the draft gets hold of it. The draft's callbacks keep this, so a match must stay at
// its address.
Match::Match(Duel duel, const Surroundings& surroundings)
    : _surroundings(surroundings),
      _duel(std::move(duel)),
      _course(DuelCourse::Of(_duel)),
      _draft(_duel, {.clock = surroundings.clock,
                     .users = surroundings.users,
                     .data = surroundings.data,
                     .tellAll = [this](const net::Letter& letter) { TellAll(letter); },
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

// A clock that ran before the restart has lost its timer, so its deadline is dropped and the turn
// opens afresh. Lost then gives each player the usual time to come back.
void Match::GoOn() {
  if (std::exchange(_duel.isClockRunning, false)) _duel.state.TurnDeadlineUtc = 0;
  Open();
  for (Seat& seat : _duel.seats)
    if (!seat.bot) Lost(seat);
}

void Match::Open() { _draft.IsRunning() ? _draft.Begin() : OpenTurn(); }

void Match::LeaveDraft() {
  _duel.startedAt = _surroundings.clock.Now();  // players are told how long they fought
  for (const Seat& seat : _duel.seats)
    Tell(seat, net::DraftComplete{_duel.id, ViewOf(_duel, seat, _surroundings.clock), PlayerIdsOf(_duel.seats),
                                  _duel.vsBotOnDemand, StatsOf(_duel.seats)});
  _audience.ShowLineUp();
  OpenTurn();
}

void Match::OpenTurn() {
  const Waits& waits = _surroundings.waits;
  _playback = _surroundings.clock.In(waits.playbackAtMost, [this] { StartClock(); });
  for (Seat& seat : _duel.seats) {
    if (!seat.bot) continue;
    // A bot has to think anew each turn, but never holds up the playback. Its seed follows from
    // duel and turn: seed 100 in turn 3 gives 103.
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

// In turn 0 this only counts as having watched. In turn 4, say, the player first gets GameReady
// and is then taken to have watched what led to turn 4.
void Match::WatchedIntro(Seat& seat) {
  if (_duel.state.TurnNumber) Tell(seat, net::GameReady{});  // who heard late of the match comes in the middle
  Watched(seat, _duel.state.TurnNumber);
}

void Match::Watched(Seat& seat, int turn) {
  if (turn != _duel.state.TurnNumber || _draft.IsRunning()) return;
  if (_duel.isClockRunning) return Tell(seat, RunningClock());
  seat.hasWatched = true;
  const Waits& waits = _surroundings.waits;
  // Only the first report sets this timer; later ones leave it running, so a slow opponent is
  // waited for no longer than that. Turn 0 has a wait of its own, for the intro.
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

// Reached by either playback timer or by the last player's report, so both timers are stopped
// first; one left running would start the clock a second time.
void Match::StartClock() {
  Clock& clock = _surroundings.clock;
  const Waits& waits = _surroundings.waits;
  _playback.Stop();
  _othersPlayback.Stop();
  _duel.isClockRunning = true;
  core::GameState& state = _duel.state;
  // Without a turn limit there is no deadline, and the turn waits until each seat is ready.
  // Otherwise 60 seconds become 60000 milliseconds: players are told that deadline, but Resolve
  // comes latePlans after it, so a plan sent at the last moment still counts.
  if (!state.NoTurnLimit) {
    std::int64_t length = std::int64_t{state.TurnDurationSeconds} * 1000;
    state.TurnDeadlineUtc = clock.Now() + length;
    _turnEnd = clock.In(length + waits.latePlans, [this] { Resolve(); });
  }
  base::Random random(static_cast<std::uint64_t>(_duel.seed - state.TurnNumber));
  net::Letter timer = RunningClock();
  _audience.Tell(timer);
  for (Seat& seat : _duel.seats) {
    Tell(seat, timer);
    if (seat.bot)
      seat.show = clock.In(waits.botShowsFrom + random.Below(waits.botShowsUntil - waits.botShowsFrom),
                           [this, &seat] { ShowBot(seat); });
  }
}

// Called when the show timer runs out and when a thought arrives after that, so the later of the
// two shows the plan. The thought moves into the plan and is then treated like a player's.
void Match::ShowBot(Seat& seat) {
  if (!seat.thought || seat.isReady) return;  // it shows as soon as it knows
  seat.plan = *std::exchange(seat.thought, {});
  seat.isReady = true;
  TellPlan(seat);
  TellOthers(seat, net::OpponentReady{});
  _audience.ShowReady(seat);
  ResolveWhenReady();
}

void Match::TakeThought(int turn, const core::PlayerActions& plan) {
  Seat* seat = SeatOf(plan.PlayerId.String());
  // Bots answer in their own time: a thought about turn 3 that comes in turn 4, or after the end,
  // is dropped.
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
    // A bot cut off by the timer still plays a thought it has not shown. A plan that is not
    // accepted is emptied rather than left out, so there is one plan for each seat, in seat order.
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
  // Kept because the views and the audience need the old state after _duel.state has moved on.
  core::GameState before = _duel.state;
  std::vector<core::PlayerActions> plans = FinalPlans();
  core::TurnResult result;
  try {
    result = _resolver.Resolve(before, plans);
  } catch (const std::exception& error) {
    base::LogError("[" + _duel.id + "] the turn cannot be resolved, so nobody wins: " + error.what());
    // An empty outcome has no winner, so the duel closes as a draw, and the failed turn is not
    // recorded.
    return End({});
  }
  _duel.turns.push_back(std::move(plans));
  _course.Add(before, result);
  // Outside tournaments the favoured seat is drawn by duel seed and turn: seed 12 in turn 5 gives
  // 12 ^ 5 = 9. The same turn of the same duel thus draws the same seat again.
  base::Random random(static_cast<std::uint64_t>(_duel.seed ^ before.TurnNumber));
  _duel.tiebreak = core::DrawTiebreak::Apply(
      result, _duel.tournament ? _duel.tournament->betterSeeded : random.Pick(_duel.seats).userId);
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
    Tell(seat, net::TurnPlayed{std::move(view), PlaybackSpeed()});
  }
  _audience.ShowTurn(before, result);
  if (_duel.state.Phase == core::GamePhase::Finished)
    End({.winnerId = result.WinnerId.value_or(base::Name()).String()});
  else OpenTurn();
}

// The slowest choice wins: 3 and 5 give 3. A seat that has chosen nothing is passed over, so 0 and
// 5 give 5.
int Match::PlaybackSpeed() const {
  int speed = 0;  // everybody's own
  for (const Seat& seat : _duel.seats)
    if (seat.speed && (!speed || seat.speed < speed)) speed = seat.speed;
  return speed;
}

// The timers of match and seats are stopped before anything is told, so none can resolve a
// finished duel. The ended callback comes last, when everybody has his message.
void Match::End(const Outcome& outcome) {
  _isOver = true;
  _draft.Stop();
  for (Clock::Timer* timer : {&_playback, &_othersPlayback, &_turnEnd}) timer->Stop();
  for (Seat& seat : _duel.seats)
    for (Clock::Timer* timer : {&seat.giveUp, &seat.silence, &seat.show}) timer->Stop();
  net::OfEnd end{outcome.winnerId, net::UnlessEmpty(outcome.forfeiterId), outcome.winnerId.empty()};
  net::Letter letter = _draft.IsRunning() ? net::Letter(net::DraftForfeit{end}) : net::GameEnd{end};
  for (const Seat& seat : _duel.seats) Tell(seat, letter);
  if (end.forfeitPlayerId) _audience.Tell(letter);  // no turn shows it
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

// Replaces the whole plan, where Plan adds a single action. If the new one is refused, the old one
// stays and the answer gives its size: 3 actions kept are reported as 3.
void Match::Submit(Seat& seat, core::PlayerActions plan) {
  plan.PlayerId = seat.userId;
  if (!seat.isReady && !_draft.IsRunning() && IsAccepted(_duel.state, plan)) {
    seat.plan = std::move(plan);
    _surroundings.save(_duel);
  }
  Tell(seat, net::ActionsReceived{static_cast<int>(seat.plan.Actions.size())});
  TellOthers(seat, net::OpponentSubmitted{});
  _audience.ShowPlan(seat);
}

void Match::GetReady(Seat& seat, int turn) {
  if (_draft.IsRunning()) return;
  // A plan that came too late for its turn is none for the next one.
  if (turn == _duel.state.TurnNumber - 1 && !seat.isReady) seat.plan.Actions.clear();
  // The turn is compared first, so a message for another turn cannot set the flag; a repeated one
  // finds it set and stops here.
  if (turn != _duel.state.TurnNumber || std::exchange(seat.isReady, true)) return;
  _surroundings.save(_duel);
  TellOthers(seat, net::OpponentReady{});
  _audience.ShowPlan(seat);
  _audience.ShowReady(seat);
  ResolveWhenReady();
}

void Match::TakeReadyBack(Seat& seat) {
  if (!std::exchange(seat.isReady, false)) return;
  _surroundings.save(_duel);
  TellOthers(seat, net::OpponentUnready{});
  _audience.ShowPlan(seat);
  _audience.ShowReady(seat);
}

void Match::TellTimer(const Seat& seat) { Tell(seat, net::TimerSync{TimerOf(_duel, _surroundings.clock)}); }

void Match::ChooseSpeed(Seat& seat, int speed) {
  if (speed != 1 && speed != 3 && speed != 5) return;
  seat.speed = speed;
  TellOthers(seat, net::OpponentSpeed{speed});
  // A bot left at 1 would hold PlaybackSpeed at 1 after its opponent had gone up to 5.
  for (Seat& other : _duel.seats)
    if (other.bot) Tell(seat, net::OpponentSpeed{other.speed = speed});  // bots watch at their opponent's
}

void Match::Resume(const Seat& seat) {
  _surroundings.connections.Send(seat.userId, Resumption(_duel, seat, _surroundings.clock));
}

void Match::TellBeginning(const Seat& seat) {
  _surroundings.connections.Send(seat.userId, Beginning(_duel, seat, _surroundings.clock));
}

void Match::Forfeit(const Seat& seat) { End({.winnerId = OpponentOf(seat).userId, .forfeiterId = seat.userId}); }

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
  // Set before StartClockWhenWatched, which then no longer waits for this seat.
  seat.awayUntil = clock.Now() + comeBack;
  seat.giveUp = clock.In(comeBack, [this, &seat] { Forfeit(seat); });
  net::Letter loss = AwayMessage(_duel, seat, clock);
  TellOthers(seat, loss);
  _audience.Tell(loss);
  StartClockWhenWatched();
}

void Match::CameBack(Seat& seat) {
  // Cleared before Heard, which does nothing for a seat that is away. For a player who never left,
  // the function ends here, so it may be called at each request.
  if (!std::exchange(seat.awayUntil, 0)) return;
  Heard(seat);
  seat.giveUp.Stop();
  net::Letter back = net::OpponentReconnected{_duel.id, seat.userId};
  TellOthers(seat, back);
  _audience.Tell(back);
}

// --- telling ----------------------------------------------------------------------------------------

net::Letter Match::RunningClock() const {
  net::OfTimer timer = TimerOf(_duel, _surroundings.clock);
  return timer.turnNumber ? net::Letter(net::TimerStarted{timer}) : net::GameReady{timer};
}

void Match::Tell(const Seat& seat, const net::Letter& letter) const {
  if (!seat.bot) _surroundings.connections.Send(seat.userId, letter);
}

void Match::TellAll(const net::Letter& letter) const {
  for (const Seat& seat : _duel.seats) Tell(seat, letter);
  _audience.Tell(letter);
}

// Seats are compared by address, so the argument has to be the one in _duel.seats; a copy would
// get its own message.
void Match::TellOthers(const Seat& seat, const net::Letter& letter) const {
  for (const Seat& other : _duel.seats)
    if (&other != &seat) Tell(other, letter);
}

void Match::TellPlan(const Seat& seat) const {
  TellOthers(seat, net::OpponentActionCount{core::ActionValidator::CountActiveChampions(seat.plan.Actions)});
  _audience.ShowPlan(seat);
}

}  // namespace server
