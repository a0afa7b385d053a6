/*
 * Judges written puzzles and searches for better boards by changing them at random. Puzzles are
 * read as written, and Drawn turns a copy into one that can be played before the judge gets it.
 * JudgePuzzles prints the findings, while VaryPuzzle loops over Change, Drawn, the judge and
 * ValueOf until its time is up and shows each new best board. Problems are thrown as exceptions
 * and end the run.
 */
#include "puzzles.h"

#include <filesystem>
#include <iostream>
#include <ranges>
#include <set>

#include "arena.h"
#include "base/clock.h"
#include "base/random.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/files/catalogue_reader.h"
#include "content/lint/puzzle_judge.h"
#include "content/puzzles/puzzle_match.h"

namespace arena {
namespace {

using content::DrawnPuzzle, content::PuzzleFindings;

// As they are written, without their boards.
std::vector<DrawnPuzzle> ReadPuzzles(const std::string& path, std::string_view puzzleId) {
  std::filesystem::path file(path);
  content::CatalogueReader reader(file.parent_path().string());
  content::Catalogues::PuzzleFile puzzles;
  reader.Read(file.filename().string(), puzzles);
  if (!reader.faults.found.empty()) throw std::runtime_error(base::Join(reader.faults.found, "\n"));
  if (!puzzleId.empty())
    std::erase_if(puzzles.puzzles, [&](const DrawnPuzzle& puzzle) { return puzzle.puzzleId != puzzleId; });
  // Callers may rely on at least one puzzle, and VaryPuzzle takes the first without looking.
  if (puzzles.puzzles.empty()) throw std::runtime_error("there is no such puzzle in " + path);
  return puzzles.puzzles;
}

// The puzzle is taken by value, so the written one stays as it was and can be changed and drawn
// again. The first problem throws, and no half-read puzzle gets out.
DrawnPuzzle Drawn(DrawnPuzzle puzzle) {
  auto complain = [&](const std::string& field, const std::string& problem) {
    throw std::runtime_error(puzzle.puzzleId.String() + ": " + field + ": " + problem);
  };
  puzzle.Read([](base::Name id) { return content::Get().FindPawnAsset(id); }, nullptr, complain);
  return puzzle;
}

// --- telling --------------------------------------------------------------------------------------------

// With the letters of the drawing.
core::Notation NotationOf(const DrawnPuzzle& puzzle) {
  core::GameState start = content::PuzzleMatch(puzzle).State();
  core::Notation notation;
  for (int y = 0; y < std::ssize(puzzle.board); ++y)
    for (int x = 0; x < std::ssize(puzzle.board[y]); ++x)
      if (const core::Pawn* pawn = start.GetPawnAt({x, y})) notation.Call(puzzle.board[y][x], pawn->Id);
  notation.Add(start);
  return notation;
}

std::string Write(const core::PlayerActions& plan, const core::Notation& notation) {
  return base::Join(plan.Actions, "; ", [&](const core::GameAction& action) { return notation.Write(action); });
}

void Tell(const DrawnPuzzle& puzzle, const PuzzleFindings& found) {
  core::Notation notation = NotationOf(puzzle);
  std::cout << puzzle.puzzleId.Text() << " \"" << puzzle.displayName << "\": difficulty " << found.difficulty
            << " (written: " << puzzle.difficulty << ")" << (found.isUnsure ? ", too large to be sure" : "") << "\n";
  if (!found.turns) std::cout << "  no way in " << puzzle.goldNbTurns << " turns that the best answers leave open\n";
  if (found.turns > 1) std::cout << "  " << found.luckyPlans << " % of all first plans win when the opponent errs\n";
  for (std::size_t turn = 0; turn < found.ways.size(); ++turn) {
    const auto& [plans, share] = found.ways[turn];
    // The share is turned round for the reader: 0.02 is told as one plan of 50.
    std::cout << "  turn " << turn + 1 << ": " << plans.size() << (plans.size() == 1 ? " way" : " ways")
              << ", one plan of " << base::FormatNumber(1 / share, "0") << "\n";
    // At most six ways are written out, though the line above gives their full number.
    for (const core::PlayerActions& plan : plans | std::views::take(6))
      std::cout << "    " << Write(plan, notation) << "\n";
    std::cout << "    the first is answered by: " << Write(found.answers[turn], notation) << "\n";
  }
}

// Ready to be pasted into a puzzle.
void Show(const DrawnPuzzle& puzzle, const PuzzleFindings& found) {
  core::Notation notation = NotationOf(puzzle);
  auto quoted = [](const std::string& text) { return '"' + text + '"'; };
  std::cout << "      \"difficulty\": " << found.difficulty << ",  " << found.ways[0].plans.size() << " ways\n"
            << "      \"board\": [\n        " << base::Join(puzzle.board, ",\n        ", quoted) << "\n      ],\n"
            << "      \"plan\": ["
            << base::Join(found.solution, ", ", [&](const auto& plan) { return quoted(Write(plan, notation)); })
            << "]\n\n";
}

// --- varying --------------------------------------------------------------------------------------------

char& SignAt(DrawnPuzzle& puzzle, core::Position tile) { return puzzle.board[tile.Y][tile.X]; }

// The width is that of the first row, so the rows have to be equally long.
core::Position AnyTile(const DrawnPuzzle& puzzle, base::Random& random) {
  return {random.Below(static_cast<int>(puzzle.board[0].size())), random.Below(static_cast<int>(puzzle.board.size()))};
}

// Holes come and go in pairs, left and right: that looks built. Everything else changes places.
void Change(DrawnPuzzle& puzzle, base::Random& random) {
  core::Position tile = AnyTile(puzzle, random), other = AnyTile(puzzle, random);
  char& sign = SignAt(puzzle, tile);
  // Anything but a hole or floor trades places with the other tile, whatever that holds. If both
  // are the same tile, the board stays as it is.
  if (sign != '#' && sign != '.') return std::swap(sign, SignAt(puzzle, other));
  // In a board 9 wide, column 2 is mirrored by column 6. The middle column mirrors itself, and
  // then the last assignment changes nothing.
  char& mirrored = SignAt(puzzle, {static_cast<int>(puzzle.board[0].size()) - 1 - tile.X, tile.Y});
  sign = sign == '#' ? '.' : '#';
  // A pawn or another sign on the mirrored side stays, and the pair is left uneven.
  if (mirrored == '#' || mirrored == '.') mirrored = sign;
}

constexpr int mostLucky = 5;  // percent of the first plans that may win when the opponent errs

// Few ways count for more than hidden ones, and everybody should be needed. Where there is hardly any floor there is
// nothing to find.
int ValueOf(const DrawnPuzzle& puzzle, const PuzzleFindings& found) {
  // Zero means that the board is of no use: it isn't solved in just the wanted number of turns, or
  // the judge couldn't be sure. Other boards get at least 1, so they rank above it.
  if (found.turns != puzzle.goldNbTurns || found.isUnsure) return 0;
  std::set<std::string_view> acting;
  for (const core::PlayerActions& plan : found.solution)
    for (const core::GameAction& action : plan.Actions) acting.insert(action.PawnId.Text());
  std::string tiles = base::Join(puzzle.board, "");
  auto holes = std::ranges::count(tiles, '#');
  // With difficulty 40, two ways, one of four pawns idle and 45 % holes this is 100 + 40 - 20 - 20
  // - 10 = 90. Holes cost nothing up to 35 %.
  return std::max<int>(1, 100 + found.difficulty - 10 * std::ssize(found.ways[0].plans) -
                              20 * (std::ssize(puzzle.playerPawns) - std::ssize(acting)) -
                              std::max<int>(0, 100 * holes / std::ssize(tiles) - 35));
}

}  // namespace

int JudgePuzzles(const std::string& path, std::string_view puzzleId) {
  // Each puzzle is told before the next is drawn, so a faulty board further down doesn't lose the
  // findings above it.
  for (const DrawnPuzzle& written : ReadPuzzles(path, puzzleId)) {
    DrawnPuzzle puzzle = Drawn(written);
    Tell(puzzle, content::JudgePuzzle(puzzle, {.luck = 200}));
  }
  return 0;
}

// Now and then it goes on from a worse board, or it would soon be stuck.
int VaryPuzzle(const std::string& path, std::string_view puzzleId, int seconds, int seed) {
  base::Random random(static_cast<std::uint64_t>(seed));
  DrawnPuzzle current = ReadPuzzles(path, puzzleId)[0];
  // The written solution belongs to the written board and wouldn't fit the changed ones.
  current.plan.clear();
  int value = 0, best = 0, tried = 0;
  // The clock is looked at between boards, so a long judgement can run past the end.
  for (double end = base::Uptime() + seconds; base::Uptime() < end; ++tried) {
    DrawnPuzzle changed = current;
    // The first round changes nothing, so the written board is judged too and sets the value to
    // start from.
    for (int changes = tried ? 1 + random.Below(3) : 0; changes > 0; --changes) Change(changed, random);
    DrawnPuzzle puzzle = Drawn(changed);
    PuzzleFindings found = content::JudgePuzzle(puzzle, {.turns = 1'000'000, .ways = 8});
    int changedValue = ValueOf(puzzle, found);
    // The dice add up to 11. From a board worth 90, one worth 80 is taken if they show 10 or 11,
    // and one worth 78 isn't taken at all.
    if (changedValue + random.Below(12) < value) continue;
    // The undrawn form is kept, since Drawn has to read it afresh after the next change.
    current = changed;
    value = changedValue;
    // Luck is judged separately, and just for boards that would be a new best, which saves time. A
    // board that is too lucky isn't shown and leaves best alone, but the search still goes on from
    // it.
    if (value <= best || content::JudgePuzzle(puzzle, {.ways = 8, .luck = 60}).luckyPlans > mostLucky) continue;
    best = value;
    Show(puzzle, found);
  }
  std::cout << tried << " boards tried\n";
  return 0;
}

}  // namespace arena
