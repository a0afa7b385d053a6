/*
 * Starts, finds, stores and ends matches of two kinds. Start builds a Duel, Add wraps it in a
 * Match with callbacks into this class, and Begin sets it going; from then on the Match calls back
 * to be saved and when it ends. Ended clears the store, keeps the replay and pays, and Fade leaves
 * the match findable until a timer removes it. A Versus goes the same way without being stored.
 * After a restart, GoOn takes up the stored duels.
 */
#include "server/match/matches.h"

#include "base/log.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/match/duel_summary.h"
#include "server/match/line_up.h"
#include "server/match/match_messages.h"
#include "server/match/replays.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

// Turns are stored apart from their duel, under a heading of their own for each game, so that Save
// can add the new ones without writing the old ones again.
std::string TurnsOf(const std::string& gameId) { return "turn of " + gameId; }

}  // namespace

// Copies the account as it is now: later changes to the user don't reach the seat.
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

Matches::Matches(Parts parts) : _parts(parts), _rewards({parts.clock, parts.connections, parts.users, parts.data}) {
  // Bots answer by game id and not by pointer, so a plan for a match that is gone by then finds
  // nothing and is dropped.
  _parts.bots.done = [this](const BotTask& task, const core::PlayerActions& plan) {
    if (Match* match = Find(task.gameId)) match->TakeThought(task.view.TurnNumber, plan);
  };
}

int Matches::TurnSecondsOf(const Wish& wish) const { return wish.turnSeconds.value_or(_parts.data.rules.turnSeconds); }

// Both kinds of match seat their human players through here, so that none enters a match while
// still watching another.
Seat Matches::TakeSeat(const User& player) {
  StopWatching(player.id);
  if (onSeated) onSeated(player.id);
  return SeatOf(player);
}

std::string Matches::Start(const std::vector<User>& players, Wish wish) {
  const Rules& rules = _parts.data.rules;
  // With fewer than two players a bot fills the second seat. A tournament game clears the flag
  // further down, when the bot already has its seat.
  Duel duel{.id = base::NewUuid(), .seed = _parts.random.Next(), .vsBotOnDemand = players.size() < 2};
  std::vector<Side> sides;
  std::vector<std::string> champions = wish.draft == DraftKind::None ? rules.starters : std::vector<std::string>();
  for (const User& player : players) {
    duel.seats.push_back(TakeSeat(player));
    sides.push_back({player.id, player, champions});
  }
  if (duel.vsBotOnDemand) {
    Seat& bot = duel.seats.emplace_back(wish.botAs ? SeatOf(*wish.botAs) : SeatOfBot(wish.bot));
    bot.bot = wish.bot;
    sides.push_back({bot.userId, {bot.look}, champions});
  }
  for (Seat& seat : duel.seats) seat.plan.PlayerId = seat.userId;
  duel.state = LineUp(rules, sides);
  duel.state.GameId = duel.id;
  duel.state.MatchType = wish.type;
  // Assigns and then tests: the duel gets a copy of the tournament game, and the block runs if
  // there is one.
  if ((duel.tournament = wish.tournament)) {
    duel.vsBotOnDemand = false;
    duel.state.MapId = rules.arenaMap;
    duel.state.TournamentId = duel.tournament->lobby.tournamentId;
    duel.state.TournamentMatchId = duel.tournament->lobby.match.matchId;
  }
  duel.state.NoTurnLimit = TurnSecondsOf(wish) == 0;
  if (!duel.state.NoTurnLimit) duel.state.TurnDurationSeconds = TurnSecondsOf(wish);
  if (wish.draft != DraftKind::None) {
    duel.state.Phase = core::GamePhase::Draft;
    duel.state.Draft = NewDraft(_parts.data, duel.seats, wish.draft == DraftKind::BansAndPicks);
  }
  // Replays play the turns again from this copy, so it has to come after the changes to the state
  // above.
  duel.start = duel.state;
  // Added before it begins, so that the match can be found and its callbacks work from its first
  // step on.
  Match& match = Add(std::move(duel));
  match.Begin();
  return match.Id();
}

std::string Matches::StartVersus(const std::vector<User>& players, int bots, int turnSeconds) {
  std::vector<Seat> seats;
  for (const User& player : players) seats.push_back(TakeSeat(player));
  while (bots-- > 0) seats.push_back(SeatOfBot(BotLevel::Normal));
  Versus::Surroundings surroundings{
      .clock = _parts.clock,
      .connections = _parts.connections,
      .waits = _parts.data.rules.waits,
      .reward = [this](const UserId& id, int turns, double score) { _rewards.Pay(_parts.users.Get(id), turns, score); },
      .ended = [this](const std::string& gameId) { Fade(gameId, true); },
  };
  Versus::Terms terms{turnSeconds, static_cast<std::uint64_t>(_parts.random.Next())};
  // Has to be read before the seats are moved into the match. The ids of bots are among them.
  std::vector<UserId> all = PlayerIdsOf(seats);
  Versus& versus = _versus.Add(std::make_unique<Versus>(std::move(seats), terms, surroundings), std::move(all));
  std::string id = versus.Id();
  versus.Begin();
  return id;
}

