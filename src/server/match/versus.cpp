/*
 * Runs a tower defence match from turn to turn. Begin shows the boards and waits for the intro,
 * StartClock opens a turn, and Resolve plays it and waits for the playback, after which StartClock
 * comes again. In between players change their plans, which pass through Accept, and confirm them
 * with GetReady; once those who are there are ready, the turn is played early. SeeOff pays and
 * removes who is out, and ends the match when just bots are left.
 */
#include "server/match/versus.h"

#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/match/match_messages.h"
#include "server/match/planning.h"

namespace server {
namespace {

using core::ActionResponse;

// On his own board every player goes by this name, so plans carry it in place of the user's id.
constexpr const char* owner = "player1";

bool IsSend(const core::GameAction& action) { return action.Type == core::ActionType::SendEnemy; }

core::MultiboardGameState LineUp(const std::vector<Seat>& seats) {
  const content::TDVersusSO& authored = content::Get().versus;
  content::TDMultiplayerConfig config = content::ConfigOf(authored);
  config.PlayerCount = static_cast<int>(seats.size());
  for (const Seat& seat : seats) {
    config.PlayerIds.push_back(seat.userId);
    config.Names.push_back(seat.look.username);
    config.RidozIds.push_back(seat.look.ridozId);
    config.BoatIds.push_back(seat.look.boatId);
  }
  // Holds references to locals, so it is good just until LineUp returns. The search is used
  // without a test: playerId has to be one of the seats' ids.
  config.CreatePlayerTeam = [&](base::Name playerId) {
    const Look& look = std::ranges::find(seats, playerId.String(), &Seat::userId)->look;
    return content::CreateTDTeam(playerId, authored.playerPawns, content::Get().pawns, look.kingSkinId);
  };
  return content::BuildVersus(config, authored.mapData);
}

}  // namespace

// The state is built from the seats and the id from the state, so the class has to declare them in
// this order.
Versus::Versus(std::vector<Seat> seats, const Terms& terms, const Surroundings& surroundings)
    : _surroundings(surroundings),
      _seats(std::move(seats)),
      _state(LineUp(_seats)),
      _id(_state.GameId.String()),
      _turns(content::Get().versus.mapData, base::Random(terms.seed)) {
  // Negative seconds mean no limit too.
  _state.NoTurnLimit = terms.turnSeconds < 1;
  if (!_state.NoTurnLimit) _state.TurnDurationSeconds = terms.turnSeconds;
  for (Seat& seat : _seats) seat.plan = {owner, {}};
}

// The pointer refers into _seats, from which SeeOff erases, so it must not be kept past a call
// that can play a turn or end the match.
Seat* Versus::SeatOf(const UserId& userId) {
  auto found = std::ranges::find(_seats, userId, &Seat::userId);
  return found == _seats.end() ? nullptr : &*found;
}

bool Versus::IsIn(const Seat& seat) const { return !_state.GetPlayerState(seat.userId)->IsEliminated; }

// --- from turn to turn ------------------------------------------------------------------------------

// Clients don't say when their intro is over.
void Versus::Begin() {
  for (const Seat& seat : _seats) {
    _surroundings.connections.SendLateOnes(seat.userId);
    TellBoards(seat);
  }
  // The intro uses the timer of playbacks, so until it ends Resume and Watched treat it as one.
  _playback = _surroundings.clock.In(_surroundings.waits.versusIntro, [this] { StartClock(); });
}

void Versus::TellBoards(const Seat& seat) const {
  // A copy, so that the deadline of the running turn stays.
  core::MultiboardGameState state = _state;
  state.TurnDeadlineUtc = 0;  // clients hear of it when the clock starts
  Tell(seat, net::TDMultiGameStart{.gameId = _id,
                                   .state = BoardOf(seat),
                                   .playerIds = PlayerIdsOf(_seats),
                                   .playerStats = StatsOf(_seats),
                                   .multiboardState = std::move(state)});
}

// Whoever still has his plan says it again. Who doesn't, as after a new start, is still held to what he has confirmed.
void Versus::Resume(Seat& seat) {
  seat.giveUp.Stop();
  // The client's next change starts from an empty plan, see PlanKnownTo. A confirmed plan stays in
  // the seat meanwhile and is played if no change comes.
  seat.isPlanForgotten = true;
  if (!seat.isReady) seat.plan.Actions.clear();
  TellBoards(seat);
  // During a playback nothing is said of the timer, as StartClock will tell every seat.
  if (!_playback) Tell(seat, net::TimerStarted{Timer()});
}

void Versus::Watched(Seat& seat, int turn) {
  if (turn != _state.TurnNumber) return;
  if (!_playback) return Tell(seat, net::TimerStarted{Timer()});
  seat.hasWatched = true;
  // The first to finish starts a second wait for the others. The clock starts when either wait
  // runs out, or earlier if those who are there have watched.
  if (!_othersPlayback)
    _othersPlayback = _surroundings.clock.In(_surroundings.waits.playbackAfterFirst, [this] { StartClock(); });
  GoOnWhenAllHave();
}

// Nobody waits long for who is away; but while everybody is, the turn does.
bool Versus::HaveAll(bool Seat::*done) const {
  // Somebody who has lost his connection still counts as there while his giveUp timer runs.
  auto isThere = [this](const Seat& seat) {
    return !seat.bot && (seat.giveUp || _surroundings.connections.IsOnline(seat.userId));
  };
  // Without the first test, nobody being there would count as everybody being done. With one
  // player done, one planning and one long gone, the answer is no until the second is done too.
  return std::ranges::any_of(_seats, isThere) &&
         std::ranges::all_of(_seats, [&](const Seat& seat) { return seat.*done || !isThere(seat); });
}

void Versus::GoOnWhenAllHave() {
  // Doesn't ask for the playback: if all are ready while it still runs, the next turn is played at
  // once.
  if (HaveAll(&Seat::isReady)) Resolve();
  else if (_playback && HaveAll(&Seat::hasWatched)) StartClock();
}

void Versus::Lost(Seat& seat) {
  // Asks again when the time is up, as the others may have been waiting just for him. The callback
  // doesn't hold the seat, which may be erased by then.
  seat.giveUp = _surroundings.clock.In(_surroundings.waits.versusAbsence, [this] { GoOnWhenAllHave(); });
}

void Versus::StartClock() {
  // Either timer or the last watcher can lead here, so both are stopped, or the one left over
  // would start the clock a second time.
  _playback.Stop();
  _othersPlayback.Stop();
  if (!_state.NoTurnLimit) {
    // Widened before the multiplication, which could overflow an int. A turn of 30 seconds gives
    // 30000.
    std::int64_t length = std::int64_t{_state.TurnDurationSeconds} * 1000;
    _state.TurnDeadlineUtc = _surroundings.clock.Now() + length;
    // The turn is played later than the deadline that players are told, so that plans sent at the
    // last moment still count. If latePlans were 500, a turn of 30 seconds would be played after
    // 30500.
    _turnEnd = _surroundings.clock.In(length + _surroundings.waits.latePlans, [this] { Resolve(); });
  }
  for (const Seat& seat : _seats) Tell(seat, net::TimerStarted{Timer()});
}

void Versus::Resolve() {
  // If all were ready early, this timer still runs and would cut the next turn short.
  _turnEnd.Stop();
  _othersPlayback.Stop();
  _state.TurnDeadlineUtc = 0;
  core::PlansByPlayer plans;
  for (Seat& seat : _seats) {
    // Whether a plan was confirmed isn't asked: what a player has planned when the time is up gets
    // played.
    plans[seat.userId] = seat.bot ? _turns.PlanOfComputer(_state, seat.userId) : seat.plan;
    seat.plan.Actions.clear();
    seat.isReady = seat.hasWatched = seat.isPlanForgotten = false;
  }
  core::MultiboardTurnResult result = _turns.Resolve(_state, plans);
  net::TDMultiTurnResult message{.multiboardState = result.NewState, .globalEvents = result.GlobalEvents};
  if (result.WinnerId) message.winnerId = result.WinnerId->String();
  for (const Seat& seat : _seats) {
    // _state is replaced after this loop, so the filter still gets the board from before the turn.
    message.boardResult = result.BoardResults[seat.userId].FilterForPlayer(owner, &BoardOf(seat));
    Tell(seat, message);
  }
  _state = *result.NewState;
  // Set before SeeOff, which stops it again if the match is over.
  _playback = _surroundings.clock.In(_surroundings.waits.playbackAtMost, [this] { StartClock(); });
  SeeOff();
}

// Who is out hears of the end at once: later he may be in another match. Bots don't play on alone.
void Versus::SeeOff(const UserId& forfeiterId) {
  bool isFinished = _state.Phase == core::GamePhase::Finished;
  auto leaves = [&](const Seat& seat) { return isFinished || !IsIn(seat); };
  // Without a winner so far, winnerId is empty, so who leaves early is paid as a loser. A draw
  // needs a finished match that nobody has won.
  net::GameEnd message{
      {_state.WinnerId.value_or(base::Name()).String(), net::UnlessEmpty(forfeiterId), isFinished && !_state.WinnerId}};
  for (const Seat& seat : _seats) {
    if (seat.bot || !leaves(seat)) continue;
    Tell(seat, message);
    _surroundings.reward(seat.userId, _state.TurnNumber,
                         message.isDraw                    ? 0.5
                         : message.winnerId == seat.userId ? 1
                                                           : 0);
  }
  // Comes after the loop, which still needs the seats. References to seats that callers hold may
  // be stale from here on.
  std::erase_if(_seats, leaves);
  if (std::ranges::any_of(_seats, [](const Seat& seat) { return !seat.bot; })) return;
  _seats.clear();
  for (Clock::Timer* timer : {&_playback, &_othersPlayback, &_turnEnd}) timer->Stop();
  _surroundings.ended(_id);
}

// --- what players do --------------------------------------------------------------------------------

ActionResponse Versus::Plan(Seat& seat, const core::GameAction& action, int turn) {
  if (turn != _state.TurnNumber) return RefuseLate();
  // Worked on as a copy: the seat's plan changes in Accept, once the rules and the purse both
  // allow it.
  core::PlayerActions plan = PlanKnownTo(seat);
  ActionResponse response = AddToPlan(BoardOf(seat), plan, action);
  return response.Success ? Accept(seat, std::move(plan)) : response;
}

ActionResponse Versus::CancelPlan(Seat& seat, base::Name pawnId) {
  core::PlayerActions plan = seat.plan;
  ActionResponse response = DropFromPlan(BoardOf(seat), plan, pawnId);
  return response.Success ? Accept(seat, std::move(plan)) : response;
}

ActionResponse Versus::CancelSend(Seat& seat, base::Name enemyId) {
  core::PlayerActions plan = seat.plan;
  // Searches from the back, so that of several sends of the same enemy the latest is dropped.
  auto last = std::find_if(plan.Actions.rbegin(), plan.Actions.rend(), [enemyId](const core::GameAction& action) {
    return IsSend(action) && action.SpellId == enemyId;
  });
  if (last == plan.Actions.rend()) return RefuseImpossible();
  // The base of a reverse iterator lies one past its element, hence the step: for an action at
  // index 2, last.base() is at 3 and std::next(last).base() at 2.
  plan.Actions.erase(std::next(last).base());
  return Accept(seat, std::move(plan));
}

// A client that came back without its plan would otherwise add to actions that it doesn't show.
core::PlayerActions Versus::PlanKnownTo(const Seat& seat) {
  return seat.isPlanForgotten ? core::PlayerActions{owner, {}} : seat.plan;
}

// Clients take their "ready" back with each change, and say nothing of it.
ActionResponse Versus::Accept(Seat& seat, core::PlayerActions plan) {
  // The whole plan is checked and not just the change, since sends and energy are limited per
  // turn. On a refusal the seat stays as it was, "ready" included.
  ActionResponse response = CheckPurse(seat, plan.Actions);
  if (!response.Success) return response;
  seat.plan = std::move(plan);
  seat.isPlanForgotten = false;
  seat.isReady = false;
  return response;
}

ActionResponse Versus::CheckPurse(const Seat& seat, const core::Plan& plan) const {
  // Enemies that the catalogue lacks are refused before the cost is computed with it.
  const auto& catalogue = _state.EnemyCatalog;
  for (const core::GameAction& action : plan)
    if (IsSend(action) &&
        std::ranges::find(catalogue, action.SpellId, &core::TDSendableEnemy::EnemyId) == catalogue.end())
      return RefuseImpossible();
  if (std::ranges::count_if(plan, IsSend) > _state.MaxSendsPerTurn())
    return ActionResponse::Fail(core::reasons::NoMoreSends);
  const core::GameState& board = BoardOf(seat);
  int cost = core::ActionValidator::ComputeReservedEnergy(board, plan, catalogue);
  // A plan may use up the energy: with 10 left, a cost of 10 passes and 11 doesn't.
  return cost > board.GetPlayer(owner)->Energy ? ActionResponse::Fail(core::reasons::NoEnergy) : ActionResponse::Ok();
}

void Versus::Submit(Seat& seat, core::PlayerActions plan) {
  // Replaces whatever name the client sent, as the plan is for the seat's own board.
  plan.PlayerId = owner;
  if (IsValid(BoardOf(seat), plan)) Accept(seat, std::move(plan));
  // Counts the plan that now holds, which is the former one if the new one was refused.
  Tell(seat, net::ActionsReceived{static_cast<int>(seat.plan.Actions.size())});
}

void Versus::GetReady(Seat& seat, int turn) {
  // A plan that came too late for its turn is none for the next one.
  if (turn == _state.TurnNumber - 1 && !seat.isReady) seat.plan.Actions.clear();
  if (turn != _state.TurnNumber) return;
  // Whoever came back and confirms without a change confirms an empty plan, not the one he had
  // before.
  seat.plan = PlanKnownTo(seat);
  seat.isPlanForgotten = false;
  seat.isReady = true;
  // Comes last, since it may play the turn and erase the seat.
  GoOnWhenAllHave();
}

void Versus::TellTimer(const Seat& seat) const { Tell(seat, net::TimerSync{Timer()}); }

void Versus::ShowBoard(const Seat& seat, base::Name playerId) const {
  const core::GameState* board = _state.Boards.Find(playerId);
  if (!board) return;
  Tell(seat, net::BoardViewResult{playerId.String(), *board});
}

void Versus::Forfeit(const Seat& seat) {
  core::TDPlayerState& player = *_state.GetPlayerState(seat.userId);
  // Counted before he is marked as out, so he is among them: the first to go of three gets 3, the
  // next 2.
  player.EliminationOrder = _state.ActivePlayerCount();
  player.IsEliminated = true;
  if (_state.ActivePlayerCount() == 1) {
    _state.Phase = core::GamePhase::Finished;
    _state.WinnerId = _state.ActivePlayers()[0].PlayerId;
  }
  // Erases the seat, which must not be used after this.
  SeeOff(player.PlayerId.String());
  // The others may have been waiting just for him. If the match is over, no seats are left, so
  // HaveAll says no and nothing is played.
  GoOnWhenAllHave();
}

// --- telling ----------------------------------------------------------------------------------------

net::OfTimer Versus::Timer() const {
  const Clock& clock = _surroundings.clock;
  return {clock.Told(_state.TurnDeadlineUtc), clock.Told(clock.Now()), _state.TurnNumber};
}

// Bots are left out here, so callers can go through the seats without asking.
void Versus::Tell(const Seat& seat, const net::Letter& letter) const {
  if (!seat.bot) _surroundings.connections.Send(seat.userId, letter);
}

// With an empty only, everybody but seat is told. That one is known by its address, so it has to
// be a reference into _seats.
void Versus::TellOthers(const Seat& seat, const net::Letter& letter, const UserId& only) const {
  for (const Seat& other : _seats)
    if (&other != &seat && (only.empty() || other.userId == only)) Tell(other, letter);
}

}  // namespace server
