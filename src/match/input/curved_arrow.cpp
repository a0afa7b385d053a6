/*
 * Draws an arrow as a quadratic Bézier curve that bulges upwards, with a separate sprite as its
 * head. ArrowPath::Over sets the three points, Line samples them and cuts the end short for the
 * head, and DrawCurvedArrow makes both objects and hands them to the caller's list.
 */
#include "match/input/curved_arrow.h"

#include <numbers>

#include "engine/graphics/line_renderer.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/parts/generated_sprites.h"

namespace match {
namespace {

constexpr int lineOrder = 3000, headOrder = 3001;  // above all marks
constexpr float fadedAlpha = 0.7f;                 // at the tip

}  // namespace

ArrowPath ArrowPath::Over(Vec2 from, Vec2 to, float endOffset, const ArrowLook& look) {
  Vec2 start = from + Vec2{0, look.startYOffset}, end = to + Vec2{0, endOffset};
  // With 0.2 per unit and a minimum of 0.5, a distance of 4 gives 0.8 and a distance of 1 gives
  // 0.5. The curve itself rises by half of that in the middle.
  float bulge = std::max((to - from).Length() * look.curveHeightPerUnit, look.curveHeightMin);
  return {start, (start + end) * 0.5f + Vec2{0, bulge}, end};
}

Vec2 ArrowPath::BezierPoint(float t) const {
  return start * ((1 - t) * (1 - t)) + control * (2 * t * (1 - t)) + end * (t * t);
}

Vec2 ArrowPath::BezierTangent(float t) const {
  Vec2 slope = (control - start) * (2 * (1 - t)) + (end - control) * (2 * t);
  float length = slope.Length();
  return length > 1e-5f ? slope * (1 / length) : Vec2();
}

std::vector<Vec2> ArrowPath::Line(const ArrowLook& look) const {
  std::vector<Vec2> line;
  // Gives segments + 1 points; segments divides, so it must be at least 1.
  for (int i = 0; i <= look.segments; ++i)
    line.push_back(BezierPoint(static_cast<float>(i) / static_cast<float>(look.segments)));
  float headLength = 0;
  // Walks back from the tip until the head fits. With 10 pieces of 0.1 and a head of 0.25, it
  // stops at point 8, which becomes the last. A curve shorter than the head keeps all its points.
  for (std::size_t last = line.size() - 1; last > 0; --last) {
    headLength += (line[last] - line[last - 1]).Length();
    if (headLength < look.arrowHeadLength) continue;
    line.resize(last + 1);
    break;
  }
  return line;
}

void DrawCurvedArrow(Object& parent, const ArrowPath& path, const ArrowLook& look, Color color,
                     std::vector<Ref<Object>>& drawn) {
  Object& curve = parent.AddChild("ArrowCurve");
  auto& line = curve.Add<engine::LineRenderer>();
  line.points = path.Line(look);
  line.width.keys = {
      {0, look.arrowWidth}, {0.4f, look.arrowWidth * 0.7f}, {1, look.arrowWidth * look.arrowTaper, -0.3f}};
  line.startColor = color;
  line.endColor = color.WithAlpha(color.a * fadedAlpha);
  line.sortingOrder = lineOrder;

  Object& tip = parent.AddChild("ArrowHead");
  // The head turns with the curve at the point where the line was cut: point 8 of 10 segments is t
  // = 0.8.
  Vec2 tangent = path.BezierTangent(static_cast<float>(line.points.size() - 1) / static_cast<float>(look.segments));
  tip.transform().SetPosition(Vec3(line.points.back()));
  tip.transform().SetAngle(std::atan2(tangent.y, tangent.x) * 180 / std::numbers::pi_v<float>);
  tip.transform().SetLocalScale({look.arrowHeadLength, look.arrowHeadWidth, 1});
  auto& head = tip.Add<engine::SpriteRenderer>();
  head.sprite = ArrowheadSprite();
  head.color = color;
  head.sortingOrder = headOrder;
  // Both are children of parent, but whoever holds the list has to destroy them.
  drawn.insert(drawn.end(), {curve, tip});
}

}  // namespace match
