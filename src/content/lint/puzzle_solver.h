#pragma once
// Finds every way to solve a puzzle against an opponent that knows the plan and always has the best answer.

#include <unordered_map>

#include "base/random.h"
#include "content/puzzles/puzzle_so.h"
#include "core/rules/turn_resolver.h"

namespace content {

class PuzzleSolver {
 public:
  // For solutions of at most so many turns. After so many resolved ones it gives up, and after so many ways to win.
  PuzzleSolver(const PuzzleSO& puzzle, int turns, std::int64_t patience, std::size_t mostWays)
      : _puzzle(puzzle), _turns(turns), _patience(patience), _mostWays(mostWays), _results(turns) {
    _resolver.Wanted = core::EventKinds::None();
    _resolver.WantsPaths = false;
  }

  struct Ways {
    std::vector<core::PlayerActions> plans;  // for this turn; nobody acts in them without need
    double share = 0;                        // of all that the player might plan, about
  };
  Ways FindWays(const core::GameState& state, int turnsPlayed);

  bool CanWin(const core::GameState& state, int turnsPlayed);
  core::PlayerActions AnyPlan(const core::GameState& start, base::Random& random) const;  // for the first turn

  bool HasGivenUp() const { return _patience < 0; }

 private:
  class Turn;
  bool Beats(const core::GameState& state, int turnsPlayed, const core::PlayerActions& plan,
             const core::PlayerActions& answer);

  const PuzzleSO& _puzzle;
  int _turns;
  std::int64_t _patience;
  std::size_t _mostWays;
  core::TurnResolver _resolver;
  std::vector<core::TurnResult> _results;          // one for each turn ahead
  std::unordered_map<std::uint64_t, bool> _known;  // whether a state can be won
};

}  // namespace content
