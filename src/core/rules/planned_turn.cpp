// Questions about a planned turn.
#include "core/rules/planned_turn.h"

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"
#include "core/rules/summon_charges.h"

namespace core {

// --- champions ------------------------------------------------------------------------------------------

std::optional<base::Name> ActionValidator::GetActiveChampionId(const GameAction& action) {
  switch (action.Type) {
    case ActionType::Move:
    case ActionType::CastSpell:
    case ActionType::Resurrect: return action.PawnId;
    // Evolving counts for the pawn that evolves; PawnId stands in when no target is named.
    case ActionType::Evolve: return action.TargetPawnId.value_or(base::Name()) ? *action.TargetPawnId : action.PawnId;
    default: return std::nullopt;
  }
}

int ActionValidator::CountActiveChampions(const Plan& plan) {
  base::SmallList<base::Name, 8> champions;
  for (const GameAction& action : plan) {
    base::Name champion = GetActiveChampionId(action).value_or(base::Name());
    // A pawn counts once however much it does: a Move and a CastSpell by A with an Evolve on B
    // give 2.
    if (champion && std::ranges::find(champions, champion) == champions.end()) champions.push_back(champion);
  }
  return static_cast<int>(champions.size());
}

Position ActionValidator::PlannedPosition(const Pawn& pawn, const Plan& plan) {
  const GameAction* move = FindMove(plan, pawn.Id);
  return move ? move->TargetPosition : pawn.Position;
}

std::vector<ActionValidator::AimedSpell> ActionValidator::FindSpellsAimedAtPawn(const GameState& state,
                                                                                const Plan& plan, const Pawn& pawn) {
  // Allies aim at the tile where the plan puts the pawn, which is its present one only if no move
  // is planned.
  return FindSpellsAimedAt(state, plan, pawn, PlannedPosition(pawn, plan));
}

std::vector<ActionValidator::AimedSpell> FindSpellsAimedAt(const GameState& state, const Plan& plan, const Pawn& pawn,
                                                           Position tile) {
  std::vector<ActionValidator::AimedSpell> aimed;
  // The callback returns false throughout, so that AnyCast goes on past a match and visits every
  // usable cast. The collected Action pointers lead into the plan and hold only while it isn't
  // resized or destroyed.
  AnyCast(state, plan, [&](const ActionValidator::AimedSpell& cast) {
    bool isByFriend = cast.Caster->Id != pawn.Id && cast.Caster->PlayerId == pawn.PlayerId;
    bool wantsAlly = cast.Spell->AllyTargetOnly && !cast.Spell->SelfTarget;
    if (isByFriend && wantsAlly && cast.Action->TargetPosition == tile) aimed.push_back(cast);
    return false;
  });
  return aimed;
}

// --- energy ---------------------------------------------------------------------------------------------

ActionValidator::ReservedEnergyBreakdown ActionValidator::ComputeReservedEnergyBreakdown(
    const GameState& state, const Plan& plan, std::span<const TDSendableEnemy> catalogue) {
  ReservedEnergyBreakdown reserved;
  for (const GameAction& action : plan) {
    const Pawn* actor = state.FindPawn(action.PawnId);
    const Pawn* target = state.FindPawn(action.TargetPawnId);
    if (action.Type == ActionType::CastSpell && actor && action.SpellId) {
      const Spell* spell = actor->Spells.Find(*action.SpellId);
      // A negative cost counts as 0, so that it can't offset what other actions reserve.
      if (spell) reserved.Spell += std::max(0, spell->EnergyCost);
    } else if (action.Type == ActionType::Resurrect && target && !(actor && RevivesForFree(*actor))) {
      // The revived pawn sets the price. It is also due when the reviver is missing or is a king,
      // as only RevivesForFree waives it.
      reserved.Resurrect += target->RespawnCost;
    } else if (action.Type == ActionType::Evolve && target) {
      reserved.Evolve += target->NextEvolutionCost();
    } else if (action.Type == ActionType::SendEnemy) {
      // An enemy missing from the catalogue reserves nothing, and sending the same one twice
      // reserves its cost twice.
      auto enemy = std::ranges::find(catalogue, action.SpellId, &TDSendableEnemy::EnemyId);
      if (enemy != catalogue.end()) reserved.SendEnemy += enemy->SendCost;
    }
  }
  return reserved;
}

int ActionValidator::ComputeReservedEnergy(const GameState& state, const Plan& plan,
                                           std::span<const TDSendableEnemy> catalogue) {
  return ComputeReservedEnergyBreakdown(state, plan, catalogue).Total();
}

// --- summons --------------------------------------------------------------------------------------------

// A passive charge runs every turn, another only when it is planned.
static const Spell* FindChargeSpell(const Plan& plan, const Pawn& caster) {
  if (!caster.Spells.MayHave(SpellTrait::SummonCharge)) return nullptr;
  // Returned before the plan is read, so a passive charge wins over a planned one.
  if (const Spell* charge = caster.First(SpellTrait::PassiveSummonCharge)) return charge;
  for (const GameAction& action : plan) {
    if (action.Type != ActionType::CastSpell || action.PawnId != caster.Id) continue;
    const Spell* spell = caster.FindAvailableSpellById(action.SpellId);
    if (spell && spell->IsSummonCharge) return spell;
  }
  return nullptr;
}

std::vector<ActionValidator::ChargeDestination> ActionValidator::ChargeDestinations(const GameState& state,
                                                                                    base::Name playerId,
                                                                                    const Plan& plan) {
  std::vector<ChargeDestination> destinations;
  for (const Pawn& caster : state.GetPlayerPawns(playerId)) {
    // Summons are passed over as casters; they appear only as the pawns that a charge moves.
    const Spell* charge = caster.IsSummon ? nullptr : FindChargeSpell(plan, caster);
    if (!charge) continue;
    // The computation takes a span of players' actions, here a view of this single object, which
    // has to live until the call returns.
    PlayerActions actions{playerId, plan};
    for (const SummonChargeMove& move : ComputeSummonChargeMoves(state, {&actions, 1}, caster, *charge).Moves)
      destinations.push_back({move.Summon->Id, move.To});
  }
  return destinations;
}

// By its owner's charge, or because a cast at the limit moves it instead of making another.
bool ActionValidator::IsSummonBeingMoved(const GameState& state, const Plan& plan, const Pawn& summon) {
  const Pawn* owner = summon.IsSummon ? state.FindPawn(summon.SummonOwnerPawnId) : nullptr;
  if (!owner) return false;
  // A passive charge counts only if its computed moves include this summon, whereas a planned
  // charge below counts for any summon of the owner.
  if (owner->IsAlive && owner->Has(SpellTrait::PassiveSummonCharge))
    for (const ChargeDestination& destination : ChargeDestinations(state, owner->PlayerId, plan))
      if (destination.SummonId == summon.Id) return true;
  return AnyCast(state, plan, [&](const AimedSpell& cast) {
    // Pawns are compared by address, here and for the relocated summon, so the summon passed in
    // must be the state's own object and not a copy.
    if (cast.Caster != owner) return false;
    if (cast.Spell->IsSummonCharge) return true;
    return cast.Spell->Type == SpellType::Summon &&
           SpellExecutor::FindSummonToRelocate(state, *owner, *cast.Spell, cast.Action->TargetPosition) == &summon;
  });
}

// --- moves ----------------------------------------------------------------------------------------------

// Until only those wait that will never get onto their target.
static void LetLeave(Movers& movers) {
  // Only another mover that still waits on the target tile holds one back. Pawns outside the list
  // aren't seen here, and a mover doesn't block itself.
  auto hasToWait = [&movers](const Mover& mover) {
    return std::ranges::any_of(movers, [&mover](const Mover& other) {
      return other.isWaiting && other.id != mover.id && other.from == mover.to;
    });
  };
  // Passes repeat until one frees nobody. With A going from (1,0) to (2,0) and B, listed after it,
  // from (2,0) to (3,0), the first pass frees B, the second A, and the third ends the loop. Two
  // pawns that swap tiles stay waiting, and so does whoever queues behind them.
  for (bool isSettled = false; !isSettled;) {
    isSettled = true;
    for (Mover& mover : movers)
      if (mover.isWaiting && !hasToWait(mover)) mover.isWaiting = isSettled = false;
  }
}

bool CanMoveOneByOne(const GameState& state, Movers movers, const std::function<bool(Position)>& isClaimed) {
  // The list was passed by value, so clearing the flags here doesn't reach the caller.
  LetLeave(movers);
  auto canStepAside = [&](const Mover& mover) {
    // A mover that is already free, or whose pawn isn't alive, gives null and can't be the one
    // that steps aside.
    const Pawn* pawn = mover.isWaiting ? state.FindLivingPawn(mover.id) : nullptr;
    return pawn && std::ranges::any_of(PathFinder::GetMoveTiles(state, *pawn),
                                       [&](Position tile) { return !state.GetPawnAt(tile) && !isClaimed(tile); });
  };
  // In a swap of A and B, A steps onto a free tile, B moves over, and A then takes the tile that B
  // left.
  return std::ranges::none_of(movers, &Mover::isWaiting) || std::ranges::any_of(movers, canStepAside);
}

// --- tiles ----------------------------------------------------------------------------------------------

bool ActionValidator::HasPendingDashTo(const GameState& state, const Plan& plan, std::optional<base::Name> excluded,
                                       Position tile) {
  return AnyCast(state, plan, [&](const AimedSpell& cast) {
    // An empty excluded value differs from every PawnId, so in that case no pawn's dash is left
    // out.
    return cast.Spell->CasterMovesToTarget && cast.Action->TargetPosition == tile && cast.Action->PawnId != excluded;
  });
}

bool ActionValidator::HasPendingResurrectAt(const Plan& plan, Position tile) {
  return std::ranges::any_of(plan, [tile](const GameAction& action) {
    // A Resurrect planned without a position claims no tile, so it has to be ruled out before the
    // tiles are compared.
    return action.Type == ActionType::Resurrect && action.HasTargetPosition() && action.TargetPosition == tile;
  });
}

bool ActionValidator::HasPendingSummonAt(const GameState& state, const Plan& plan, std::optional<base::Name> excluded,
                                         Position tile) {
  return AnyCast(state, plan, [&](const AimedSpell& cast) {
    // The cast counts by its target tile alone, whether it would make a new summon or relocate
    // one.
    return cast.Spell->Type == SpellType::Summon && cast.Action->TargetPosition == tile &&
           cast.Action->PawnId != excluded;
  });
}

bool ActionValidator::IsRepeatedDelayedTarget(const GameState& state, base::Name casterId, const Spell& spell,
                                              Position tile) {
  // Outside tower defense, or for a spell without a delay, nothing counts as a repeat, whatever is
  // pending.
  if (!state.IsTowerDefense || spell.Delay <= 0) return false;
  return std::ranges::any_of(state.PendingDelayedSpells, [&](const PendingDelayedSpell& pending) {
    // Caster, spell and tile must all match: the same spell from another pawn onto this tile is no
    // repeat.
    return pending.CasterId == casterId && pending.SpellId == spell.Id && pending.TargetPosition == tile;
  });
}

}  // namespace core
