/*
 * Boils the rival's pawns and, if there is one, its plan down to two sets of tiles and two single
 * tiles of the king. The constructor does all the work: held tiles come first, then the plan's
 * moves and casts in their order, then the passive charges. AddRelocation fills both sets, so
 * relocation tiles are planned positions, too. State and plan are not copied and must outlive the
 * object.
 */
#include "core/ai/rival_picture.h"

#include "core/model/spell.h"
#include "core/rules/spell_executor.h"
#include "core/rules/summon_charges.h"

namespace core {

RivalPicture::RivalPicture(const GameState& state, base::Name rivalId, const PlayerActions* plan)
    : _state(state), _plan(plan), _king(state.GetKing(rivalId)) {
  for (const Pawn& pawn : state.GetPlayerPawns(rivalId)) _plannedPositions.Add(pawn.Position);
  if (plan)
    for (const GameAction& action : plan->Actions) {
      if (action.Type == ActionType::Move) {
        AddRelocation(action.TargetPosition);
        if (_king && action.PawnId == _king->Id && !_kingMove) _kingMove = action.TargetPosition;
      } else if (action.Type == ActionType::CastSpell) {
        ReadCast(action);
      }
    }
  // Passive charges need no cast, so they are read even without a plan.
  for (const Pawn& pawn : state.GetPlayerPawns(rivalId))
    if (const Spell* charge = pawn.IsSummon ? nullptr : pawn.First(SpellTrait::PassiveSummonCharge))
      AddCharge(pawn, *charge);
}

// Needs a plan, which holds because only the reading of casts comes here. Of several moves the
// last one counts.
Position RivalPicture::StartOf(const Pawn& pawn) const {
  Position start = pawn.Position;
  for (const GameAction& action : _plan->Actions)
    if (action.Type == ActionType::Move && action.PawnId == pawn.Id) start = action.TargetPosition;
  return start;
}

void RivalPicture::ReadCast(const GameAction& cast) {
  const Pawn* caster = _state.FindPawn(cast.PawnId);
  const Spell* spell = caster ? caster->FindAvailableSpellById(cast.SpellId) : nullptr;
  if (!spell) return;
  if (spell->CasterMovesToTarget) {
    AddRelocation(StartOf(*caster));
    AddRelocation(cast.TargetPosition);
  }
  if (spell->IsSummonCharge) AddCharge(*caster, *spell);
  if (spell->Type == SpellType::Summon && spell->SummonPawnId.value_or(base::Name()))
    ReadSummon(*caster, *spell, cast.TargetPosition);
  if (spell->Type == SpellType::Swap) ReadSwap(*caster, cast.TargetPosition);
}

void RivalPicture::ReadSummon(const Pawn& caster, const Spell& spell, Position target) {
  for (const Pawn& pawn : _state.LivingPawns())  // one of them may be moved instead
    if (SpellExecutor::IsSummonOf(pawn, caster.PlayerId, spell)) AddRelocation(pawn.Position);
  AddRelocation(target);
}

// If the caster walks from (2,3) to (2,4) and targets its king on (5,5), the king's swap tile is
// (2,4). Pawns are looked up where their moves bring them, so a king that walks onto the target
// counts as well.
void RivalPicture::ReadSwap(const Pawn& caster, Position target) {
  AddRelocation(StartOf(caster));
  AddRelocation(target);
  for (const Pawn& pawn : _state.GetPlayerPawns(caster.PlayerId)) {
    if (StartOf(pawn) != target) continue;
    if (pawn.IsKing) _kingSwapTile = StartOf(caster);
    return;
  }
}

void RivalPicture::AddCharge(const Pawn& caster, const Spell& spell) {
  std::span<const PlayerActions> plans;
  if (_plan) plans = {_plan, 1};
  for (const SummonChargeMove& move : ComputeSummonChargeMoves(_state, plans, caster, spell).Moves)
    AddRelocation(move.To);
}

void RivalPicture::AddRelocation(Position tile) {
  _plannedPositions.Add(tile);
  _relocationTiles.Add(tile);
}

}  // namespace core
