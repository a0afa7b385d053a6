/*
 * Plays a numbered series of duels on several threads, then prints what they tell of the two
 * players and the champions. Each duel draws its line-ups and seeds from its own number, is
 * watched turn by turn, and leaves its result in its own slot. Printing starts once all workers
 * have ended. Seats and players are different things here: the players swap seats from duel to
 * duel, and results are kept by player, so every seat number must be turned into a player's with
 * an exclusive or.
 */
#include "duels.h"

#include <atomic>
#include <iostream>
#include <numeric>
#include <thread>

#include "base/text.h"
#include "core/achievements/achievement_catalog.h"
#include "core/ai/king_safety.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "duel_player.h"
#include "match_record.h"

namespace arena {
namespace {

using content::LineUp;
using core::GameState, core::Pawn, core::SpellCastEvent;

constexpr int threads = 3;  // others want to work, too

// So many hits out of so many chances. Shares are summed as counts and turned into per cent only
// at the end.
struct Share {
  int count = 0, of = 0;
  void Add(bool isOne) { count += isOne, ++of; }
  void Add(const Share& more) { count += more.count, of += more.of; }
  // Without any chances the text is 0 %, as if every one had been missed.
  std::string Text() const { return base::FormatNumber(of ? 100.0 * count / of : 0, "0") + " %"; }
};

// What a player of the series did in a duel.
struct Conduct {
  std::map<std::string, Share> activity;  // champions acted, in turns in which they could be useful
  Share wastedStrikes;                    // at tiles where no enemy stood before or after the turn
  Share flights;       // his king moved, in turns in which it could and was in reach of a strike
  Share fellStanding;  // of his fallen kings, those that could have moved
};

struct Duel {
  content::LineUps lineUps;  // of the series' players, as all that follows
  std::array<Conduct, 2> conduct;
  // The index of a player, not of a seat; -1 when the duel had no end.
  int winner = -1, turns = 0;
  bool isFromFirstSeat = false;  // the winner's
};

// --- one duel ---------------------------------------------------------------------------------------------------

LineUp ReadLineUp(const std::string& text, base::Random& random) {
  // Returns before anything is drawn from the generator, so the draws that follow differ from
  // those after a random line-up.
  if (text == "starters") return content::Starters();
  const auto& champions = core::AchievementCatalog::Game::Champions;
  LineUp lineUp, others(champions.begin(), champions.end());
  if (text != "random")
    for (std::string_view name : base::Split(text, ",")) {
      // The whole catalogue is still in `others` at this point, so a missing name is an unknown
      // one.
      if (std::ranges::find(others, name) == others.end())
        throw std::runtime_error("there is no champion " + std::string(name));
      lineUp.push_back(name);
    }
  // Taking the first ones of a shuffled catalogue draws champions without repeats: two given names
  // are filled up with three others.
  random.Shuffle(others);
  for (base::Name champion : others)
    if (lineUp.size() < 5 && std::ranges::find(lineUp, champion) == lineUp.end()) lineUp.push_back(champion);
  // Shuffled once more, or the named champions would always come before the drawn ones.
  random.Shuffle(lineUp);
  return lineUp;
}

std::string ChampionOf(const Pawn& pawn) {
  // The second part of the id is the champion, so "a_wakz_1" gives "wakz". Ids of other pawns than
  // kings must have an underscore.
  return pawn.IsKing ? "king" : std::string(base::Split(pawn.Id.Text(), "_")[1]);
}

void NoteActivity(const GameState& before, const core::PlayerActions& plan, Conduct& conduct) {
  for (const Pawn& pawn : before.GetPlayerPawns(plan.PlayerId)) {
    // Such pawns leave the share alone, so a turn without anything useful to do does not count as
    // idleness.
    if (pawn.IsSummon || !CouldBeUseful(before, pawn)) continue;
    // Being the target of an action counts as acting, too.
    conduct.activity[ChampionOf(pawn)].Add(std::ranges::any_of(plan.Actions, [&pawn](const core::GameAction& action) {
      return action.PawnId == pawn.Id || action.TargetPawnId == pawn.Id;
    }));
  }
}

bool IsStrike(const Pawn& caster, const SpellCastEvent& cast) {
  const core::Spell* spell = caster.Spells.Find(cast.SpellId);
  // Damage spells that affect the caster or carry him to the target are left out, as they can be
  // of use without hitting anybody.
  return spell && spell->Type == core::SpellType::Damage && !spell->EffectOnSelf && !spell->CasterMovesToTarget;
}

bool HasEnemyIn(const GameState& state, const core::Tiles& tiles, base::Name playerId) {
  for (const Pawn& pawn : state.LivingPawns())
    if (state.AreEnemies(pawn.PlayerId, playerId) && std::ranges::find(tiles, pawn.Position) != tiles.end())
      return true;
  return false;
}

// Both states are searched because pawns move during the turn: a strike is wasted only if its
// tiles held no enemy at the start and none at the end.
void NoteStrikes(const GameState& before, const core::TurnResult& turn, base::Name playerId, Conduct& conduct) {
  for (const auto& event : turn.Events) {
    const auto* cast = event->As<SpellCastEvent>();
    // Looked up in the state before the turn, so casters that only appeared during it are not
    // counted.
    const Pawn* caster = cast ? before.FindPawn(cast->CasterId) : nullptr;
    if (caster && caster->PlayerId == playerId && IsStrike(*caster, *cast))
      conduct.wastedStrikes.Add(!HasEnemyIn(before, cast->AffectedTiles, playerId) &&
                                !HasEnemyIn(turn.NewState, cast->AffectedTiles, playerId));
  }
}

void NoteKing(const GameState& before, const core::TurnResult& turn, base::Name playerId, Conduct& conduct) {
  // Both states must still hold the king, even a dead one, since neither lookup is checked for
  // null.
  const Pawn& king = *before.GetKing(playerId);
  bool isFree = king.EffectiveMobility() > 0;
  bool hasMoved = std::ranges::any_of(turn.Events, [&king](const auto& event) {
    const auto* move = event->template As<core::MoveEvent>();
    return move && move->PawnId == king.Id;
  });
  // A king who cannot move, or whom nobody threatens, adds no chance to flee.
  if (isFree && core::KingInEnemyReachNextTurn(before, king)) conduct.flights.Add(hasMoved);
  // Counts falls only. A king who was unable to move adds a fall, but not one of standing still.
  if (!turn.NewState.GetKing(playerId)->IsAlive) conduct.fellStanding.Add(isFree && !hasMoved);
}

Duel Play(const DuelSeries& series, int number) {
  // Line-ups and seeds come from this one generator, in this order. Another order of draws would
  // change what every number stands for; which thread plays the duel does not matter.
  base::Random random(static_cast<std::uint64_t>(number));
  Duel duel;
  for (std::size_t i = 0; i < 2; ++i) duel.lineUps[i] = ReadLineUp(series.lineUps[i], random);
  std::size_t first = static_cast<std::size_t>(number % 2);  // they take turns at the first seat
  // Line-ups go in by seat: in an odd duel the second player's comes first.
  GameState start = content::NewDuel({duel.lineUps[first], duel.lineUps[1 - first]});
  std::array<content::Opponent, 2> seats;
  for (std::size_t seat = 0; seat < 2; ++seat) {
    // With `first` 1, seat 0 belongs to player 1 and seat 1 to player 0; with 0 they are the same.
    // The same step leads back from player to seat.
    std::size_t player = seat ^ first;
    // The seed is drawn here, once for each seat, not at every turn.
    seats[seat] = [&duel, player, think = MakePlayer(series.players[player], random.Next())](const GameState& state,
                                                                                             base::Name playerId) {
      // The player plans from the filtered state, while the notes below are taken from the full
      // one.
      core::PlayerActions plan = think(core::GameStateFilter::FilterForObserver(state, playerId), playerId);
      NoteActivity(state, plan, duel.conduct[player]);
      return plan;
    };
  }
  MatchRecord record(start);
  auto watch = [&](const GameState& before, const core::TurnResult& turn) {
    for (std::size_t seat = 0; seat < 2; ++seat) {
      NoteStrikes(before, turn, before.Players[seat].Id, duel.conduct[seat ^ first]);
      NoteKing(before, turn, before.Players[seat].Id, duel.conduct[seat ^ first]);
    }
    // Recorded and printed only for a single duel; in a series several workers would write into
    // each other's report.
    if (series.count == 1) record.Add(before, turn);
  };
  content::DuelOutcome outcome = content::PlayDuel(start, seats, watch);
  if (series.count == 1) record.Print(std::cout);
  duel.turns = outcome.turns;
  duel.isFromFirstSeat = outcome.winner == 0;
  // A missing winner must stay out of this: -1 ^ 1 would be -2, and the duels without end are
  // found by looking for -1.
  if (outcome.winner >= 0) duel.winner = outcome.winner ^ static_cast<int>(first);
  return duel;
}

// --- what they tell ---------------------------------------------------------------------------------------------

void PrintPlayers(const DuelSeries& series, const std::vector<Duel>& duels) {
  for (int player = 0; player < 2; ++player) {
    Share won, wastedStrikes, flights, fellStanding;
    for (const Duel& duel : duels) {
      const Conduct& conduct = duel.conduct[static_cast<std::size_t>(player)];
      // Duels without end count as chances for both players, so their two shares may add up to
      // less than 100 %.
      won.Add(duel.winner == player);
      // Adds the counts, so busy duels weigh more: 1 of 2 and 0 of 8 make 10 %, not 25 %.
      wastedStrikes.Add(conduct.wastedStrikes);
      flights.Add(conduct.flights);
      fellStanding.Add(conduct.fellStanding);
    }
    std::cout << series.players[player] << " wins " << won.Text() << ", strikes at nobody " << wastedStrikes.Text()
              << "; his king leaves the reach of a strike in " << flights.Text() << ", and stood still in "
              << fellStanding.Text() << " of its falls\n";
  }
}

void PrintLengths(const std::vector<Duel>& duels) {
  std::vector<int> turns;
  for (const Duel& duel : duels) turns.push_back(duel.turns);
  // The counting in `within`, the median and the longest duel all rely on this order.
  std::ranges::sort(turns);
  auto within = [&turns](int most) {
    // The distance to the first larger number is how many are not larger: of 1, 2, 2, 5 there are
    // 3 within 2, so 75 %.
    return Share{static_cast<int>(std::ranges::upper_bound(turns, most) - turns.begin()),
                 static_cast<int>(turns.size())}
        .Text();
  };
  double average = 1.0 * std::accumulate(turns.begin(), turns.end(), 0) / static_cast<double>(turns.size());
  // For an even number of duels this is the upper of the two middle ones: 4 for 1, 2, 4, 5. There
  // must be at least one duel.
  std::cout << base::FormatNumber(average, "0.0") << " turns on average, median " << turns[turns.size() / 2]
            << ", longest " << turns.back() << "; over in turn 1 " << within(1) << ", within 2 " << within(2)
            << ", within 3 " << within(3) << "; " << std::ranges::count(duels, -1, &Duel::winner)
            << " without end; won from the first seat "
            << Share{static_cast<int>(std::ranges::count(duels, true, &Duel::isFromFirstSeat)),
                     static_cast<int>(duels.size())}
                   .Text()
            << "\n";
}

// A champion's worth: how often a side wins that has him when the other one has not.
void PrintChampions(const std::vector<Duel>& duels) {
  std::map<std::string, Share> worth, activity[2];
  for (const Duel& duel : duels)
    for (std::size_t player = 0; player < 2; ++player) {
      const LineUp& other = duel.lineUps[1 - player];
      // Duels without end, and champions on both sides, say nothing of a champion's worth and are
      // passed over.
      for (base::Name champion : duel.lineUps[player])
        if (duel.winner >= 0 && std::ranges::find(other, champion) == other.end())
          worth[champion.String()].Add(duel.winner == static_cast<int>(player));
      for (const auto& [champion, turns] : duel.conduct[player].activity) activity[player][champion].Add(turns);
    }
  // Only champions with a worth get a line. Looking up one without noted activity adds an empty
  // share, which prints as 0 %.
  for (const auto& [champion, share] : worth)
    std::cout << champion << "\twins " << share.Text() << " of " << share.of << "\tacts in "
              << activity[0][champion].Text() << " and " << activity[1][champion].Text() << " of his useful turns\n";
}

}  // namespace

int PlayDuels(const DuelSeries& series) {
  base::Random random(0);  // names that nobody has are told before any work
  // A trial run whose results are dropped. A bad name throws here, where the caller can catch it;
  // an exception leaving a worker's function would end the whole program.
  for (std::size_t i = 0; i < 2; ++i) ReadLineUp(series.lineUps[i], random), MakePlayer(series.players[i], 0);
  // Gets its full size before the workers start, so no slot moves while they write.
  std::vector<Duel> duels(static_cast<std::size_t>(std::max(series.count, 1)));
  std::atomic<std::size_t> next = 0;
  {
    // The end of this block destroys the threads and so waits for them; the printing below needs
    // every duel finished.
    std::vector<std::jthread> workers(threads);
    for (std::jthread& worker : workers)
      worker = std::jthread([&] {
        // Each index goes to exactly one worker, so the slots need no lock. Whoever is done early
        // takes the next duel.
        for (std::size_t i; (i = next++) < duels.size();) duels[i] = Play(series, series.first + static_cast<int>(i));
      });
  }
  PrintPlayers(series, duels);
  PrintLengths(duels);
  PrintChampions(duels);
  return 0;
}

}  // namespace arena
