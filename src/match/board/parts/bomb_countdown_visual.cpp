/*
 * Shows a countdown as a looping animation, picked by `ShowStage` from the turns left and the side
 * the carrier shows. After `StartTracking`, `Late` takes over the pawn's place, order and facing
 * each frame. `ExplodeAt` lets go of the board, so the visual stays at the given place and shows
 * stage 0.
 */
#include "match/board/parts/bomb_countdown_visual.h"

#include "base/log.h"
#include "base/text.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {
namespace {

constexpr int overPawn = 25;  // in order

}  // namespace

// Searched anew on each call, and null where there is none, so callers check it.
engine::SkeletonGraphic* BombCountdownVisual::Skeleton() const {
  return object().InChildren<engine::SkeletonGraphic>(engine::Inactive::Include);
}

void BombCountdownVisual::Created() {
  base::LogInfo(base::Format("[Bomb] Created: animation={0}, renderers={1}",
                             Skeleton() ? Skeleton()->object().Name() : "NULL",
                             object().AllInChildren<engine::Graphic>().size()));
}

void BombCountdownVisual::SetTurnsLeft(int turns) {
  _turnsLeft = turns;
  if (!Skeleton()) return base::LogWarning(base::Format("[Bomb] SetTurnsLeft({0}): no animation component", turns));
  base::LogInfo(base::Format("[Bomb] SetTurnsLeft({0}) on {1}", turns, Skeleton()->object().Name()));
  ShowStage();
}

// The skeleton may have an animation for each number of turns, and for a carrier seen from behind one more: "2_north".
// More turns than it knows look like the most of them.
void BombCountdownVisual::ShowStage() {
  engine::SkeletonGraphic* skeleton = Skeleton();
  engine::Skeleton* pose = skeleton ? skeleton->Pose() : nullptr;
  // With animations "0" to "3", five turns try "5" and "4", then play "3". The plain form of a
  // number is preferred to a lower number's "_north". If none fits, the current animation goes on.
  for (int turns = _turnsLeft; pose && turns >= 0; --turns) {
    std::string stage = std::to_string(turns);
    if (!_isSouth && pose->Data().FindAnimation(stage + "_north")) stage += "_north";
    if (!pose->Data().FindAnimation(stage)) continue;
    // Playing the same stage again would restart its loop.
    if (skeleton->Animation() != stage) engine::Play(skeleton, stage, true);
    return;
  }
}

void BombCountdownVisual::StartTracking(Name pawnId, BoardRenderer& board) {
  _board = board;
  _pawnId = pawnId;
  base::LogInfo(base::Format("[Bomb] StartTracking: pawnId={0}, boardRenderer={1}", pawnId, "True"));
  Face(board.pawns().GetPawnFacing(pawnId));
}

void BombCountdownVisual::ExplodeAt(Vec3 place) {
  _board = nullptr;
  transform().SetPosition(place);
  SetTurnsLeft(0);
}

void BombCountdownVisual::Face(FacingDirection facing) {
  // Passes only for the opposite of the side shown; East and West keep the last one.
  if (facing != (_isSouth ? FacingDirection::North : FacingDirection::South)) return;
  _isSouth = !_isSouth;
  ShowStage();
}

void BombCountdownVisual::Late() {
  Object* pawn = _board ? _board->pawns().GetPawnObject(_pawnId) : nullptr;
  if (!pawn) return;
  transform().SetPosition(pawn->transform().Position());
  int order = _board->grid().GetPawnSortingOrder(_board->grid().WorldToGrid(transform().Position())) + overPawn;
  // Renderers are touched only when the order changes, not in each frame.
  if (std::exchange(_order, order) != order) SetRenderersOrder(&object(), order);
  Face(_board->pawns().GetPawnFacing(_pawnId));
}

float BombCountdownVisual::GetCurrentClipLength() const {
  engine::AnimationState* state = Skeleton() ? Skeleton()->State() : nullptr;
  return state && state->Current() ? state->Current()->animation->duration : 0;
}

float BombCountdownVisual::RemainingFirstPlaySeconds() const {
  float length = GetCurrentClipLength();
  // A length above 0 implies a current entry. For a clip of 2 seconds, time 0.5 leaves 1.5, and
  // time 2.3, in the second round, leaves 0.
  return length > 0 ? std::max(0.0f, length - Skeleton()->State()->Current()->time) : 0;
}

}  // namespace match
