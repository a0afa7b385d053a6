#include "server/match/matches.h"

#include "server/connections/connections.h"
#include "server/data.h"
#include "server/match/line_up.h"
#include "server/match/replays.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

Seat SeatOf(const User& user) {
  Seat seat{.userId = user.id, .look = user};
  seat.stats = {.userId = user.id,
                .username = user.username,
                .eloRating = user.eloRating,
                .rankedWins = user.rankedWins,
                .rankedLosses = user.rankedLosses,
                .rankedDraws = user.rankedDraws};
  return seat;
}

}  // namespace

Matches::Matches(Parts parts) : _parts(parts), _rewards({parts.clock, parts.connections, parts.users, parts.data}) {
  _parts.bots.done = [this](const BotTask& task, const core::PlayerActions& plan) {
    if (auto found = _matches.find(task.gameId); found != _matches.end())
      found->second->TakeThought(task.view.TurnNumber, plan);
  };
}

void Matches::Start(const std::vector<User>& players, Wish wish) {
  const Rules& rules = _parts.data.rules;
  Duel duel{.id = base::NewUuid(), .seed = _parts.random.Next(), .vsBotOnDemand = players.size() < 2};
  std::vector<Side> sides;
  for (const User& player : players) {
    duel.seats.push_back(SeatOf(player));
    sides.push_back({player.id, player, rules.starters});
  }
  if (duel.vsBotOnDemand) {
    User bot;
    bot.id = base::NewUuid();
    bot.username = _parts.random.Pick(rules.botNames);
    duel.seats.push_back(SeatOf(bot));
    duel.seats.back().bot = wish.bot;
    sides.push_back({bot.id, bot, rules.starters});
  }
  for (Seat& seat : duel.seats) seat.plan.PlayerId = seat.userId;
  duel.state = LineUp(rules, sides);
  duel.state.GameId = duel.id;
  duel.state.MatchType = wish.type;
  duel.start = duel.state;
  Add(std::move(duel)).Begin();
}

void Matches::GoOn() {
  for (const std::string& id : _parts.store.Ids("duel")) Add(std::move(*_parts.store.Load<Duel>("duel", id))).GoOn();
}

Match& Matches::Add(Duel duel) {
  std::string id = duel.id;
  Match::Surroundings surroundings{
      .clock = _parts.clock,
      .connections = _parts.connections,
      .bots = _parts.bots,
      .waits = _parts.data.rules.waits,
      .save = [this](const Duel& running) { _parts.store.Save("duel", running.id, running); },
      .ended = [this](Match& match, const Outcome& outcome) { Ended(match, outcome); },
  };
  return *(_matches[id] = std::make_unique<Match>(std::move(duel), surroundings));
}

void Matches::Ended(Match& match, const Outcome& outcome) {
  const std::string& id = match.State().id;
  _parts.store.Remove("duel", id);
  KeepReplay(_parts.store, match.State());
  _rewards.Pay(match.State(), outcome);
  _fading[id] = _parts.clock.In(_parts.data.rules.waits.emotesAfterEnd, [this, id] {
    _matches.erase(id);
    _fading.erase(id);
  });
}

Matches::Place Matches::FindRunning(const UserId& userId) {
  for (auto& [id, match] : _matches)
    if (Seat* seat = match->IsOver() ? nullptr : match->SeatOf(userId)) return {match.get(), seat};
  return {};
}

Matches::Place Matches::FindForEmotes(const UserId& userId, const std::string& gameId) {
  auto found = _matches.find(gameId);
  Seat* seat = found == _matches.end() ? nullptr : found->second->SeatOf(userId);
  return seat ? Place{found->second.get(), seat} : Place{};
}

}  // namespace server
