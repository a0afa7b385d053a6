/*
 * Treats the skeleton, the shadow and the other graphics of a figure as one when it is sorted or
 * faded.
 */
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
  using engine::Graphic, engine::Inactive;
  for (auto* skeleton : object().AllInChildren<engine::SkeletonGraphic>(Inactive::Include))
    engine::SetAlpha(skeleton, alpha);
  // Forgets graphics that are gone, before the list is searched.
  std::erase_if(_drawnAlphas, [](const auto& drawn) { return !drawn.first; });
  for (Graphic* part : object().AllInChildren<Graphic>(Inactive::Include)) {
    if (engine::As<engine::SkeletonGraphic>(part)) continue;
    auto drawn = std::ranges::find_if(_drawnAlphas, [part](const auto& known) { return known.first.Get() == part; });
    // The first alpha seen is the base for all later calls, so fading doesn't add up: a ring drawn
    // at 0.5 gets 0.2 for alpha 0.4, and 0.5 again for 1.
    if (drawn == _drawnAlphas.end()) drawn = _drawnAlphas.insert(drawn, {*part, part->color.a});
    engine::SetAlpha(part, drawn->second * alpha);
  }
}

}  // namespace match
