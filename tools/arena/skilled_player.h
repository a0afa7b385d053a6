#pragma once
// The player that others are measured with. It weighs some forty plans of each side against each other, looks one turn
// ahead, and mixes its choices, so that nobody can learn them. It sees what a player in its seat sees.

#include "base/random.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"
#include "position_judge.h"

namespace arena {

class SkilledPlayer {
 public:
  explicit SkilledPlayer(base::Random random);
  core::PlayerActions Think(const core::GameState& state, base::Name playerId);
  // As if the other one slept.
  core::PlayerActions ThinkCarelessly(const core::GameState& state, base::Name playerId);
  core::PlayerActions ThinkByRecipe(const core::GameState& state, base::Name playerId);  // but never leaves his king

 private:
  using Plans = std::vector<core::PlayerActions>;
  struct Seats {
    core::GameState view;
    base::Name own, other;
  };
  static Seats Look(const core::GameState& state, base::Name playerId);
  Plans MakePlans(const Seats& seats, base::Name playerId, int count);
  double Judge(const Seats& seats, const core::PlayerActions& plan, const core::PlayerActions& reply);  // for the plan
  Plans ChooseBest(const Seats& seats, const Plans& plans, const Plans& replies, std::size_t count);
  std::size_t Mix(const std::vector<std::vector<double>>& values);

  base::Random _random;
  core::ActionValidator _validator;
  core::TurnResolver _resolver;
  core::TurnResult _result;
  PositionJudge _judge;
};

}  // namespace arena
