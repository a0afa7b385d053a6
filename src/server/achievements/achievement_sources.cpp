/*
 * Connects the signals of users, careers, tournaments, sprints, shop and puzzles to the
 * achievement book, so that a deed reaches a player's totals. Medals, duels and tournaments pass
 * through counting functions that the book applies to the totals; simpler deeds go to the book
 * directly under a stat's name. The handlers hold a reference to the book, so it must outlive
 * them, and a second call for the same book would connect them all again.
 */
#include "server/achievements/achievement_sources.h"

#include "server/achievements/achievement_book.h"
#include "server/achievements/achievement_stats.h"
#include "server/players/users.h"
#include "server/profiles/careers.h"
#include "server/puzzles/puzzle_shelf.h"
#include "server/shop/shop_desk.h"
#include "server/sprint/sprint_board.h"
#include "server/tournaments/referee.h"

namespace server {

void FeedAchievements(AchievementBook& book, const AchievementSources& from) {
  using core::StatTotals;
  from.users.saved.Connect([&book](const UserId& player) { book.Touch(player); });
  from.users.medalsSaved.Connect([&book](const UserId& player, const Medals& medals) {
    book.Count(player, [&](StatTotals& totals) { CountMedalStats(totals, medals); });
  });
  from.careers.kept.Connect([&book](const core::MatchRecord& match, const core::AchievementTally& turns) {
    // The inner function captures match and turns by reference, so the book has to run it before
    // this handler returns.
    book.Count(match.UserId, [&](StatTotals& totals) { CountDuelStats(totals, match, turns); });
  });
  from.tournaments.paid.Connect([&book](const UserId& player, int rank, int entrants) {
    book.Count(player, [=](StatTotals& totals) { CountTournamentStats(totals, rank, entrants); });
  });
  from.sprints.bettered.Connect([&book](const UserId& player, int score) { book.Raise(player, "sprint_best", score); });
  from.shop.chestOpened.Connect([&book](const UserId& player) { book.Add(player, "chests_opened"); });
  from.shop.paidInDiamonds.Connect([&book](const UserId& player) { book.Add(player, "purchases"); });
  from.puzzles.puzzleKept.Connect([&book](const core::PuzzleData& puzzle) {
    bool isValidated = puzzle.Status == core::PuzzleStatus::Validated;
    // The puzzle's id goes along so that a puzzle kept more than once, say first unvalidated and
    // then validated, can be told from a new one.
    if (IsInCatalogue(puzzle)) book.AddOnce(puzzle.OwnerId, "puzzles_created", puzzle.PuzzleId);
    if (isValidated) book.AddOnce(puzzle.OwnerId, "puzzles_validated", puzzle.PuzzleId);
  });
  from.puzzles.completionKept.Connect([&book](const core::PuzzleCompletionRecord& completion) {
    book.AddOnce(completion.UserId, "puzzles_solved", completion.PuzzleId);
    if (completion.RatedAt) book.AddOnce(completion.UserId, "puzzles_rated", completion.PuzzleId);
  });
}

}  // namespace server
