#pragma once
// Triangles in main memory, as graphics fill them and the batch draws them.

#include <cstdint>
#include <vector>

#include "engine/graphics/texture.h"

namespace engine {

class Material;

struct Vertex {
  Vec2 position;     // in the space of the object that draws
  Vec2 uv;           // in the texture, from its lower left corner
  Color color;       // straight; channels may exceed 1
  Vec2 uv2;          // texts: the place in the texture of the letter faces
  float weight = 0;  // texts: how much thicker than drawn, in the unit of "_FaceDilate"
};

// A graphic fills its mesh when something about it changed, and keeps it:
//
//   _mesh.Clear();
//   _mesh.Use(texture);                        // and a material, where the plain one doesn't do
//   _mesh.AddQuad(rect, {0, 0, 1, 1}, color);
//   modifiers that bend the mesh come after _mesh.KeepPlaces()
//
// and hands it over in every frame, at the place where its object stands by then:
//
//   batch.Draw(_mesh, object.LocalToWorld(), {.tint = groupAlpha, .clip = clip});
struct Mesh {
  struct Part {  // what is drawn with one texture and material
    Ref<Texture> texture;
    Ref<Material> material;
    std::uint32_t first = 0, count = 0;  // of the indices
  };
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Part> parts;
  std::vector<Vec2> places;  // where the vertices stood before modifiers moved them; empty if none did

  bool Empty() const { return indices.empty(); }
  void Clear();
  void Use(Ref<Texture> texture, Ref<Material> material = {});  // for the triangles that follow
  std::uint32_t AddVertex(const Vertex& vertex);
  void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
  void AddQuad(const Rect& place, const Rect& uv, Color color);
  // Corners in the order lower left, upper left, upper right, lower right.
  void AddQuad(const Vertex& lowerLeft, const Vertex& upperLeft, const Vertex& upperRight, const Vertex& lowerRight);
  void KeepPlaces();  // clips follow the shape as it is now, whatever moves the vertices later
  Rect Bounds() const;
};

}  // namespace engine
