/*
 * Bends a graphic's mesh so that it seems to lie on the tilted wheel. Modify takes the vertices
 * into the plane's coordinates, lets EmoteWheelView::Project lean them, and brings them back,
 * since the part's own transform still applies to the result. A plain quad is cut into a grid
 * before that, as four corners alone cannot follow the perspective.
 */
#include "match/companions/wheel/emote_wheel_tilt_vertex.h"

#include "base/maths.h"
#include "match/companions/wheel/emote_wheel_view.h"

namespace match {
namespace {

using engine::Mesh, engine::Vertex;

void CutIntoGrid(Mesh& mesh, std::uint32_t cells) {
  // The corners are copied before Clear empties the mesh.
  const Vertex lowerLeft = mesh.vertices[0], upperLeft = mesh.vertices[1];
  const Vertex upperRight = mesh.vertices[2], lowerRight = mesh.vertices[3];
  Mesh::Part part = mesh.parts.front();
  mesh.Clear();
  mesh.Use(part.texture, part.material);
  for (std::uint32_t row = 0; row <= cells; ++row)
    for (std::uint32_t column = 0; column <= cells; ++column) {
      Vec2 at = Vec2{static_cast<float>(column), static_cast<float>(row)} / static_cast<float>(cells);
      auto blend = [&](Vec2 Vertex::*value) {
        return base::Lerp(base::Lerp(lowerLeft.*value, lowerRight.*value, at.x),
                          base::Lerp(upperLeft.*value, upperRight.*value, at.x), at.y);
      };
      Vertex vertex = lowerLeft;
      vertex.position = blend(&Vertex::position);
      vertex.uv = blend(&Vertex::uv);
      mesh.AddVertex(vertex);
    }
  for (std::uint32_t row = 0; row < cells; ++row)
    for (std::uint32_t column = 0; column < cells; ++column) {
      // A row has cells + 1 vertices: with 8 cells, row 1 and column 2 give corner 11 and, above
      // it, 20.
      std::uint32_t corner = row * (cells + 1) + column, above = corner + cells + 1;
      mesh.AddTriangle(corner, above, above + 1);
      mesh.AddTriangle(above + 1, corner + 1, corner);
    }
  mesh.KeepPlaces();
}

}  // namespace

void EmoteWheelTiltVertex::Modify(Mesh& mesh, const base::Rect&) {
  const auto* view = object().InParents<EmoteWheelView>(engine::Inactive::Include);
  if (!view || !view->plane) return;
  base::Affine toPlane = view->LocalToPlane(object()), back = toPlane.Inverse();
  // A part scaled to nothing has no inverse to bring its vertices back, so its mesh stays as it
  // is.
  if (std::abs(toPlane.Determinant()) < 1e-8f) return;
  if (mesh.vertices.size() == 4 && subdivisions > 1)
    CutIntoGrid(mesh, static_cast<std::uint32_t>(std::min(subdivisions, 32)));
  for (Vertex& vertex : mesh.vertices)
    vertex.position = back.Apply(view->Project(toPlane.Apply(vertex.position)).point);
}

}  // namespace match
