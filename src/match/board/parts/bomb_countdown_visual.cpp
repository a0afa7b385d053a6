#include "match/board/parts/bomb_countdown_visual.h"

#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {
namespace {

constexpr int overPawn = 25;  // in order

}  // namespace

engine::SkeletonGraphic* BombCountdownVisual::Skeleton() const {
  return object().InChildren<engine::SkeletonGraphic>(engine::Inactive::Include);
}

// The skeleton may have an animation for each number of turns. More turns than it knows look like the most of them.
void BombCountdownVisual::SetTurnsLeft(int turns) {
  _turnsLeft = turns;
  engine::SkeletonGraphic* skeleton = Skeleton();
  engine::Skeleton* pose = skeleton ? skeleton->Pose() : nullptr;
  for (; pose && turns >= 0; --turns) {
    std::string stage = std::to_string(turns);
    if (!pose->Data().FindAnimation(stage)) continue;
    if (skeleton->Animation() != stage) engine::Play(skeleton, stage, true);
    return;
  }
}

void BombCountdownVisual::StartTracking(Name pawnId, BoardRenderer& board) {
  _board = board;
  _pawnId = pawnId;
}

void BombCountdownVisual::Late() {
  Object* pawn = _board ? _board->pawns().GetPawnObject(_pawnId) : nullptr;
  if (!pawn) return;
  transform().SetPosition(pawn->transform().Position());
  int order = _board->grid().GetPawnSortingOrder(_board->grid().WorldToGrid(transform().Position())) + overPawn;
  if (std::exchange(_order, order) != order) SetRenderersOrder(&object(), order);
}

float BombCountdownVisual::GetCurrentClipLength() const {
  engine::AnimationState* state = Skeleton() ? Skeleton()->State() : nullptr;
  return state && state->Current() ? state->Current()->animation->duration : 0;
}

float BombCountdownVisual::RemainingFirstPlaySeconds() const {
  float length = GetCurrentClipLength();
  return length > 0 ? std::max(0.0f, length - Skeleton()->State()->Current()->time) : 0;
}

}  // namespace match
