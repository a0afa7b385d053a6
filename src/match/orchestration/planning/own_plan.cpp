#include "match/orchestration/planning/own_plan.h"

#include <algorithm>

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"

namespace match {

using core::ActionType, core::ActionValidator, core::GameAction, core::Spell, core::SpellExecutor;

OwnPlan::OwnPlan(const MatchSession& match) : _state(*match.CurrentState()), _playerId(match.localPlayerId) {
  std::span<const GameAction> pending = match.PendingActions();
  _actions.assign(pending.begin(), pending.end());
}

// --- tiles ------------------------------------------------------------------------------------------------------

const Pawn* OwnPlan::MoverTo(Position tile) const {
  for (const GameAction& action : _actions)
    if (action.Type == ActionType::Move && action.TargetPosition == tile) return _state.FindLivingPawn(action.PawnId);
  return nullptr;
}

bool OwnPlan::HasAllyAt(Position tile, const Pawn& caster) const {
  for (const Pawn& pawn : _state.GetPlayerPawns(_playerId))
    if (pawn.Id != caster.Id && TileOf(pawn) == tile) return true;
  return false;
}

core::TileSet OwnPlan::OccupiedTiles(std::span<const Name> ignored) const {
  auto counts = [ignored](Name pawnId) { return std::ranges::find(ignored, pawnId) == ignored.end(); };
  std::vector<Step> steps = SummonSteps();
  core::TileSet occupied;
  for (const Pawn& pawn : _state.GetPlayerPawns(_playerId)) {
    if (!counts(pawn.Id)) continue;
    auto step = std::ranges::find(steps, &pawn, &Step::pawn);
    occupied.Add(step != steps.end() ? step->to : TileOf(pawn));
  }
  for (const GameAction& action : _actions) {
    if (!counts(action.PawnId)) continue;
    const Spell* spell = SpellOf(action);
    if (action.Type == ActionType::Resurrect || (spell && (spell->CasterMovesToTarget || spell->Type == core::SpellType::Summon)))
      occupied.Add(action.TargetPosition);
  }
  return occupied;
}

bool OwnPlan::IsFreeForRevival(Position tile) const {
  if (!_state.IsValidPosition(tile) || MoverTo(tile)) return false;
  for (const Pawn& pawn : _state.GetPawnsAt(tile))
    if (IsOwn(pawn) && TileOf(pawn) == tile) return false;
  return true;
}

// --- spells -----------------------------------------------------------------------------------------------------

const Spell* OwnPlan::SpellOf(const GameAction& action) const {
  const Pawn* caster = action.Type == ActionType::CastSpell ? _state.FindPawn(action.PawnId) : nullptr;
  return caster ? caster->FindAvailableSpellById(action.SpellId) : nullptr;
}

bool OwnPlan::IsInRange(const Pawn& caster, const Spell& spell, Position tile) const {
  int distance = TileOf(caster).DistanceTo(tile);
  return distance >= spell.MinRange && distance <= spell.Range;
}

bool OwnPlan::MayTarget(const Pawn& caster, const Spell& spell, Position tile) const {
  if (!(spell.CanTargetNonWalkable ? _state.IsInBounds(tile) : _state.IsValidPosition(tile))) return false;
  return IsInRange(caster, spell, tile) && (!spell.AllyTargetOnly || HasAllyAt(tile, caster));
}

std::vector<OwnPlan::Step> OwnPlan::SummonSteps() const {
  std::vector<Step> steps;
  for (const GameAction& action : _actions)
    if (const Pawn* summon = RelocatedBy(action)) steps.push_back({summon, action.TargetPosition});
  for (const Charge& charge : Charges()) {
    const Pawn* summon = _state.FindPawn(charge.SummonId);
    if (std::ranges::find(steps, summon, &Step::pawn) == steps.end()) steps.push_back({summon, charge.To});
  }
  return steps;
}

const Pawn* OwnPlan::RelocatedBy(const GameAction& cast) const {
  const Spell* spell = SpellOf(cast);
  if (!spell || spell->Type != core::SpellType::Summon || !spell->SummonPawnId) return nullptr;
  return SpellExecutor::FindSummonToRelocate(_state, _state.RequirePawn(cast.PawnId), *spell, cast.TargetPosition,
                                             [this](const Pawn& pawn) {
    auto charge = std::ranges::find(Charges(), pawn.Id, &Charge::SummonId);
    return charge == Charges().end() ? pawn.Position : charge->To;
  });
}

const std::vector<OwnPlan::Charge>& OwnPlan::Charges() const {
  if (!_charges) _charges = ActionValidator::ChargeDestinations(_state, _playerId, _actions);
  return *_charges;
}

// --- edits ------------------------------------------------------------------------------------------------------

bool OwnPlan::HasCollision(core::Plan actions) const {
  return !ActionValidator::CheckFinalPositionCollisions(_state, {_playerId, std::move(actions)}).IsValid;
}

bool OwnPlan::CollidesWith(const GameAction& proposed) const {
  core::Plan actions = _actions;
  std::erase_if(actions, [&](const GameAction& old) { return old.PawnId == proposed.PawnId && old.Type == proposed.Type; });
  actions.push_back(proposed);
  return HasCollision(std::move(actions));
}

bool OwnPlan::CollidesWithout(Name pawnId) const {
  core::Plan actions = _actions;
  std::erase_if(actions, [pawnId](const GameAction& old) { return old.PawnId == pawnId; });
  return HasCollision(std::move(actions));
}

bool OwnPlan::IsEnterableWithout(Name pawnId) const {
  core::PlayerActions remaining{_playerId, {}};
  ActionValidator::BuildCancelledActions(_state, _actions, pawnId, remaining.Actions);
  return ActionValidator::CheckHumanEnterable(_state, remaining).IsValid;
}

}  // namespace match
