#pragma once
// The rules of a puzzle, turn by turn: what its player starts with, and when it is won or lost.

#include "content/puzzles/puzzle_so.h"
#include "core/rules/turn_resolver.h"

namespace content {

enum class PuzzleOutcome { Undecided, Won, Lost };

struct PuzzleVerdict {
  PuzzleOutcome outcome;
  std::string reason;  // for the log; a win needs none
};

class PuzzleMatch {
 public:
  explicit PuzzleMatch(const PuzzleSO& puzzle);

  const core::GameState& State() const { return _state; }
  int TurnCount() const { return _turnCount; }
  PuzzleOutcome Play(const core::PlayerActions& player, const core::PlayerActions& opponent);

  // What a resolved turn decides. An undecided state is made ready for the next turn.
  static PuzzleOutcome Continue(const PuzzleSO& puzzle, core::GameState& after, int turnCount);
  static PuzzleVerdict CheckConditions(const PuzzleSO& puzzle, const core::GameState& state, int turnCount);
  static bool IsMet(const PuzzleWinRule& rule, const core::GameState& state, int turnCount);

  // Between the plans of authored puzzles and those of the rules. What dead pawns were to do is left out.
  static core::PlayerActions ToPlan(const PuzzleSolutionTurn& turn, base::Name playerId, const core::GameState& state);
  static PuzzleSolutionTurn ToSolution(const core::PlayerActions& plan);

 private:
  const PuzzleSO& _puzzle;
  core::TurnResolver _resolver;
  core::GameState _state;
  int _turnCount = 0;
};

}  // namespace content
