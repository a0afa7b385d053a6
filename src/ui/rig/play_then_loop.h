/*
 * Starts one animation once and has another loop after it; with only the second name given, the
 * loop starts at once, since there is nothing to queue it behind.
 */
#pragma once

#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

// Either name may be empty.
inline void PlayThenLoop(engine::Ref<engine::SkeletonGraphic> skeleton, const std::string& first,
                         const std::string& loop) {
  if (!first.empty()) Play(skeleton, first, false);
  if (loop.empty()) return;
  first.empty() ? Play(skeleton, loop, true) : Queue(skeleton, loop, true);
}

}  // namespace ui
