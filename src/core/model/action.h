#pragma once
// What a player plans for one turn.

#include <optional>
#include <vector>

#include "base/name.h"
#include "core/model/position.h"

namespace core {

enum class ActionType { Move, CastSpell, Resurrect, Evolve, SendEnemy };
ENUM(ActionType, Move, CastSpell, Resurrect, Evolve, SendEnemy)

struct GameAction {
  ActionType Type = ActionType::Move;
  base::Name PawnId;
  Position TargetPosition = Position::None;
  std::optional<base::Name> SpellId;       // of a cast; the enemy's id when one is sent
  std::optional<base::Name> TargetPawnId;  // the pawn to revive or to evolve

  bool HasTargetPosition() const { return !TargetPosition.IsNone(); }
  FIELDS(GameAction, Type, PawnId, TargetPosition, HasTargetPosition, SpellId, TargetPawnId)
};

// The order of the actions is the order in which they were planned; several rules depend on it.
struct PlayerActions {
  base::Name PlayerId;
  std::vector<GameAction> Actions;

  std::vector<GameAction> Movements() const;
  std::vector<GameAction> Spells() const;
  std::vector<GameAction> KingActions() const;  // revivals and evolutions
  FIELDS(PlayerActions, PlayerId, Actions, Movements, Spells, KingActions)
};

}  // namespace core
