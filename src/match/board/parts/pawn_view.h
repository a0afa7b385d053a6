#pragma once
// On the root of a figure: its skeleton and the shadow on the ground.

#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

struct PawnView : Component {
  Ref<engine::SkeletonGraphic> skeletonRenderer;
  Ref<engine::SpriteRenderer> shadowRenderer;
  std::string idleAnimationName = "idle";  // else the one that the skeleton begins with
  FIELDS(PawnView, skeletonRenderer, shadowRenderer, idleAnimationName)

  void Created() override;  // finds what isn't set
  void SetSortingOrder(int order);
  void SetAlpha(float alpha);  // of the whole pawn: rings and shadows stay as much paler as they are drawn

 private:
  std::vector<std::pair<Ref<engine::Graphic>, float>> _drawnAlphas;
};

}  // namespace match
