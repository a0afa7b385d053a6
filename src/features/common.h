#pragma once
// Words of the lower layers that all features use as their own.

#include "menu/common.h"

namespace features {

using base::Color, base::Rect, base::Vec2;
using engine::Button, engine::Graphic, engine::Group, engine::Picture, engine::Sprite, engine::Text;
using engine::Component, engine::MayMiss, engine::Object, engine::Part, engine::Ref, engine::Sequence;

}  // namespace features
