#pragma once

#include "engine/graphics/sprite.h"

namespace ui {

// Two letters in a name style, for lists of rewards. Drawn once, by what draws the names, so the two never differ.
// None for an unknown kind, and while there is nothing to draw with. Not while the frame is being drawn.
engine::Ref<engine::Sprite> NameThumb(std::string_view kind);

}  // namespace ui
