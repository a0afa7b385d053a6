/*
 * Reads sample puzzles from a JSON file and puts them on the shelf as if they had been published
 * some hours ago and solved and rated since. ReadPuzzleFixtures stops at the first problem;
 * PublishFixture then invents the dates.
 */
#include "server/puzzles/puzzle_fixtures.h"

#include <stdexcept>

#include "base/date.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "server/data.h"
#include "server/puzzles/community_desk.h"
#include "server/puzzles/puzzle_shelf.h"

namespace server {

// The same name gives the same id, so an author and a voter of one name are one person.
std::string MadeUpUserId(const std::string& name) { return "made-up-" + name; }

std::vector<PuzzleFixture> ReadPuzzleFixtures(const std::string& dataFolder) {
  std::string file = dataFolder + "/puzzles.json";
  std::vector<PuzzleFixture> fixtures = ReadDrawnFixtures(file);
  for (PuzzleFixture& fixture : fixtures)
    fixture.Read([](base::Name id) { return content::Get().FindPawnAsset(id); }, nullptr,
                 [&](const std::string& field, const std::string& problem) {
                   throw std::runtime_error(file + ": " + fixture.displayName + ", " + field + ": " + problem);
                 });
  return fixtures;
}

void PublishFixture(PuzzleShelf& shelf, const PuzzleFixture& fixture, const std::string& ownerId, std::int64_t now) {
  // In milliseconds, and in 64 bits because 600 hours already exceed an int.
  std::int64_t age = fixture.hoursAgo * std::int64_t{3'600'000}, moment = now - age;
  core::PuzzleData puzzle = content::PuzzleDataConverter::FromPuzzleSO(&fixture, ownerId).value();
  puzzle.OwnerUsername = fixture.author;
  puzzle.BestSolution = fixture.solution;
  puzzle.BestSolutionTurns = static_cast<int>(fixture.solution.size());
  puzzle.Status = core::PuzzleStatus::Published;
  puzzle.PublishedAt = puzzle.CreatedAt = puzzle.UpdatedAt = base::IsoText(moment);
  for (const FixtureVote& vote : fixture.votes) {
    // With an age of 4 hours and 3 votes the step is one hour, so the last vote falls an hour
    // before now.
    moment += age / (std::ssize(fixture.votes) + 1);
    std::string date = base::IsoText(moment);
    shelf.Keep(puzzle, {puzzle.PuzzleId, MadeUpUserId(vote.by), puzzle.BestSolutionTurns, date, vote.difficulty,
                        vote.interest, vote.interest ? std::optional(date) : std::nullopt, vote.comment, vote.by});
  }
  // Comes after the votes, and dates the validation to the last of them.
  if (DeservesValidation(puzzle)) {
    puzzle.Status = core::PuzzleStatus::Validated;
    puzzle.ValidatedAt = base::IsoText(moment);
  }
  // Stores the final status, and is the only Keep for a puzzle without votes.
  shelf.Keep(puzzle);
}

}  // namespace server
