#pragma once

#include "engine/graphics/sprite.h"

namespace ui {

// A border around the player's own face, as a prize is shown: alone it is a thin ring. Drawn once for each face.
// None for an unknown kind, and while there is nothing to draw with. Not while the frame is being drawn.
engine::Ref<engine::Sprite> WornBorder(std::string_view kind);

}  // namespace ui
