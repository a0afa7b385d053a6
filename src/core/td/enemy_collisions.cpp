// Pawns of one plan must not end on the same tile.
#include <tuple>

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/td/enemy_turn.h"

namespace core {
namespace {

struct Stand {
  const Pawn* pawn;
  Position tile;  // where it will be
};

bool IsDash(const Pawn& pawn, const GameAction* cast) {
  const Spell* spell = cast ? pawn.FindAvailableSpellById(cast->SpellId) : nullptr;
  return spell && spell->CasterMovesToTarget;
}

Position GetPlannedPosition(const EnemyTurn& turn, const Pawn& pawn) {
  if (const GameAction* move = turn.FindAction(pawn, ActionType::Move)) return move->TargetPosition;
  const GameAction* cast = turn.FindAction(pawn, ActionType::CastSpell);
  return IsDash(pawn, cast) ? cast->TargetPosition : pawn.Position;
}

// The tile stays with who cannot leave it, else with the slowest.
int Claim(const Pawn& pawn) { return pawn.IsMovementBlocked() ? -2 : IsAnchored(pawn) ? -1 : pawn.EffectiveMobility(); }

std::vector<Stand*> FindCrowd(std::vector<Stand>& stands) {
  for (const Stand& first : stands) {
    std::vector<Stand*> crowd;
    for (Stand& stand : stands)
      if (stand.tile == first.tile) crowd.push_back(&stand);
    if (crowd.size() > 1) return crowd;
  }
  return {};
}

// The pawn gives up its way. Where somebody comes to its own tile, it steps aside.
void RerouteCollidingPawn(EnemyTurn& turn, Stand& stand, const std::vector<Stand>& stands) {
  const Pawn& pawn = *stand.pawn;
  TileSet taken;
  for (const Stand& other : stands)
    if (&other != &stand) taken.Add(other.tile);
  std::erase_if(turn.actions,
                [&](const GameAction& action) { return action.Type == ActionType::Move && action.PawnId == pawn.Id; });
  const GameAction* cast = turn.FindAction(pawn, ActionType::CastSpell);
  if (IsDash(pawn, cast)) turn.actions.erase(turn.actions.begin() + (cast - turn.actions.data()));

  stand.tile = pawn.Position;
  if (!taken.Contains(pawn.Position)) return;
  std::vector<Position> free;
  for (Position tile : PathFinder::GetReachableTiles(turn.state, pawn.Position, pawn.EffectiveMobility()))
    if (!taken.Contains(tile)) free.push_back(tile);
  if (free.empty()) return;
  stand.tile = *std::ranges::min_element(free, {}, [](Position tile) { return std::tuple(tile.X, tile.Y); });
  turn.Move(pawn, stand.tile);
}

}  // namespace

void ResolveFinalCollisions(EnemyTurn& turn, std::span<const Pawn* const> pawns) {
  std::vector<Stand> stands;
  for (const Pawn* pawn : pawns) stands.push_back({pawn, GetPlannedPosition(turn, *pawn)});
  for (std::size_t round = 0; round <= 2 * pawns.size(); ++round) {
    std::vector<Stand*> crowd = FindCrowd(stands);
    if (crowd.empty()) return;
    bool isTooTight = round > pawns.size();  // then who stands there stays, and the others go home one after another
    Stand* keeper = *std::ranges::min_element(crowd, {}, [isTooTight](const Stand* stand) {
      return isTooTight && stand->tile == stand->pawn->Position ? -3 : Claim(*stand->pawn);
    });
    for (Stand* stand : crowd)
      if (stand != keeper) RerouteCollidingPawn(turn, *stand, stands);
  }
}

}  // namespace core
