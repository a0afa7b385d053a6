/*
 * Cuts triangle meshes along straight lines. CutMesh rebuilds a mesh from a copy, keeping one side
 * of a line, and CutTurn combines such cuts into a sector. Texture coordinates, colours and
 * weights are blended at the new corners, so the picture stays in place.
 */
#include "engine/ui/cut.h"

#include <array>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

Vertex Between(const Vertex& a, const Vertex& b, float t) {
  auto mix = [t](auto from, auto to) { return from + (to - from) * t; };
  return {mix(a.position, b.position), mix(a.uv, b.uv), mix(a.color, b.color), mix(a.uv2, b.uv2),
          mix(a.weight, b.weight)};
}

void Append(Mesh& mesh, const Mesh& other) {
  // The copied indices count from the other mesh's first vertex, so they are shifted by the number
  // of vertices already here.
  auto first = static_cast<std::uint32_t>(mesh.vertices.size());
  mesh.vertices.insert(mesh.vertices.end(), other.vertices.begin(), other.vertices.end());
  for (const Mesh::Part& part : other.parts) {
    mesh.Use(part.texture, part.material);
    for (std::uint32_t i = part.first; i < part.first + part.count; i += 3)
      mesh.AddTriangle(first + other.indices[i], first + other.indices[i + 1], first + other.indices[i + 2]);
  }
}

}  // namespace

void CutMesh(Mesh& mesh, Vec2 on, Vec2 inwards) {
  static Mesh whole;  // keeps its memory: a clock is cut anew in every frame
  whole = mesh;
  mesh.Clear();
  // Positive on the side that is kept. Only signs and ratios are used, so inwards needn't have
  // length 1.
  auto depth = [&](const Vertex& vertex) {
    Vec2 way = vertex.position - on;
    return way.x * inwards.x + way.y * inwards.y;
  };
  for (const Mesh::Part& part : whole.parts) {
    mesh.Use(part.texture, part.material);
    for (std::uint32_t i = part.first; i < part.first + part.count; i += 3) {
      // Cutting a triangle with a line leaves at most four corners.
      std::array<std::uint32_t, 4> kept;
      int count = 0;
      for (std::uint32_t corner = 0; corner < 3; ++corner) {
        const Vertex& a = whole.vertices[whole.indices[i + corner]];
        const Vertex& b = whole.vertices[whole.indices[i + (corner + 1) % 3]];
        float here = depth(a), there = depth(b);
        if (here >= 0) kept[count++] = mesh.AddVertex(a);
        // The edge crosses the line here: depths 3 and -1 give t = 3 / 4, three quarters of the
        // way from a to b.
        if ((here >= 0) != (there >= 0)) kept[count++] = mesh.AddVertex(Between(a, b, here / (here - there)));
      }
      // A fan from the first corner: four corners make the triangles 0 1 2 and 0 2 3.
      for (int corner = 2; corner < count; ++corner) mesh.AddTriangle(kept[0], kept[corner - 1], kept[corner]);
    }
  }
}

void CutTurn(Mesh& mesh, Vec2 center, float part) {
  if (part >= 1) return;
  if (part <= 0) return mesh.Clear();
  float angle = part * 2 * std::numbers::pi_v<float>;
  // For a part of 0.25 this is {0, 1}: the upper half, which together with the right half leaves
  // the top right quarter.
  Vec2 end{-std::cos(angle), std::sin(angle)};  // across the line on which the part ends, towards what it keeps
  static Mesh left;
  left = mesh;
  CutMesh(mesh, center, {1, 0});
  if (part <= 0.5f) return CutMesh(mesh, center, end);
  // More than half a turn can't be cut out by two lines at once, so the right half stays whole and
  // the left is cut separately. At 0.75, end is {0, -1} and the lower left quarter is added.
  CutMesh(left, center, {-1, 0});
  CutMesh(left, center, end);
  Append(mesh, left);
}

}  // namespace engine
