// Phases without a body yet, so that a turn can already be resolved. Whoever writes one deletes its line here;
// the file goes with its last line.

#include "core/rules/action_validator.h"

namespace core {

// action_validator*.cpp
bool ActionValidator::IsWithinSpellRange(const Spell& spell, Position from, Position to) {
  int distance = from.DistanceTo(to);
  return spell.MinRange <= distance && distance <= spell.Range;
}
ValidationResult ActionValidator::ValidateAction(const GameState&, base::Name, const GameAction&) const { return {}; }
ValidationResult ActionValidator::ValidateActionInContext(const GameState&, base::Name, GameAction&, const Plan&) const {
  return {};
}
ValidationResult ActionValidator::ValidateActions(const GameState&, PlayerActions&) const { return {}; }
ValidationResult ActionValidator::CheckQueueKeepsTurnSubmittable(const GameState&, base::Name, const Plan&,
                                                                 const GameAction&) const {
  return {};
}
Plan ActionValidator::QueueAction(const GameState&, Plan& plan, const GameAction& action) {
  plan.push_back(action);
  return {};
}

}  // namespace core
