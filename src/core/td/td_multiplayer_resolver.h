#pragma once
// Resolves one turn of a tower-defence versus match: income, purchases, every board on its own, the bought enemies, and
// who is out.

#include <functional>

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/multiboard_state.h"
#include "core/rules/turn_resolver.h"

namespace core {

using PlansByPlayer = base::OrderedMap<PlayerActions, base::Name>;  // with the player's own pawn ids

class TDMultiplayerResolver {
 public:
  explicit TDMultiplayerResolver(base::Random random = base::Random()) : _random(random) {}

  MultiboardTurnResult Resolve(const MultiboardGameState& state, const PlansByPlayer& allPlayerActions);

  // Plans the enemies of one board. Without it they stand still.
  std::function<PlayerActions(const GameState& board, base::Name enemyPlayerId)> GenerateEnemyAI;
  // Makes the pawn of a received enemy, or none. Without it all are alike.
  std::function<std::optional<Pawn>(base::Name enemyId, base::Name enemyPlayerId, Position tile)> CreateEnemyPawn;
  // The tiles where enemies may appear. Without it the free ones of the last three rows.
  std::function<std::vector<Position>(const GameState& board)> GetSpawnPositions;

  static std::vector<Position> GetDefaultSpawnPositions(const GameState& board);
  // On a board its owner is "player1": ids of the owner's pawns begin so, too.
  static base::Name RemapPawnId(base::Name pawnId, base::Name playerId);

 private:
  TurnResolver _turnResolver;
  base::Random _random;
};

}  // namespace core
