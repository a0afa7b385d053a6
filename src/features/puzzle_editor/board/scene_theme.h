#pragma once
// How tiles look in the editor.

#include "content/maps/tile_theme.h"
#include "core/model/puzzle_data.h"
#include "features/common.h"

namespace features {

// The one that the editor around this part asks for, else that of the map in the scene, else none.
const content::TileTheme* ResolveSceneTheme(const Object& part);

// Both teams' start tiles have the same picture: the red one's are tinted.
Color EditorTintOf(core::TileType tile);

}  // namespace features
