// Phases without a body yet, so that a turn can already be resolved. Whoever writes one deletes its line here;
// the file goes with its last line.

#include "core/rules/action_validator.h"
#include "core/rules/draw_tiebreak.h"
#include "core/rules/turn.h"

namespace core {

// movement.cpp
void ApplyPreMovementEffects(Turn&) {}
void ApplyMovements(Turn&) {}

// duels.cpp
void ResolveDuels(Turn&) {}
void SyncShadowDuelScores(GameState&) {}

// evolution.cpp, revival.cpp
void ExecuteEvolveActions(Turn&) {}
void ExecuteResurrectActions(Turn&) {}

// deaths.cpp
void ProcessDeaths(Turn&) {}
void ProcessEndOfTurnKills(Turn&) {}

// energy.cpp
void CollectEnergy(Turn&) {}
void GainEnergyIncome(Turn&) {}
void UpdateTileEffects(GameState&) {}

// win_conditions.cpp
void CheckWinCondition(Turn&) {}

// spell_phase.cpp, spell_groups.cpp
void ExecuteSpells(Turn&, SpellDuelPhase) {}

// status_effects.cpp
void EnsurePassiveSpellEffects(GameState&) {}
void TickStatusEffects(Turn&) {}
void TickCCStatusEffects(Turn&) {}
void CleanupExpiredEffects(Turn&) {}

// passive_auras.cpp
void ProcessPassiveAuras(Turn&) {}
void ApplyStartOfTurnAuras(Turn&) {}
void ApplyCleanseAuras(Turn&) {}
void ApplyAllyShieldAuras(Turn&) {}

// summon_auras.cpp, marks.cpp
void ProcessSummonAuras(Turn&) {}
void ProcessPredatorMarks(Turn&) {}
void ClearOrphanPredatorMarks(Turn&) {}
void ClearOrphanBombMarks(Turn&) {}

// summon_charges.cpp
void ProcessSummonCharges(Turn&) {}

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
