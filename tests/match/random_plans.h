#pragma once
// Random turns of one side, from duels between the computer's players with champions of all levels. Their orders pass
// the checks that a player's pass. Always the same ones, so a fault that they find stays until it is mended.

#include <functional>
#include <map>

#include "core/model/action.h"
#include "core/model/turn_result.h"

struct RandomPlan {
  core::GameState state;
  core::PlayerActions plan;
  std::vector<core::PlayerActions> refused;  // that the rules would have accepted, but not the player's planning
  core::PlayerActions answer;  // the other side stands still, unless the test wants whole turns

  core::TurnResult Play() const;
  // The board, the pawns and the plan as a scenario: "arena show FILE" draws it, "arena FILE" plays it.
  std::string Write(std::string_view title) const;
};

void ForEachRandomPlan(int count, const std::function<void(const RandomPlan&)>& use);
void ForEachRandomTurn(int count, const std::function<void(const RandomPlan&)>& use);

// Faults of one kind are one finding, with the first plan that shows it. The test fails when it ends with any.
class Findings {
 public:
  ~Findings();
  void Add(const std::string& kind, const RandomPlan& plan);

 private:
  struct Finding {
    int count = 0;
    RandomPlan first;
  };
  std::map<std::string, Finding> _found;
};
