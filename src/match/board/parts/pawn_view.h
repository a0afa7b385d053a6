#pragma once
// On the root of a figure's template.

#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

struct PawnView : Component {
  Ref<engine::SkeletonGraphic> skeletonRenderer;
  Ref<engine::SpriteRenderer> shadowRenderer;
  std::string idleAnimationName = "idle";  // else the one that the skeleton begins with
  FIELDS(PawnView, skeletonRenderer, shadowRenderer, idleAnimationName)

  void SetSortingOrder(int order);
};

}  // namespace match
