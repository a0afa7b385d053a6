// Phases without a body yet, so that a turn can already be resolved. Whoever writes one deletes its line here;
// the file goes with its last line.

#include "core/rules/action_validator.h"
#include "core/rules/spell_executor.h"
#include "core/rules/turn.h"

namespace core {

// spell_phase.cpp, spell_groups.cpp
void ExecuteSpells(Turn&, SpellDuelPhase) {}

// spell_casting.cpp, summons.cpp
void ApplySingleStatusEffect(Turn& turn, Pawn& pawn, const StatusEffect& effect) { ApplyStatusEffect(turn, pawn, effect); }
bool SpellExecutor::IsSameSummonType(base::Name pawnId, base::Name baseId) { return pawnId == baseId; }

// action_validator*.cpp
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
