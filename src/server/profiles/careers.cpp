/*
 * Turns each finished duel into one stored match record per human seat and folds it into that
 * player's running totals. Keep loads the career, passes it through the Count functions, then
 * stores the record and the career before it raises the event. The count of games doubles as the
 * number of the newest match, so the result has to be counted before the record gets its key.
 * Closed seasons are stored with the career, while the running one is worked out by subtraction.
 */
#include "server/profiles/careers.h"

#include "core/achievements/champion_challenges.h"
#include "server/match/duel_summary.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::size_t longestForm = 20, longestSeries = 500;
// Keeping game 1001 removes number 1.
constexpr int mostMatches = 1000;  // of a player, in his history

std::string MatchKey(const UserId& userId, int number) { return userId + "/" + std::to_string(number); }

bool IsWon(const core::MatchRecord& match) { return match.WinnerId == match.UserId; }

template <class Figures>
void CountResult(Figures& figures, const core::MatchRecord& match) {
  ++figures.games;
  // No winner at all means a draw, so an empty WinnerId must not end up among the losses.
  ++(IsWon(match) ? figures.wins : match.WinnerId.empty() ? figures.draws : figures.losses);
}

void CountForm(Career& career, const core::MatchRecord& match) {
  // A draw ends a streak just as a loss does: two wins and a draw leave 0 as the current streak
  // and 2 as the best.
  career.currentStreak = IsWon(match) ? career.currentStreak + 1 : 0;
  career.bestStreak = std::max(career.bestStreak, career.currentStreak);
  career.form.insert(career.form.begin(), IsWon(match) ? "W" : match.WinnerId.empty() ? "D" : "L");
  if (career.form.size() > longestForm) career.form.pop_back();
}

void CountTime(Career& career, std::int64_t startedAt, std::int64_t endedAt) {
  // Zero means that there is no date yet. A made-up duel can start before the career began, and
  // then the earlier date wins.
  if (!career.createdAt || startedAt < career.createdAt) career.createdAt = startedAt;
  // Overwritten without a comparison, so a player's duels have to be kept in the order in which
  // they ended.
  career.lastPlayedAt = endedAt;
  career.playSeconds += (endedAt - startedAt) / 1000;
}

// The curve begins with the rating that the first ranked match was entered with.
void CountRating(Career& career, const core::MatchRecord& match) {
  // A first match that ends at 1216 after a change of 16 gives two points, 1200 at its start and
  // 1216 at its end.
  if (career.eloSeries.empty()) career.eloSeries.push_back({match.StartedAt, match.EloAfter - match.EloChange});
  career.eloSeries.push_back({match.EndedAt, match.EloAfter});
  if (career.eloSeries.size() > longestSeries) career.eloSeries.erase(career.eloSeries.begin());
}

// Friends could hand each other whatever a challenge asks for.
bool CountsForChallenges(const core::MatchRecord& match) { return match.VsBot || match.MatchType != "Friendly"; }

void CountChampion(net::ChampionCareer& champion, const core::MatchRecord& match, const core::AchievementTally& tally) {
  CountResult(champion, match);
  champion.lastPlayed = match.EndedAt;
  for (const core::MatchRecordPawn& pawn : match.PawnStats) {
    // Only the player's own pawns of this champion count, so statGames can lag behind games when
    // the record has no such pawn.
    if (!pawn.Mine || pawn.Template != champion.id) continue;
    ++champion.statGames;
    champion.kills += pawn.Kills;
    champion.deaths += pawn.Deaths;
  }
  if (!CountsForChallenges(match)) return;
  // With an empty stat the key is just the beginning that this champion's stats share; what
  // follows it becomes the name in eternals.
  std::string prefix = core::ChampionChallenges::Key(champion.id, "");
  for (const auto& [stat, amount] : tally.Add)
    if (stat.starts_with(prefix)) champion.eternals[stat.substr(prefix.size())] += amount;
}

net::ChampionCareer& CareerWith(Career& career, const std::string& championId) {
  auto found = std::ranges::find(career.champions, championId, &net::ChampionCareer::id);
  // The reference points into the vector, so it is good only until the next champion is added or
  // the list is sorted.
  return found != career.champions.end() ? *found : career.champions.emplace_back(net::ChampionCareer{championId});
}

}  // namespace

// Players count their ranked results for life.
net::SeasonCareer Career::RunningSeason(const User& user) const {
  // The user's figures cover a lifetime: 30 wins with 12 and 10 in closed seasons leave 8 for the
  // running one. The rating is taken as it stands.
  net::SeasonCareer running{
      .eloRating = user.eloRating, .wins = user.rankedWins, .losses = user.rankedLosses, .draws = user.rankedDraws};
  for (const net::SeasonCareer& closed : seasons) {
    running.wins -= closed.wins;
    running.losses -= closed.losses;
    running.draws -= closed.draws;
  }
  return running;
}

Career Careers::Get(const UserId& userId) { return _store.Load<Career>("career", userId).value_or(Career()); }

void Careers::Save(const UserId& userId, const Career& career) { _store.Save("career", userId, career); }

void Careers::Begin(const UserId& userId, std::int64_t now) {
  // Saving replaces the whole career, so one that already has a date must be left alone.
  if (!Get(userId).createdAt) Save(userId, {.createdAt = now});
}

void Careers::Keep(const DuelSummary& summary) {
  const Duel& duel = summary.duel();
  for (const Seat& seat : duel.seats) {
    if (seat.bot) continue;
    core::MatchRecord match = summary.RecordOf(seat);
    core::AchievementTally tally = summary.TallyOf(seat);
    Career career = Get(seat.userId);
    if (match.MatchType == "Ranked") {
      match.EloAfter = _users.Get(seat.userId).eloRating;
      // The seat still has the rating the duel was entered with and the user the new one. If the
      // ratings had not been changed before, this would come to 0.
      match.EloChange = match.EloAfter - seat.stats.eloRating;
      CountRating(career, match);
    }
    CountResult(career, match);
    CountForm(career, match);
    CountTime(career, duel.startedAt, summary.EndedAt());
    career.turns += match.TurnCount;
    for (const std::string& id : summary.ChampionsOf(seat)) CountChampion(CareerWith(career, id), match, tally);
    std::ranges::stable_sort(career.champions, std::greater(), &net::ChampionCareer::games);

    match.SortKey = std::to_string(career.games);
    _store.Save("match", MatchKey(seat.userId, career.games), match);
    // Up to game 1000 this number is zero or less, which no record has, since they are numbered
    // from 1.
    _store.Remove("match", MatchKey(seat.userId, career.games - mostMatches));
    Save(seat.userId, career);
    // Raised after saving, so a listener who loads the career finds this duel in it.
    kept.Raise(match, tally);
  }
}

std::optional<core::MatchRecord> Careers::Match(const UserId& userId, int number) {
  return _store.Load<core::MatchRecord>("match", MatchKey(userId, number));
}

}  // namespace server
