/*
 * Draws small boards, has the puzzle judge search them, and compares the number of turns and of
 * winning plans with those worked out by hand. Judge turns a drawing into a puzzle and hands it to
 * JudgePuzzle; the table of cases goes through it. The last test instead sends a finished puzzle
 * through its record and back, and expects the same verdict as for the original.
 */
#include "content/lint/puzzle_judge.h"

#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"

namespace {

content::PuzzleFindings Judge(const std::vector<std::string>& board, const std::map<std::string, std::string>& pawns,
                              int turns) {
  content::DrawnPuzzle puzzle;
  puzzle.board = board;
  puzzle.pawns = pawns;
  puzzle.winConditions = {{}};
  // Both limits get the same value, so the case's number of turns is the one bound on the search.
  puzzle.turnLimit = puzzle.goldNbTurns = turns;
  // Pawn names are looked up in the real catalogues. A problem in the drawing ends the test at
  // once, before a half-read puzzle is judged.
  puzzle.Read([](base::Name id) { return content::Get().FindPawnAsset(id); }, nullptr,
              [](const std::string& field, const std::string& problem) { FAIL(field << ": " << problem); });
  return content::JudgePuzzle(puzzle);
}

}  // namespace

TEST_CASE("the judge of puzzles finds every way to a win that the opponent can't avoid") {
  const struct {
    std::string rule;
    std::vector<std::string> board;
    std::map<std::string, std::string> pawns;
    int turns;
    // Zero for both means that no forced win was found within the turns allowed.
    int turnsNeeded, ways;
  } cases[] = {
      {"a king without a way out falls to a banana, a jump or a duel", {"k#A"}, {{"A", "narkuss Silver"}}, 1, 1, 2},
      {"one with a way out takes it", {"k.#A"}, {{"A", "narkuss"}}, 1, 0, 0},
      {"held by the first banana, it falls to the second", {"k.#A"}, {{"A", "narkuss"}}, 2, 2, 2},
      {"two must strike at once, and nobody else has to act", {"k.#SA"}, {{"A", "narkuss"}, {"S", "narkuss"}}, 1, 1, 2},
      {"whoever is quicker changes places with the stronger, from three tiles",
       {"k#..T", "....A"},
       {{"A", "shark"}, {"T", "tioo"}, {"k", "king Immobile:0:2"}},
       1,
       1,
       3},
  };
  for (const auto& [rule, board, pawns, turns, turnsNeeded, ways] : cases) {
    INFO(rule);
    content::PuzzleFindings found = Judge(board, pawns, turns);
    CHECK(found.turns == turnsNeeded);
    // A puzzle without a win has no entry in ways, so its first element may be read only after
    // this test for empty.
    CHECK((found.ways.empty() ? 0 : found.ways[0].plans.size()) == ways);
  }
}

TEST_CASE("a king is sent home in the sprint, too, where puzzles come as records") {
  const content::PuzzleSO& authored = *content::Get().FindPuzzle("tutoWakz4");
  core::PuzzleData record = content::PuzzleDataConverter::FromPuzzleSO(&authored, {}).value();
  content::PuzzleSO sent = content::PuzzleDataConverter::ToPuzzleSO(&record, &content::Get().pawns).value();
  // The limit is set again by hand, so that both judgements work with the same one whatever the
  // record carries.
  sent.goldNbTurns = authored.goldNbTurns;
  content::PuzzleFindings found = content::JudgePuzzle(sent);
  CHECK(found.turns == authored.goldNbTurns);
  CHECK(found.difficulty == content::JudgePuzzle(authored).difficulty);
}
