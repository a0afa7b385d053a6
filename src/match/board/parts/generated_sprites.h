#pragma once
// Plain white shapes for what has no picture of its own.

#include "engine/graphics/sprite.h"

namespace match {

// White, a unit high and kept as long as the program runs. Texels count from its lower left corner.
using Coverage = std::function<float(base::Vec2 texel)>;
engine::Sprite& GenerateSprite(const char* name, int width, int height, const Coverage& coverage);

engine::Ref<engine::Sprite> CircleSprite();   // a unit wide
engine::Ref<engine::Sprite> DiamondSprite();
engine::Ref<engine::Sprite> ArrowheadSprite();  // from its place to the right

}  // namespace match
