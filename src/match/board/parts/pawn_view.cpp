#include "match/board/parts/pawn_view.h"

#include <algorithm>

namespace match {

void PawnView::Created() {
  if (!skeletonRenderer) skeletonRenderer = object().InChildren<engine::SkeletonGraphic>();
  if (!shadowRenderer) shadowRenderer = object().InChildren<engine::SpriteRenderer>();
}

void PawnView::SetSortingOrder(int order) {
  engine::SetOrder(skeletonRenderer, order);
  engine::SetOrder(shadowRenderer, order - 1);
}

void PawnView::SetAlpha(float alpha) {
  using engine::Inactive, engine::SpriteRenderer;
  for (auto* skeleton : object().AllInChildren<engine::SkeletonGraphic>(Inactive::Include)) engine::SetAlpha(skeleton, alpha);
  std::erase_if(_drawnAlphas, [](const auto& drawn) { return !drawn.first; });
  for (SpriteRenderer* sprite : object().AllInChildren<SpriteRenderer>(Inactive::Include)) {
    auto drawn = std::ranges::find_if(_drawnAlphas, [sprite](const auto& known) { return known.first.Get() == sprite; });
    if (drawn == _drawnAlphas.end()) drawn = _drawnAlphas.insert(drawn, {*sprite, sprite->color.a});
    engine::SetAlpha(sprite, drawn->second * alpha);
  }
}

}  // namespace match
