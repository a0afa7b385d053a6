#include "match/input/board_pointer.h"

#include <limits>

#include "engine/graphics/camera.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_identifier.h"
#include "match/orchestration/game_manager.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

constexpr float sameDistance = 0.1f;

const BoardGrid* Grid() {
  GameManager* game = GameManager::Instance();
  return game && game->board ? &game->board->grid() : nullptr;
}

}  // namespace

Vec2 BoardPointer::Place() const {
  const BoardGrid* grid = Grid();
  if (simulated && grid) return grid->GridToWorld(*simulated).Flat();
  const engine::Camera* camera = engine::Camera::Main(_input.world());
  return camera ? camera->ScreenToWorld(ui::InputHelper::PointerPosition()) : Vec2();
}

Vec2 BoardPointer::TilePlace() const { return Place() + Vec2{0, _offset}; }

Position BoardPointer::Tile() const {
  if (simulated) return *simulated;
  const BoardGrid* grid = Grid();
  return grid ? grid->WorldToGrid(Vec3(TilePlace())) : Position::None;
}

const std::vector<engine::BoxCollider*>& BoardPointer::Colliders() const {
  engine::FindColliders(_input.world(), Place(), _found);
  return _found;
}

const Pawn* BoardPointer::PawnUnder(Side side) const {
  const GameManager* game = GameManager::Instance();
  const BoardGrid* grid = Grid();
  if (!grid || !game->CurrentState()) return nullptr;
  const Pawn* best = nullptr;
  float bestDistance = std::numeric_limits<float>::max();
  bool isBestGhost = true;
  for (engine::BoxCollider* collider : Colliders()) {
    const PawnIdentifier* identifier = collider->object().InParents<PawnIdentifier>();
    const Pawn* pawn = identifier ? game->CurrentState()->FindLivingPawn(identifier->PawnId) : nullptr;
    if (!pawn || (side == Side::Own && pawn->PlayerId != game->localPlayerId)) continue;
    float distance = (Place() - grid->GridToWorld(pawn->Position).Flat()).Length();
    bool isBetter = distance < bestDistance - sameDistance;
    if (!isBetter && (identifier->IsGhost || !isBestGhost || distance >= bestDistance + sameDistance)) continue;
    best = pawn;
    bestDistance = distance;
    isBestGhost = identifier->IsGhost;
  }
  return best;
}

}  // namespace match
