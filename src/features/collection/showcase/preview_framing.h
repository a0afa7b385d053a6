#pragma once
// How a mascot or a boat stands in a preview box, beyond merely fitting into it.

#include "engine/skeleton/skeleton_asset.h"
#include "features/common.h"

namespace features {

struct PreviewFraming {
  static constexpr float RidozScale = 0.9f;

  float scale = 1;
  Vec2 offset;  // in parts of the box

  static PreviewFraming For(Ref<engine::SkeletonAsset> skeletonData);
};

}  // namespace features
