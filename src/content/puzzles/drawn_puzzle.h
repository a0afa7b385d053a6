#pragma once
// A puzzle as people write it: the board as a picture, pawns by letters, plans in words.
//
//   "board": ["k.#", "...", "A.K"],               signs as on maps; capitals are the player's, K and k the kings
//   "pawns": {"A": "narkuss Silver"},             also dead, or with effects: Freeze:0:2
//   "plan": ["A casts banana 0,0; K moves 1,2"],  what solves it, a text for each turn
//   "enemyPlan": ["k moves 1,0"]                  for turns in which the opponent has no choice

#include <functional>
#include <map>

#include "content/puzzles/puzzle_so.h"

namespace content {

struct DrawnPuzzle : PuzzleSO {
  std::vector<std::string> board;
  std::map<std::string, std::string> pawns;
  std::vector<std::string> plan;
  std::vector<std::string> enemyPlan;
  FIELDS_AFTER(PuzzleSO, DrawnPuzzle, board, pawns, plan, enemyPlan)

  // Makes the puzzle of its drawing.
  using FindPawn = std::function<const PawnSO*(base::Name)>;
  using Complain = std::function<void(const std::string& field, const std::string& problem)>;
  void Read(const FindPawn& findPawn, const TileTheme* theme, const Complain& complain);
};

}  // namespace content
