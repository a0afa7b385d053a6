/*
 * Turns match records, tournament results, medals and a player's standing into changes of stat
 * totals. Duels and tournaments add to counters, so each must be passed in once; counting one
 * again would add it again. Medals and standing go through RaiseStat alone, which keeps the larger
 * value, so they can be recounted at any time. The public functions at the end pick which of the
 * helpers above them apply.
 */
#include "server/achievements/achievement_stats.h"

#include <algorithm>

#include "content/catalogues.h"
#include "server/data.h"
#include "server/players/ownership.h"
#include "server/profiles/careers.h"

namespace server {
namespace {

using core::MatchRecord, core::StatTotals;
using Game = core::AchievementCatalog::Game;

constexpr int blitzTurns = 6, marathonTurns = 25, podium = 3;

// --- duels ---

bool IsWon(const MatchRecord& match) { return match.WinnerId == match.UserId; }

// Looks for a king with at least one death on the side asked for: isMine means the side of the
// player whose record this is. A match that ends without a king's death, as when somebody gives
// up, gives false for both sides.
bool HasKingFallen(const MatchRecord& match, bool isMine) {
  return std::ranges::any_of(match.PawnStats, [isMine](const core::MatchRecordPawn& pawn) {
    return pawn.Template == "king" && pawn.Mine == isMine && pawn.Deaths > 0;
  });
}

// A rival who gives up hands nobody a flawless win.
void CountTurns(StatTotals& totals, const MatchRecord& match, const core::AchievementTally& turns) {
  // Sums are kept only for stats that some achievement in the catalogue uses, so other tallies
  // leave no entry in the totals.
  for (const auto& [stat, amount] : turns.Add)
    if (!core::AchievementCatalog::ForStat(stat).empty()) totals[stat] += amount;
  for (const auto& [stat, value] : turns.Max)
    if (stat != "ev.SECRET_FLAWLESS" || HasKingFallen(match, false)) RaiseStat(totals, stat, value);
}

// Expects a won match; the caller checks that. The set makes a champion that stands twice in the
// team count once. Only the win that brings a champion's own total to 1 raises the distinct count:
// a second win with the same champion makes its total 2 and leaves the distinct count alone.
void CountWinningTeam(StatTotals& totals, const MatchRecord& match) {
  std::set<std::string> team;
  for (const core::MatchRecordPawn& pawn : match.PawnStats)
    if (pawn.Mine && Game::IsChampion(pawn.Template)) team.insert(pawn.Template);
  for (const std::string& champion : team)
    if (++totals["wins." + champion] == 1) ++totals["distinct_champion_wins"];
}

void CountRankedDuel(StatTotals& totals, const MatchRecord& match) {
  // This reference is used again after other keys may have been inserted, so StatTotals has to be
  // a container whose elements stay in place on insertion, as in std::map.
  std::int64_t& streak = totals["ranked_streak"];
  // A draw ends the streak just as a loss does. Win, win, loss, win leaves the streak at 1 and the
  // best streak at 2.
  streak = IsWon(match) ? streak + 1 : 0;
  ++totals["ranked_games"];
  totals["ranked_wins"] += IsWon(match);
  RaiseStat(totals, "ranked_best_streak", streak);
  RaiseStat(totals, "elo_max", match.EloAfter);
}

// Each condition adds 0 or 1. Both turn limits are inclusive: a win on turn 6 is still a blitz and
// one on turn 7 is not, while 25 turns already make a marathon. A blitz also needs the rival's
// king to fall, so a quick surrender doesn't count. The mutual draw goes by the two kings alone
// and doesn't look at the winner.
void CountOddEndings(StatTotals& totals, const MatchRecord& match) {
  totals["blitz_wins"] += IsWon(match) && HasKingFallen(match, false) && match.TurnCount <= blitzTurns;
  totals["mutual_draws"] += HasKingFallen(match, true) && HasKingFallen(match, false);
  totals["marathon_games"] += match.TurnCount >= marathonTurns;
}

// --- how a player stands ---

void CountLearning(StatTotals& totals, const Medals& medals) {
  // An entry is enough to count as solved here, even one with medal 0; only the tuto-base check
  // below asks for more than 0.
  auto isSolved = [&medals](std::string_view id) { return medals.Contains(id); };
  auto isLesson = [](const auto& solved) { return solved.first.starts_with("lesson-"); };
  // A champion's tutorial counts as a whole or not at all: two of its three puzzles solved add
  // nothing.
  auto isLearnt = [&isSolved](const Game::Tutorial& tutorial) {
    return std::ranges::all_of(tutorial.puzzles, isSolved);
  };
  const int* firstMedal = medals.Find("tuto-base");  // who skips it gets none
  RaiseStat(totals, "tuto_base", firstMedal && *firstMedal > 0);
  RaiseStat(totals, "lessons_done", std::ranges::count_if(medals, isLesson));
  RaiseStat(totals, "tuto_king", std::ranges::all_of(Game::KingTutorialPuzzles, isSolved));
  RaiseStat(totals, "tuto_champ_done", std::ranges::count_if(Game::ChampionTutorialPuzzles, isLearnt));
}

// Puzzles and stars are counted apart. Medals 3, 1 and 0 on three of the listed puzzles make 3
// puzzles and 4 stars.
void CountKillTheKing(StatTotals& totals, const Medals& medals) {
  int solved = 0, stars = 0;
  for (const auto& [id, medal] : medals)
    if (std::ranges::count(Game::KillTheKingPuzzles, id)) ++solved, stars += medal;
  RaiseStat(totals, "ktk_puzzles", solved);
  RaiseStat(totals, "ktk_stars", stars);
}

void CountTowerDefence(StatTotals& totals, const User& user) {
  using enum content::TDDifficulty;
  // Counts the listed levels won at the given difficulty or a higher one, so a single win can
  // count for several of the three stats. This compares the stored number with the enum's value,
  // so harder difficulties need higher values.
  auto wonAt = [&user](content::TDDifficulty least) {
    return std::ranges::count_if(user.completedTDLevels, [least](const auto& won) {
      return std::ranges::count(Game::TdLevels, won.first) && won.second >= static_cast<int>(least);
    });
  };
  RaiseStat(totals, "td_won", wonAt(Normal));
  RaiseStat(totals, "td_hell", wonAt(Enfer));
  RaiseStat(totals, "td_impossible", wonAt(Impossible));
}

void CountSeasons(StatTotals& totals, const User& user, const Career& career) {
  net::SeasonCareer running = career.RunningSeason(user);
  RaiseStat(totals, "season_games_max", running.wins + running.draws + running.losses);
  RaiseStat(totals, "season_wins_max", running.wins);
  // A rank sets each bound that it lies within: rank 5 sets season_top100 and season_top10 but not
  // season_top1, and a rank below 1 sets none. The value raised is 1 at most, so these totals tell
  // whether it ever happened, not in how many seasons.
  for (const net::SeasonCareer& season : career.seasons)
    for (int top : {100, 10, 1})
      RaiseStat(totals, "season_top" + std::to_string(top), season.rank >= 1 && season.rank <= top);
}

void CountBelongings(StatTotals& totals, const User& user, const CommonItems& common) {
  auto owned = [&user](Game::List ids, bool (*owns)(const User&, std::string_view)) {
    return std::ranges::count_if(ids, [&](std::string_view id) { return owns(user, id); });
  };
  // A set, so that an avatar both free and unlocked counts once: free a and b with unlocked b and
  // c make 3. Unlocked items of other kinds are left out because the avatar catalogue has no
  // sprite for them.
  std::set<std::string> avatars(common.freeAvatars.begin(), common.freeAvatars.end());
  for (const std::string& id : user.unlockedItems)
    if (content::Get().avatars.GetSprite(id)) avatars.insert(id);
  auto isUnlocked = [&user](std::string_view id) { return std::ranges::count(user.unlockedPawns, id) > 0; };
  auto isWon = [&user](std::string_view id) { return std::ranges::count(user.unlockedItems, id) > 0; };
  RaiseStat(totals, "champions_owned", std::ranges::count_if(Game::Champions, isUnlocked));
  RaiseStat(totals, "skins_owned",  // as the profile counts them: without those that everybody has
            std::ranges::count_if(Game::ChampionSkins, isWon) + std::ranges::count_if(Game::KingSkins, isWon));
  auto fromCosmetics =  // every king skin, mascot and boat is an avatar too
      owned(Game::KingSkins, &OwnsSkin) + owned(Game::Reraze, &OwnsRidoz) + owned(Game::Boats, &OwnsBoat);
  RaiseStat(totals, "avatars_owned", std::ssize(avatars) + fromCosmetics);
  RaiseStat(totals, "boats_owned", owned(Game::Boats, &OwnsBoat));
  RaiseStat(totals, "reraze_owned", owned(Game::Reraze, &OwnsRidoz));
  RaiseStat(totals, "emotes_owned", owned(Game::Emotes, &OwnsEmote));
}

}  // namespace

// Keeps the larger of the stored total and the new value: with 7 stored, 5 changes nothing and 9
// makes it 9. Zero and negative values return before the lookup, which would otherwise create an
// empty entry; a false condition passed as a number therefore leaves no trace.
void RaiseStat(StatTotals& totals, std::string_view stat, std::int64_t atLeast) {
  if (atLeast <= 0) return;
  std::int64_t& total = totals[std::string(stat)];
  total = std::max(total, atLeast);
}

// Giving up at once is no match played; what it does to a rating counts all the same.
void CountDuelStats(StatTotals& totals, const MatchRecord& match, const core::AchievementTally& turns) {
  // This has to come before the return for matches without turns: such a ranked match changes
  // ranked_games, the streak and elo_max, but not games.
  if (match.MatchType == "Ranked") CountRankedDuel(totals, match);
  if (match.TurnCount == 0) return;
  ++totals["games"];
  CountTurns(totals, match, turns);
  if (IsWon(match)) CountWinningTeam(totals, match);
  CountOddEndings(totals, match);
  if (match.MatchType != "Tournament") return;
  ++totals["tourney_matches"];
  totals["tourney_match_wins"] += IsWon(match);
}

// The last place is no podium, however few there were.
void CountTournamentStats(StatTotals& totals, int rank, int entrants) {
  // Third of four is a podium and second of two is not. The only entrant gets a win without a
  // podium, and a rank of 0 counts for neither.
  totals["tourney_podiums"] += rank >= 1 && rank <= podium && rank < entrants;
  totals["tourney_wins"] += rank == 1;
}

void CountMedalStats(StatTotals& totals, const Medals& medals) {
  CountLearning(totals, medals);
  CountKillTheKing(totals, medals);
}

void CountStandingStats(StatTotals& totals, const User& user, const Career& career, const CommonItems& common) {
  RaiseStat(totals, "crowned", user.hasStarterGold);  // it comes with the crown of an account
  RaiseStat(totals, "level", user.level);
  CountTowerDefence(totals, user);
  CountSeasons(totals, user, career);
  CountBelongings(totals, user, common);
}

}  // namespace server
