#pragma once

#include "engine/skeleton/skeleton_graphic.h"

namespace engine {

// Whether one of the skeleton's pictures lies there, as it was last drawn. Pictures count as round: their corners are
// empty.
bool Covers(SkeletonGraphic& graphic, Vec2 worldPoint);

}  // namespace engine
