/*
 * Builds the mesh of a line and notices when it no longer fits the fields. `HasChanged` compares
 * them with the copy in `_shown` and renews that copy on a difference, after which the base class
 * calls `Fill`. `Fill` spreads width and colour by the distance covered, not by the number of
 * points.
 */
#include "engine/graphics/line_renderer.h"

#include "engine/graphics/shapes.h"
#include "engine/objects/object.h"

namespace engine {
namespace {

bool SameKeys(const std::vector<base::CurveKey>& a, const std::vector<base::CurveKey>& b) {
  return std::ranges::equal(a, b, [](const base::CurveKey& x, const base::CurveKey& y) { return base::Same(x, y); });
}

}  // namespace

// The mesh is kept in the object's space, so points in the world need a refill whenever the object
// moves. Otherwise the place is ignored, and moving costs nothing.
bool LineRenderer::Shows() const {
  return points == _shown.points && widthFactor == _shown.widthFactor && startColor == _shown.startColor &&
         endColor == _shown.endColor && roundEnds == _shown.roundEnds && inWorld == _shown.inWorld &&
         (!inWorld || transform().Version() == _shown.place) && SameKeys(width.keys, _shown.width);
}

bool LineRenderer::HasChanged() {
  if (Shows()) return false;
  _shown = {points, width.keys, widthFactor, startColor, endColor, roundEnds, inWorld, transform().Version()};
  return true;
}

void LineRenderer::Fill(Mesh& mesh) {
  float length = 0;
  for (std::size_t i = 1; i < points.size(); ++i) length += (points[i] - points[i - 1]).Length();
  // No points, a single one, or all in one spot: the mesh stays empty, and the division by
  // `length` below is spared.
  if (length <= 0) return;
  Affine toLocal = inWorld ? transform().FromWorld().Flat() : Affine{};
  std::vector<LinePoint> line;
  float way = 0;
  for (std::size_t i = 0; i < points.size(); ++i) {
    if (i > 0) way += (points[i] - points[i - 1]).Length();
    // For (0,0), (3,0) and (3,1) the parts are 0, 0.75 and 1.
    float part = way / length;
    Color tint{base::Lerp(startColor.r, endColor.r, part), base::Lerp(startColor.g, endColor.g, part),
               base::Lerp(startColor.b, endColor.b, part), base::Lerp(startColor.a, endColor.a, part)};
    line.push_back({points[i], width.At(part) * widthFactor, tint});
  }
  mesh.Use(nullptr, material ? material : &LineMaterial());
  AddLine(mesh, line, roundEnds);
  // Done after the line has its width, so that with `inWorld` the width is measured in world
  // units, whatever the object's scale.
  for (Vertex& vertex : mesh.vertices) vertex.position = toLocal.Apply(vertex.position);
}

}  // namespace engine
