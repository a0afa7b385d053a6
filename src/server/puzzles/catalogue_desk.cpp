#include "server/puzzles/community_desk.h"

#include <algorithm>
#include <cmath>

#include "base/date.h"
#include "base/text.h"
#include "server/clock.h"

namespace server {
namespace {

using core::PuzzleData;

constexpr int votesForHardest = 3, mostVotesOfGems = 4, interestOfGems = 70, turnsOfExpress = 2;
constexpr double halfLifeOfTrends = 3 * 86'400'000.0;

double MeanInterest(const std::vector<PuzzleData>& puzzles) {
  double sum = 0, rated = 0;
  for (const PuzzleData& puzzle : puzzles) {
    sum += puzzle.RatingInterest;
    rated += puzzle.RatingsCount > 0;
  }
  return sum / std::max(rated, 1.0);
}

// A few enthusiasts don't outweigh many who are pleased.
double WeighedInterest(const PuzzleData& puzzle, double usual) {
  constexpr double prior = 10;
  if (puzzle.RatingsCount < 1) return 0;
  return (puzzle.RatingsCount * double{puzzle.RatingInterest} + prior * usual) / (puzzle.RatingsCount + prior);
}

bool TakesPart(const PuzzleData& puzzle, const std::string& pawnId) {
  return std::ranges::count(puzzle.PlayerPawns, pawnId, &core::PuzzlePawnData::PawnId) ||
         std::ranges::count(puzzle.EnemyPawns, pawnId, &core::PuzzlePawnData::PawnId);
}

}  // namespace

struct CatalogueDesk::Query : PuzzlePageRequest {
  std::string statusFilter;
  int maxTurns = 0;
  std::vector<std::string> pawnIds;
  std::string sort = "new";
  bool hideSolved = false;
  FIELDS_AFTER(PuzzlePageRequest, Query, statusFilter, maxTurns, pawnIds, sort, hideSolved)
};

CatalogueDesk::CatalogueDesk(PuzzleCounter& counter) : _counter(counter) {
  counter.On("getPuzzle", *this, &CatalogueDesk::Get);
  counter.On("getPublicPuzzles", *this, &CatalogueDesk::List);
}

net::Puzzle CatalogueDesk::Get(const UserId& sender, const PuzzleIdRequest& ask) {
  return {_counter.shelf.AsSeenBy(sender, _counter.Readable(sender, ask.puzzleId))};
}

net::PublicPuzzles CatalogueDesk::List(const UserId& sender, const Query& ask) {
  std::vector<PuzzleData> puzzles;
  std::ranges::copy_if(_counter.shelf.Catalogue(), std::back_inserter(puzzles),
                       [&](const PuzzleData& puzzle) { return Passes(puzzle, sender, ask); });
  double usualInterest = MeanInterest(puzzles);
  std::map<std::string, std::optional<double>> standings;
  for (const PuzzleData& puzzle : puzzles) standings[puzzle.PuzzleId] = Standing(puzzle, ask.sort, usualInterest);
  std::erase_if(puzzles, [&](const PuzzleData& puzzle) { return !standings[puzzle.PuzzleId]; });
  for (PuzzleData& puzzle : puzzles) puzzle.BestSolution = puzzle.RecordSolution = {};  // nobody reads those in a list
  std::ranges::stable_sort(puzzles, std::greater(), [&](const PuzzleData& one) { return standings[one.PuzzleId]; });
  net::PuzzleListPage page = _counter.Page(sender, ask, puzzles);
  page.AppliedSort = ask.sort;
  return {std::move(page)};
}

bool CatalogueDesk::Passes(const PuzzleData& puzzle, const UserId& reader, const Query& ask) {
  return (MatchesPuzzleSearch(puzzle, ask.search) || base::ContainsLoosely(puzzle.OwnerUsername, ask.search)) &&
         (ask.statusFilter.empty() || ask.statusFilter == base::NameOf(puzzle.Status)) &&
         (ask.maxTurns < 1 || FewestTurns(puzzle) <= ask.maxTurns) &&
         std::ranges::all_of(ask.pawnIds, [&](const std::string& id) { return TakesPart(puzzle, id); }) &&
         !(ask.hideSolved && _counter.shelf.FindCompletion(puzzle.PuzzleId, reader));
}

std::optional<double> CatalogueDesk::Standing(const PuzzleData& puzzle, std::string_view sort, double usualInterest) {
  auto onlyIf = [](bool isListed, double standing) { return isListed ? std::optional(standing) : std::nullopt; };
  if (sort == "popular") return WeighedInterest(puzzle, usualInterest);
  if (sort == "trending") return RecentActivity(puzzle);
  if (sort == "new") return static_cast<double>(base::ParseDate(puzzle.PublishedAt.value_or("")).value_or(0));
  if (sort == "hard") return onlyIf(puzzle.RatingsCount >= votesForHardest, puzzle.RatingDifficulty);
  if (sort == "gems")
    return onlyIf(puzzle.RatingsCount <= mostVotesOfGems && puzzle.RatingInterest >= interestOfGems,
                  puzzle.RatingInterest);
  if (sort == "express") return onlyIf(FewestTurns(puzzle) <= turnsOfExpress, WeighedInterest(puzzle, usualInterest));
  throw PuzzleRefusal{"invalid"};
}

double CatalogueDesk::RecentActivity(const PuzzleData& puzzle) {
  auto weight = [now = _counter.clock.Now()](const std::string& date) {
    return std::exp2(static_cast<double>(base::ParseDate(date).value_or(0) - now) / halfLifeOfTrends);
  };
  double activity = 0;
  for (const auto& completion : _counter.shelf.Completions(puzzle.PuzzleId))
    activity += weight(completion.CompletedAt) + (completion.RatedAt ? weight(*completion.RatedAt) : 0);
  return activity;
}

}  // namespace server
