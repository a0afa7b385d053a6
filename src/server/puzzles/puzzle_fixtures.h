#pragma once
// The puzzles that a new server's catalogue starts with, by made-up people who have no accounts.

#include <cstdint>

#include "content/puzzles/drawn_puzzle.h"

namespace server {

class PuzzleShelf;

struct FixtureVote {
  std::string by;
  int difficulty = 0, interest = 0;  // 0: solved, and not rated
  std::string comment;
  FIELDS(FixtureVote, by, difficulty, interest, comment)
};

struct PuzzleFixture : content::DrawnPuzzle {
  std::string author;
  int hoursAgo = 0;
  std::vector<FixtureVote> votes;  // spread over the time since then
  FIELDS_AFTER(content::DrawnPuzzle, PuzzleFixture, author, hoursAgo, votes)
};

std::vector<PuzzleFixture> ReadPuzzleFixtures(const std::string& dataFolder);
void PublishFixture(PuzzleShelf& shelf, const PuzzleFixture& fixture, const std::string& ownerId, std::int64_t now);
std::string MadeUpUserId(const std::string& name);

}  // namespace server
