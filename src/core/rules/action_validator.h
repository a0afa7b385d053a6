#pragma once
// Says whether planned actions may be submitted, and in one French sentence why not. Checks read the state and
// never change it.

#include <optional>
#include <string>
#include <vector>

#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/sendable_enemy.h"
#include "core/rules/validation_result.h"

namespace core {

using Plan = std::vector<GameAction>;  // one player's, in the order in which they were planned

class ActionValidator {
 public:
  static constexpr int MaxMovesPerTurn = 3;
  bool EnforceHumanEnterable = true;  // the whole-turn check also wants moves that can be entered one by one

  // --- one action, alone and against the planned turn ---
  ValidationResult ValidateAction(const GameState& state, base::Name playerId, const GameAction& action) const;
  // Aims a self-targeted spell at its caster's planned position.
  ValidationResult ValidateActionInContext(const GameState& state, base::Name playerId, GameAction& action,
                                           const Plan& plan) const;
  static ValidationResult ValidateSpellInContext(const GameState& state, base::Name playerId, GameAction& action,
                                                 const Plan& plan);
  static bool IsWithinSpellRange(const Spell& spell, Position from, Position to);

  // --- the whole turn ---
  // May rewrite the targets of self-targeted spells in the plan.
  ValidationResult ValidateActions(const GameState& state, PlayerActions& plan) const;
  static ValidationResult CheckFinalPositionCollisions(const GameState& state, const PlayerActions& plan);
  static ValidationResult CheckHumanEnterable(const GameState& state, const PlayerActions& plan);

  // --- editing a plan ---
  // Queues an accepted action and gives the actions that it removed.
  static Plan QueueAction(const GameState& state, Plan& plan, const GameAction& action);
  // What a planner does with a new action: all checks, and then the queue. The plan stays as it is on a refusal.
  ValidationResult TryQueue(const GameState& state, base::Name playerId, Plan& plan, GameAction action) const;
  // The same for all actions of a pawn that are taken back.
  ValidationResult TryCancel(const GameState& state, base::Name playerId, Plan& plan, base::Name pawnId) const;
  static Plan ApplyDedup(Plan& plan, const GameAction& action);
  static ValidationResult BuildCancelledActions(const GameState& state, const Plan& plan, base::Name pawnId,
                                                Plan& remaining);
  // An edit may not turn a plan that could be submitted into one that cannot.
  ValidationResult KeepsTurnSubmittable(const GameState& state, base::Name playerId, const Plan& before,
                                        const Plan& after) const;
  ValidationResult CheckQueueKeepsTurnSubmittable(const GameState& state, base::Name playerId, const Plan& plan,
                                                  const GameAction& action) const;

  // --- questions about a plan ---
  struct ReservedEnergyBreakdown {
    int Evolve = 0, Resurrect = 0, Spell = 0, SendEnemy = 0;
    int Total() const { return Evolve + Resurrect + Spell + SendEnemy; }
  };
  static ReservedEnergyBreakdown ComputeReservedEnergyBreakdown(const GameState& state, const Plan& plan,
                                                                std::span<const TDSendableEnemy> catalogue = {});
  static int ComputeReservedEnergy(const GameState& state, const Plan& plan,
                                   std::span<const TDSendableEnemy> catalogue = {});

  struct AimedSpell {
    const GameAction* Action;
    const Pawn* Caster;
    const core::Spell* Spell;
  };
  static std::vector<AimedSpell> FindSpellsAimedAtPawn(const GameState& state, const Plan& plan, const Pawn& pawn);
  static Position PlannedPosition(const Pawn& pawn, const Plan& plan);
  static std::optional<base::Name> GetActiveChampionId(const GameAction& action);
  static int CountActiveChampions(const Plan& plan);

  struct ChargeDestination {
    base::Name SummonId;
    Position To;
  };
  static std::vector<ChargeDestination> ChargeDestinations(const GameState& state, base::Name playerId,
                                                           const Plan& plan);
  static bool IsSummonBeingMoved(const GameState& state, const Plan& plan, const Pawn& summon);
  static bool HasPendingDashTo(const GameState& state, const Plan& plan, std::optional<base::Name> excluded,
                               Position tile);
  static bool HasPendingResurrectAt(const Plan& plan, Position tile);
  static bool HasPendingSummonAt(const GameState& state, const Plan& plan, std::optional<base::Name> excluded,
                                 Position tile);
  static bool IsRepeatedDelayedTarget(const GameState& state, base::Name casterId, const Spell& spell, Position tile);
};

}  // namespace core
