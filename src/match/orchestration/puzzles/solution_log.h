#pragma once
// Writes into the log how a puzzle was solved, as the solver writes it.

#include "core/model/action.h"
#include "core/model/game_state.h"

namespace match {

class SolutionLog {
 public:
  struct Turn {
    core::GameState StateBefore;
    core::PlayerActions PlayerActions, EnemyActions;
    core::GameState StateAfter;
  };
  void Add(Turn turn) { _turns.push_back(std::move(turn)); }
  void Clear() { _turns.clear(); }
  void Dump() const;

  static std::string DescribePuzzleState(const core::GameState& state);
  static std::string DescribePuzzleActions(const core::PlayerActions& actions);

 private:
  std::vector<Turn> _turns;
};

}  // namespace match
