/*
 * Aims a plan's ally spells anew and decides whether its pawns can get to where the plan sends
 * them. `IsPlayable` goes through it in order: new aims, final tiles, the rules, then whether the
 * moves can be queued. Steps and dashes both count as moves, and `TakeMoves` reports dashes last,
 * so the last tile reported for a pawn is its final one.
 */
#include "core/ai/plan_checks.h"

#include "core/model/spell.h"
#include "core/rules/planned_turn.h"

namespace core {
namespace {

// Calls with each pawn that moves and its tile. A dash comes after the step.
template <class Take>
void TakeMoves(const GameState& state, const PlayerActions& plan, Take take) {
  for (const GameAction& action : plan.Actions)
    if (action.Type == ActionType::Move) take(action.PawnId, action.TargetPosition);
  AnyCast(state, plan.Actions, [&](const ActionValidator::AimedSpell& cast) {
    if (cast.Spell->CasterMovesToTarget) take(cast.Caster->Id, cast.Action->TargetPosition);
    return false;
  });
}

Movers FindMovers(const GameState& state, const PlayerActions& plan) {
  Movers movers;
  TakeMoves(state, plan, [&](base::Name pawnId, Position tile) {
    // Each pawn has one entry, and a later tile replaces an earlier one: a step to (2, 3) and a
    // dash to (2, 5) leave (2, 5). `IsQueueable` fills in `from`.
    auto known = std::ranges::find(movers, pawnId, &Mover::id);
    if (known == movers.end()) movers.push_back({pawnId, tile});
    else known->to = tile;
  });
  return movers;
}

// A summon that runs, or that a cast may put elsewhere.
bool MayBeMoved(const GameState& state, const PlayerActions& plan, const Pawn& pawn) {
  return AnyCast(state, plan.Actions, [&](const ActionValidator::AimedSpell& cast) {
    if (cast.Spell->IsSummonCharge && pawn.IsSummon && pawn.SummonOwnerPawnId == cast.Caster->Id) return true;
    base::Name summoned =
        cast.Spell->Type == SpellType::Summon ? cast.Spell->SummonPawnId.value_or(base::Name()) : base::Name();
    // The id of a summon is made of player and pawn: when player `p1` calls `wolf`, the standing
    // pawn `p1_wolf` matches.
    return summoned && pawn.Id.Text() == plan.PlayerId.String() + "_" + summoned.String();
  });
}

}  // namespace

void FollowAllyMoves(const GameState& state, PlayerActions& plan) {
  for (GameAction& cast : plan.Actions) {
    const Pawn* caster = cast.Type == ActionType::CastSpell ? state.FindPawn(cast.PawnId) : nullptr;
    const Spell* spell = caster ? caster->FindAvailableSpellById(cast.SpellId) : nullptr;
    if (!spell || !spell->AllyTargetOnly || spell->SelfTarget) continue;
    for (const Pawn& ally : state.GetPawnsAt(cast.TargetPosition)) {
      if (&ally == caster || ally.PlayerId != caster->PlayerId) continue;
      // A spell aimed at an ally on (3, 3) who steps to (4, 3) is turned to (4, 3). Without a step
      // it keeps its target.
      if (const GameAction* move = FindMove(plan.Actions, ally.Id)) cast.TargetPosition = move->TargetPosition;
      break;
    }
  }
}

bool HasAlliedCollisions(const GameState& state, const PlayerActions& plan) {
  struct Stand {
    base::Name pawnId;
    Position tile;
  };
  base::SmallList<Stand, 16> stands;
  for (const Pawn& pawn : state.GetPlayerPawns(plan.PlayerId)) stands.push_back({pawn.Id, pawn.Position});
  // Later tiles overwrite earlier ones and only the final ones are compared, so two pawns that
  // change places do not collide here.
  TakeMoves(state, plan, [&](base::Name pawnId, Position tile) {
    for (Stand& stand : stands)
      if (stand.pawnId == pawnId) stand.tile = tile;
  });
  for (auto one = stands.begin(); one != stands.end(); ++one)
    for (auto other = one + 1; other != stands.end(); ++other)
      if (one->tile == other->tile) return true;
  return false;
}

bool IsQueueable(const GameState& state, const PlayerActions& plan) {
  Movers movers = FindMovers(state, plan);
  if (movers.empty()) return true;
  auto isTarget = [&movers](Position tile) { return std::ranges::find(movers, tile, &Mover::to) != movers.end(); };
  // Movers get their starting tile here. A pawn that stays on a mover's target spoils the plan,
  // unless it is a summon that may be elsewhere by then.
  for (const Pawn& pawn : state.GetPlayerPawns(plan.PlayerId)) {
    auto mover = std::ranges::find(movers, pawn.Id, &Mover::id);
    if (mover != movers.end()) mover->from = pawn.Position;
    else if (isTarget(pawn.Position) && !MayBeMoved(state, plan, pawn)) return false;
  }
  return CanMoveOneByOne(state, movers, isTarget);
}

bool IsPlayable(const GameState& state, PlayerActions& plan) {
  // This comes first because the checks have to see the new targets. The plan stays changed even
  // when the answer is false.
  FollowAllyMoves(state, plan);
  return !HasAlliedCollisions(state, plan) && ActionValidator().ValidateActions(state, plan) &&
         IsQueueable(state, plan);
}

}  // namespace core
