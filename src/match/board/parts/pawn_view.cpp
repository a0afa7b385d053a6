#include "match/board/parts/pawn_view.h"

namespace match {

void PawnView::Created() {
  if (!skeletonRenderer) skeletonRenderer = object().InChildren<engine::SkeletonGraphic>();
  if (!shadowRenderer) shadowRenderer = object().InChildren<engine::SpriteRenderer>();
}

void PawnView::SetSortingOrder(int order) {
  engine::SetOrder(skeletonRenderer, order);
  engine::SetOrder(shadowRenderer, order - 1);
}

}  // namespace match
