/*
 * Applies the effects due before movement, carries out planned moves and leaves shadows on the
 * tiles their owners left. Move checks one action against the present state and notes a departure
 * if the pawn has the shadow trait. ApplyMovements goes through those departures after the last
 * move. FindPath supplies the route shown in the move event and has no say in whether a move is
 * allowed.
 */
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/duel_calculator.h"
#include "core/rules/path_finder.h"
#include "core/rules/turn.h"

namespace core {
namespace {

// A pawn that leaves a shadow where it stood.
struct Departure {
  // Kept from the move until the shadows are placed, as by then the pawn stands elsewhere.
  Pawn* pawn;
  Position from;
  const Spell* shadowSpell;
};
using Departures = base::SmallList<Departure, 4>;

void Move(Turn& turn, const GameAction& action, Departures& departures) {
  Pawn* pawn = turn.state.FindLivingPawn(action.PawnId);
  if (!pawn || pawn->IsMovementBlocked()) return;
  Position from = pawn->Position, to = action.TargetPosition;
  // A jump to a bomb mark ignores mobility but must still end on a valid tile.
  bool isJump = PathFinder::IsBombMarkMove(turn.state, *pawn, to);
  int mobility = pawn->EffectiveMobility();
  // A refused move changes nothing and sends no event.
  if (!isJump && from.DistanceTo(to) > mobility) return;
  if (!turn.state.IsValidPosition(to)) return;

  pawn->Position = to;
  turn.Emit([&] {
    // The search runs just when paths are wanted and the move is no jump.
    Tiles path = isJump ? Tiles{from, to} : turn.wantsPaths ? FindPath(turn.state, from, to) : Tiles();
    return MoveEvent{.PawnId = pawn->Id,
                     .From = from,
                     .To = to,
                     .Path = path,
                     .Mobility = mobility,
                     .PlayerId = pawn->PlayerId,
                     .IsBombMarkTeleport = isJump};
  });
  // A move onto the pawn's own tile is still reported but leaves no shadow.
  if (from == to) return;
  if (const Spell* shadowSpell = pawn->First(SpellTrait::LeavesShadowOnMove))
    departures.push_back({pawn, from, shadowSpell});
}

bool IsHeldByAlly(const GameState& state, Position tile, const Pawn& mover) {
  for (const Pawn& pawn : state.GetPawnsAt(tile))
    if (&pawn != &mover && state.AreAllies(pawn.PlayerId, mover.PlayerId)) return true;
  return false;
}

}  // namespace

void ApplyPreMovementEffects(Turn& turn) {
  for (const PlannedCast& cast : turn.casts) {
    const Spell* spell = cast.UsableSpell(SpellTrait::ActsBeforeMovement);
    if (!spell) continue;
    turn.log("[PreMovement] Applying self-effects of ", spell->Id, " to ", cast.caster->Id);
    ApplySelfStatusEffects(turn, *cast.caster, *spell);
  }
}

// Moves are not tested against each other: enemies on one tile are left to the duels. Shadows come after all
// moves, because an ally that steps onto the vacated tile prevents one.
void ApplyMovements(Turn& turn) {
  Departures departures;
  for (const GameAction& action : turn.Planned(ActionType::Move)) Move(turn, action, departures);
  for (const auto& [pawn, from, shadowSpell] : departures)
    if (!IsHeldByAlly(turn.state, from, *pawn)) LeaveShadowClone(turn, *pawn, from, *shadowSpell);
}

Tiles FindPath(const GameState& state, Position from, Position to) {
  // Breadth-first search. The set keeps its tiles in the order they were added and so serves as
  // the queue too, growing while the loop runs.
  TileSet reached{from};
  base::SmallList<int, 128> previous{-1};  // for each reached tile, the place of the one before it
  for (int i = 0; i < reached.size(); ++i) {
    Position tile = reached.begin()[i];
    if (tile == to) {
      Tiles path;
      // Walks back to the start, whose predecessor is -1. If tile 5 was reached from 2 and 2 from
      // 0, this collects 5, 2, 0, which is then reversed.
      for (int at = i; at >= 0; at = previous[at]) path.push_back(reached.begin()[at]);
      std::reverse(path.begin(), path.end());
      return path;
    }
    // Pawns are no obstacle here. A predecessor is stored just when Add took the tile, which keeps
    // the two lists in step.
    for (Position step : directions)
      if (state.IsValidPosition(tile + step) && reached.Add(tile + step)) previous.push_back(i);
  }
  // With no way through, the path is the straight pair of ends.
  return {from, to};
}

void LeaveShadowClone(Turn& turn, const Pawn& owner, Position origin, const Spell& spell) {
  // Dead shadows that are still in the list count too, so the number in the id goes on rising. A
  // second shadow of pawn p1 in turn 4 is p1_shadow_4_1.
  auto earlier = std::ranges::count_if(
      turn.state.Pawns, [&owner](const Pawn& pawn) { return pawn.IsShadow && pawn.SummonOwnerPawnId == owner.Id; });
  base::Name id =
      owner.Id.String() + "_shadow_" + std::to_string(turn.state.TurnNumber) + "_" + std::to_string(earlier);
  // The score is the owner's effective one, bonuses included, and no status effects are copied
  // along. Whatever the owner would drop, a shadow's drop is set to 1.
  turn.state.Pawns.push_back({.Id = id,
                              .Name = owner.Name,
                              .PlayerId = owner.PlayerId,
                              .TeamId = owner.TeamId,
                              .Class = owner.Class,
                              .SkinId = owner.SkinId,
                              .Position = origin,
                              .DuelScore = DuelCalculator::GetEffectiveDuelScore(owner),
                              .EnergyDropOverride = 1,
                              .IsSummon = true,
                              .SummonOwnerPawnId = owner.Id,
                              .IsShadow = true,
                              .IsAllyTargetable = false,
                              .Spells = owner.Spells.AvailableThefts(owner.Level, owner.StatusEffects)});
  // Enters the shadow among those alive at the start of the turn, though it appears in the middle
  // of it.
  turn.memory.aliveAtTurnStart.Add(id);
  turn.Emit([&] {
    return SummonEvent{
        .CasterId = owner.Id, .SpellId = spell.Id, .SummonPawnId = id, .SpawnPosition = origin, .IsShadow = true};
  });
}

}  // namespace core
