#include "core/rules/action_validator.h"

namespace core {

ValidationResult ActionValidator::TryQueue(const GameState& state, base::Name playerId, Plan& plan,
                                           GameAction action) const {
  if (auto alone = ValidateAction(state, playerId, action); !alone) return alone;
  if (auto planned = ValidateActionInContext(state, playerId, action, plan); !planned) return planned;
  if (auto turn = CheckQueueKeepsTurnSubmittable(state, playerId, plan, action); !turn) return turn;
  QueueAction(state, plan, action);
  return ValidationResult::Success();
}

}  // namespace core
