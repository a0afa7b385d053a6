#pragma once
// Plain white shapes for what has no picture of its own.

#include "engine/graphics/sprite.h"

namespace match {

engine::Ref<engine::Sprite> CircleSprite();   // a unit wide
engine::Ref<engine::Sprite> DiamondSprite();
engine::Ref<engine::Sprite> ArrowheadSprite();  // from its place to the right

}  // namespace match