// The bot's user is made up here and not saved. Beyond id and name it has the defaults of a new
// User; seat.bot is what tells it from a player later, as when rewards are paid.
Seat Matches::SeatOfBot(BotLevel level) {
  User bot;
  bot.id = base::NewUuid();
  bot.username = _parts.random.Pick(_parts.data.rules.botNames);
  Seat seat = SeatOf(bot);
  seat.bot = level;
  return seat;
}

void Matches::GoOn() {
  for (Duel& duel : _parts.store.LoadAll<Duel>("duel")) {
    duel.turns = _parts.store.LoadAll<Plans>(TurnsOf(duel.id));
    // Copied because the duel is moved away before the log may need its id.
    std::string id = duel.id;
    try {
      Add(std::move(duel)).GoOn();
    } catch (const std::exception& error) {  // its turns are played again, by rules that may have changed since
      base::LogError("left out: stored duel \"" + id + "\": " + error.what());
    }
  }
}

void Matches::Save(const Duel& duel) {
  Store& store = _parts.store;
  std::string turns = TurnsOf(duel.id);
  // Goes back from the newest turn to the last one that the store has, then writes those after it.
  // With 5 turns of which 0 to 2 are stored, kept falls from 5 to 3, and turns 3 and 4 are saved.
  std::size_t kept = duel.turns.size();
  while (kept > 0 && !store.Has(turns, std::to_string(kept - 1))) --kept;
  for (; kept < duel.turns.size(); ++kept) store.Save(turns, std::to_string(kept), duel.turns[kept]);
  store.Save("duel", duel.id, duel);
}

Match& Matches::Add(Duel duel) {
  // Read before the duel is moved into the match.
  std::vector<UserId> players = PlayerIdsOf(duel.seats);
  Match::Surroundings surroundings{
      .clock = _parts.clock,
      .connections = _parts.connections,
      .bots = _parts.bots,
      .users = _parts.users,
      .data = _parts.data,
      .waits = _parts.data.rules.waits,
      .save = [this](const Duel& running) { Save(running); },
      .ended =
          [this](Match& match, const Outcome& outcome) {
            // Comes first, so that listeners of decided find a played duel paid. The match itself
            // is still there, as its removal waits for a timer.
            Ended(match, outcome);
            decided.Raise(match.State(), outcome);
          },
  };
  return _matches.Add(std::make_unique<Match>(std::move(duel), surroundings), std::move(players));
}

void Matches::Ended(Match& match, const Outcome& outcome) {
  // Refers into the match, which outlasts this method because Fade leaves the removal to a timer.
  const std::string& id = match.State().id;
  _parts.store.Remove("duel", id);
  // Keeping the newest 0 removes the duel's stored turns altogether.
  _parts.store.KeepNewest(TurnsOf(id), 0);
  // A match that ends in its draft leaves no replay and pays nothing.
  if (match.draft().IsRunning()) return Fade(id, false);
  KeepReplay(_parts.store, match.State());
  DuelSummary summary(match.State(), match.Course(), outcome, _parts.clock.Now());
  _rewards.Pay(summary);
  duelPaid.Raise(summary);
  Fade(id, true);
}

// Listeners hear of the end at once, while the match can still be found for emotes until the timer
// runs out. The id doesn't tell which kind of match it is, so it is removed from both; the one
// that lacks it does nothing.
void Matches::Fade(const std::string& id, bool wasPlayed) {
  ended.Raise(id, wasPlayed);
  _fading[id] = _parts.clock.In(_parts.data.rules.waits.emotesAfterEnd, [this, id] {
    _matches.Remove(id);
    _versus.Remove(id);
    _fading.erase(id);
  });
}

// The player's list also holds matches that are over and still fading, so these are passed over.
Matches::Place Matches::FindRunning(const UserId& userId) {
  for (Match* match : _matches.Of(userId))
    if (!match->IsOver()) return {match, match->SeatOf(userId)};
  return {};
}

// A Versus drops the seat of a player who is out, though _versus lists him until the match is
// removed. Asking for the seat leaves such matches out.
Matches::PlaceIn<Versus> Matches::FindVersus(const UserId& userId) {
  for (Versus* match : _versus.Of(userId))
    if (Seat* seat = match->SeatOf(userId)) return {match, seat};
  return {};
}

// Duels count here until they have faded, a Versus just while the player still has his seat in it.
bool Matches::HasSeat(const UserId& userId) { return FindVersus(userId) || !_matches.Of(userId).empty(); }

Matches::Place Matches::FindForEmotes(const UserId& userId, const std::string& gameId) {
  Match* match = Find(gameId);
  Seat* seat = match ? match->SeatOf(userId) : nullptr;
  return seat ? Place{match, seat} : Place{};
}

void Matches::Watch(const UserId& userId, Match& match, Audience::Role role) {
  StopWatching(userId);
  match.audience().Admit(userId, role);
  _watched[userId] = match.Id();
}

void Matches::StopWatching(const UserId& userId) {
  // Takes the entry out even if its match is gone: removing a match doesn't touch _watched, so an
  // entry can outlast it. For a user who watches nothing, this does nothing.
  auto watched = _watched.extract(userId);
  if (Match* match = watched ? Find(watched.mapped()) : nullptr) match->audience().Leave(userId);
}

}  // namespace server
