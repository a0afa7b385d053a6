#pragma once
// An opponent that hardly thinks: up to three of its pawns take energy, attack the weaker, or wander, and try a spell.

#include "base/random.h"
#include "core/model/game_state.h"
#include "core/planning/action_server.h"

namespace core {

class SimpleAI {
 public:
  explicit SimpleAI(base::Random random = base::Random()) : _random(random) {}

  // The planner must answer at once.
  PlayerActions GenerateActions(const GameState& state, base::Name playerId, IActionServer& planner);

  // The tiles at these distances, column by column.
  static std::vector<Position> GetPositionsInRange(Position origin, int range, int minRange, const GameState& state,
                                                   bool canTargetNonWalkable);
  static bool HasEnemySpawnPoints(const GameState& state, base::Name playerId);

 private:
  struct Turn {
    const GameState& state;
    IActionServer& planner;
    std::vector<const Pawn*> enemies;
    const Pawn* king;
  };
  void PlanPawn(const Turn& turn, const Pawn& pawn);
  Position ChooseDestination(const Turn& turn, const Pawn& pawn);
  bool TryEvolve(const Turn& turn, const Pawn& pawn);
  void CastSomething(const Turn& turn, const Pawn& pawn, Position from);
  std::optional<Position> ChooseTarget(const Turn& turn, const Spell& spell, Position from);

  base::Random _random;
};

}  // namespace core
