/*
 * Sizes tiles and lays straight lines between points for a scrolling path. AddPathSegment fixes
 * place, length and angle; PaintPathSegment later changes only colour and thickness.
 */
#include "features/puzzles/tile_path.h"

#include <numbers>

#include "match/end/screen/parts.h"

namespace features {

Vec2 PathTileSize(Ref<Sprite> sprite, float width) {
  // Keeps the sprite's proportions; without one, a width of 100 gives a height of 53.
  return {width, width * (sprite ? sprite->size.y / std::max(1.0f, sprite->size.x) : 0.53f)};
}

Graphic* AddPathSegment(Ref<Graphic> model, Part layer, Vec2 from, Vec2 to) {
  Object* segment = match::ShownCopy(model, layer);
  if (!segment) return nullptr;
  Vec2 way = to - from;
  // Turning about the left end keeps it on from: a way of (3, 4) gives length 5 at about 53
  // degrees.
  segment->transform().SetPivot({0, 0.5f});
  SetPosition(segment, from);
  SetSize(segment, {way.Length(), 1});
  SetAngle(segment, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  return segment->Get<Graphic>();
}

void PaintPathSegment(Ref<Graphic> segment, Color color, float thickness) {
  SetColor(segment, color);
  if (segment) SetSize(segment, {segment->transform().Size().x, thickness});
}

Vec2 ViewportSize(const engine::ScrollView& scroll) {
  return (scroll.viewport ? scroll.viewport->transform() : scroll.transform()).Size();
}

}  // namespace features
