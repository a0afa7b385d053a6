#pragma once
// Measures that everything which follows the screen's shape needs.

#include "engine/graphics/sprite.h"
#include "engine/objects/component.h"

namespace ui {

base::Vec2 ScreenSize();
engine::Edges UnsafePixels();                // what the screen keeps for notches and gestures
engine::Edges UnsafeEdges(base::Vec2 area);  // the same in the units of an area that covers the screen

base::Vec2 ParentSize(const engine::Component& component);  // none without a rectangle there
bool HasMoved(base::Vec2 a, base::Vec2 b);

// Centres a rectangle in what the insets leave of its parent, as large as fills that at this zoom.
void FillZoomed(engine::Transform& place, base::Vec2 parent, const engine::Edges& inset, float zoom);

}  // namespace ui
