/*
 * Draws a curve as a strip of quads, together with the area between it and a level line, in one
 * mesh. HasChanged compares looks, rectangle and points with those it last reported, and Fill
 * builds the mesh, area first so that the line lies over it. Both parts get their positions
 * through Place.
 */
#include "ui/widgets/line_graph.h"

#include "engine/graphics/shapes.h"
#include "engine/objects/object.h"

namespace ui {

using base::Color, base::Rect, base::Vec2, engine::Mesh, engine::Vertex;

void SetPoints(engine::Ref<UILineGraph> graph, std::vector<Vec2> points) {
  if (graph) graph->points = std::move(points);
}

bool UILineGraph::HasChanged() {
  Looks now{thickness, areaBaseline, color, areaColor, transform().Rect()};
  if (now == _shown && points == _shownPoints) return false;
  _shown = now;
  _shownPoints = points;
  return true;
}

void UILineGraph::Fill(Mesh& mesh) {
  if (points.size() < 2) return;
  mesh.Use(nullptr, material ? material : &engine::LineMaterial());
  if (areaColor.a > 0) AddArea(mesh);
  AddLine(mesh);
}

Vec2 UILineGraph::Place(Vec2 point) const {
  Rect rect = transform().Rect();
  return rect.Min() + point * rect.Size();
}

void UILineGraph::AddArea(Mesh& mesh) const {
  float level = Place({0, areaBaseline}).y;
  auto fill = [&](Vec2 from, Vec2 to) {
    mesh.AddQuad({{from.x, level}, {}, areaColor}, {from, {}, areaColor}, {to, {}, areaColor},
                 {{to.x, level}, {}, areaColor});
  };
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    Vec2 from = Place(points[i]), to = Place(points[i + 1]);
    // From 10 above the level to 30 below it, the crossing lies at (0 - 10) / (-30 - 10) = 0.25 of
    // the way. A product below 0 also rules out equal heights, so the division is never by 0.
    if ((from.y - level) * (to.y - level) < 0) {  // it changes sides, where a single quad would twist
      Vec2 crossing = from + (to - from) * ((level - from.y) / (to.y - from.y));
      fill(from, crossing);
      from = crossing;
    }
    fill(from, to);
  }
}

void UILineGraph::AddLine(Mesh& mesh) const {
  float half = thickness / 2;
  constexpr Vec2 right{0, -1}, left{0, 1};  // the sides of a stroke, which the material smooths
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    Vec2 from = Place(points[i]), to = Place(points[i + 1]), way = to - from;
    // Shorter than 0.01 units: two equal points have no direction, and the next line would divide
    // by 0.
    if (way.x * way.x + way.y * way.y < 1e-4f) continue;
    Vec2 aside = Vec2{-way.y, way.x} / way.Length() * half;
    mesh.AddQuad({from - aside, {}, color, right}, {from + aside, {}, color, left}, {to + aside, {}, color, left},
                 {to - aside, {}, color, right});
    // A square as wide as the line fills the notch where two strokes meet at an angle.
    if (i > 0) mesh.AddQuad(Rect{from.x - half, from.y - half, thickness, thickness}, {}, color);
  }
}

}  // namespace ui
