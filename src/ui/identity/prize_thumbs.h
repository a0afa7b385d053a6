#pragma once

#include "engine/graphics/sprite.h"

namespace ui {

// An avatar in a border, as either is shown as a prize: alone a border is a thin ring, an avatar a square. Drawn once.
// None for unknown ones, and while there is nothing to draw with. Not while the frame is being drawn.
engine::Ref<engine::Sprite> FaceInBorder(std::string_view avatarId, std::string_view borderKind);

// Two letters in a name style, for lists of rewards. Drawn once, by what draws the names, so the two never differ.
// None for an unknown kind, and while there is nothing to draw with. Not while the frame is being drawn.
engine::Ref<engine::Sprite> NameThumb(std::string_view kind);

}  // namespace ui
