#pragma once
// Floating tiles joined by a line, in a view that scrolls: the campaign's path and the sprint's tower.

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"
#include "engine/ui/scroll_view.h"
#include "features/common.h"

namespace features {

Vec2 PathTileSize(Ref<Sprite> sprite, float width);
Graphic* AddPathSegment(Ref<Graphic> model, Part layer, Vec2 from, Vec2 to);
void PaintPathSegment(Ref<Graphic> segment, Color color, float thickness);
Vec2 ViewportSize(const engine::ScrollView& scroll);

}  // namespace features
