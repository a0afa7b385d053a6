/*
 * Builds indexed triangles, grouped into parts by texture and material. Use opens a part at the
 * current end of the indices and AddTriangle extends the last one, so parts cover consecutive runs
 * of indices. Vertices are shared by index and belong to no part.
 */
#include "engine/graphics/mesh.h"

#include "engine/graphics/material.h"

namespace engine {

void Mesh::Clear() {
  vertices.clear();
  indices.clear();
  parts.clear();
  places.clear();
}

void Mesh::Use(Ref<Texture> texture, Ref<Material> material) {
  if (!parts.empty() && parts.back().texture == texture && parts.back().material == material) return;
  // A part that got no triangles is replaced, so two calls in a row leave just the later one.
  if (!parts.empty() && parts.back().count == 0) parts.pop_back();
  parts.push_back({texture, material, static_cast<std::uint32_t>(indices.size()), 0});
}

std::uint32_t Mesh::AddVertex(const Vertex& vertex) {
  vertices.push_back(vertex);
  return static_cast<std::uint32_t>(vertices.size() - 1);
}

void Mesh::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
  // Triangles added before any Use get a part without texture or material.
  if (parts.empty()) parts.emplace_back();
  for (std::uint32_t corner : {a, b, c}) indices.push_back(corner);
  parts.back().count += 3;
}

void Mesh::AddQuad(const Rect& place, const Rect& uv, Color color) {
  // The last pair runs from 0 to 1 across the quad, whatever uv is.
  AddQuad({{place.x, place.y}, {uv.x, uv.y}, color, {0, 0}}, {{place.x, place.Top()}, {uv.x, uv.Top()}, color, {0, 1}},
          {{place.Right(), place.Top()}, {uv.Right(), uv.Top()}, color, {1, 1}},
          {{place.Right(), place.y}, {uv.Right(), uv.y}, color, {1, 0}});
}

void Mesh::AddQuad(const Vertex& lowerLeft, const Vertex& upperLeft, const Vertex& upperRight,
                   const Vertex& lowerRight) {
  std::uint32_t first = AddVertex(lowerLeft);
  AddVertex(upperLeft);
  AddVertex(upperRight);
  AddVertex(lowerRight);
  // Both triangles share the diagonal: after four earlier vertices they are 4, 5, 6 and 4, 6, 7.
  AddTriangle(first, first + 1, first + 2);
  AddTriangle(first, first + 2, first + 3);
}

void Mesh::KeepPlaces() {
  places.clear();
  for (const Vertex& vertex : vertices) places.push_back(vertex.position);
}

Rect Mesh::Bounds() const {
  if (vertices.empty()) return {};
  // Starting from a vertex, not from zero, keeps the origin out of the bounds.
  Vec2 low = vertices[0].position, high = low;
  for (const Vertex& vertex : vertices) {
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
