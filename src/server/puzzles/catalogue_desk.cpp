/*
 * Answers two requests, one for a single puzzle by id and one for a page of the catalogue. List
 * narrows the shelf's covers by the search and Passes, lets Standing give each a number for the
 * chosen order, drops those without one and sorts the rest highest first. The list holds pointers
 * into what the shelf's Catalogue returns, so that must stay in place until Page has loaded the
 * full puzzles. Refusals leave as PuzzleRefusal and are answered by the counter.
 */
#include "server/puzzles/community_desk.h"

#include <algorithm>

#include "base/text.h"

namespace server {
namespace {

using core::PuzzleData;

constexpr int votesForHardest = 3, mostVotesOfGems = 4, interestOfGems = 70, turnsOfExpress = 2;
constexpr std::size_t mostPawnsAsked = 32;

double MeanInterest(const std::vector<const PuzzleCover*>& puzzles) {
  // Divides by the puzzles that have ratings, not by all. With none, the divisor is 1 rather than
  // 0.
  double sum = 0, rated = 0;
  for (const PuzzleCover* puzzle : puzzles) {
    sum += puzzle->interest;
    rated += puzzle->ratingsCount > 0;
  }
  return sum / std::max(rated, 1.0);
}

// A few enthusiasts don't outweigh many who are pleased.
double WeighedInterest(const PuzzleCover& puzzle, double usual) {
  // Counts as ten extra votes at the usual interest. With a usual interest of 50, two votes at 90
  // give (180 + 500) / 12, about 57, while ninety votes at 90 give 86.
  constexpr double prior = 10;
  // Without this the formula would give an unrated puzzle the usual interest, ahead of rated ones
  // below it.
  if (puzzle.ratingsCount < 1) return 0;
  return (puzzle.ratingsCount * double{puzzle.interest} + prior * usual) / (puzzle.ratingsCount + prior);
}

}  // namespace

// The defaults of the filters let everything through: an empty status, zero turns, no pawns.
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
  PuzzleSearch search(ask.search);
  if (ask.pawnIds.size() > mostPawnsAsked) throw PuzzleRefusal{"invalid"};
  std::vector<const PuzzleCover*> puzzles;
  for (const PuzzleCover& puzzle : _counter.shelf.Catalogue())
    if ((search.Finds(puzzle) || search.FindsAuthor(puzzle)) && Passes(puzzle, sender, ask)) puzzles.push_back(&puzzle);
  // Taken over the puzzles that passed, so the same puzzle can weigh differently under another
  // filter.
  double usualInterest = MeanInterest(puzzles);
  std::map<const PuzzleCover*, std::optional<double>> standings;
  for (const PuzzleCover* puzzle : puzzles) standings[puzzle] = Standing(*puzzle, ask.sort, usualInterest);
  // Must come before the sort and Page, since the places in a cursor count listed puzzles only.
  std::erase_if(puzzles, [&](const PuzzleCover* puzzle) { return !standings[puzzle]; });
  // Equal standings keep the order of the catalogue, which helps pages to follow on from each
  // other.
  std::ranges::stable_sort(puzzles, std::greater(), [&](const PuzzleCover* one) { return standings[one]; });
  net::PuzzleListPage page = _counter.Page(sender, ask, puzzles);
  // Nobody reads those in a list.
  for (PuzzleData& puzzle : page.Puzzles) puzzle.BestSolution = puzzle.RecordSolution = {};
  page.AppliedSort = ask.sort;
  return {std::move(page)};
}

bool CatalogueDesk::Passes(const PuzzleCover& puzzle, const UserId& reader, const Query& ask) {
  // The binary search needs the cover's champions to be sorted.
  auto has = [&puzzle](const std::string& id) { return std::ranges::binary_search(puzzle.champions, id); };
  return (ask.statusFilter.empty() || ask.statusFilter == base::NameOf(puzzle.status)) &&
         (ask.maxTurns < 1 || puzzle.fewestTurns <= ask.maxTurns) && std::ranges::all_of(ask.pawnIds, has) &&
         !(ask.hideSolved && _counter.shelf.FindCompletion(puzzle.puzzleId, reader));
}

// The number serves only to compare puzzles within one order. Under "gems" a puzzle with 3 votes
// and interest 80 stands at 80, and one with 5 votes is not listed.
std::optional<double> CatalogueDesk::Standing(const PuzzleCover& puzzle, std::string_view sort, double usualInterest) {
  auto onlyIf = [](bool isListed, double standing) { return isListed ? std::optional(standing) : std::nullopt; };
  if (sort == "popular") return WeighedInterest(puzzle, usualInterest);
  if (sort == "trending") return puzzle.trend;
  if (sort == "new") return static_cast<double>(puzzle.publishedAt);
  if (sort == "hard") return onlyIf(puzzle.ratingsCount >= votesForHardest, puzzle.difficulty);
  if (sort == "gems")
    return onlyIf(puzzle.ratingsCount <= mostVotesOfGems && puzzle.interest >= interestOfGems, puzzle.interest);
  if (sort == "express") return onlyIf(puzzle.fewestTurns <= turnsOfExpress, WeighedInterest(puzzle, usualInterest));
  throw PuzzleRefusal{"invalid"};
}

}  // namespace server
