#pragma once
// Words of the lower layers that all menus use as their own.

#include "base/vector.h"
#include "engine/objects/object.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"

namespace menu {

using base::Color, base::Rect, base::Vec2;
using engine::Button, engine::Graphic, engine::Group, engine::Picture, engine::Sprite, engine::Text;
using engine::Component, engine::MayMiss, engine::Object, engine::Part, engine::Ref, engine::Sequence;

}  // namespace menu
