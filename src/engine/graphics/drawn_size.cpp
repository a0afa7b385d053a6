/*
 * Finds how far a streamed texture may be shrunk for the place where a mesh is drawn.
 * `FetchTextures` feeds the triangles of each part to a `DrawnSize`, which keeps the smallest
 * count of texels per pixel, so the most enlarged triangle decides. The resulting level goes to
 * the texture before it is fetched.
 */
#include "engine/graphics/drawn_size.h"

#include <cmath>

#include "engine/graphics/streamed_texture.h"

namespace engine {

// Solves for the change in texels per pixel along each screen axis and takes the largest.
// Triangles that cover next to nothing are skipped, as dividing by their area would blow up.
void DrawnSize::Add(const Corner& a, const Corner& b, const Corner& c) {
  constexpr float speck = 1e-3f;
  Vec2 ab = b.pixel - a.pixel, ac = c.pixel - a.pixel;
  float area = std::abs(ab.x * ac.y - ab.y * ac.x);
  if (area < speck) return;
  // The way in the texture for a step to the right, and for one upwards.
  auto steps = [&](float toB, float toC) {
    return std::max(std::abs(toB * ac.y - toC * ab.y), std::abs(toC * ab.x - toB * ac.x)) / area;
  };
  Vec2 toB = (b.uv - a.uv) * _size, toC = (c.uv - a.uv) * _size;
  _texels = std::min(_texels, std::max(steps(toB.x, toC.x), steps(toB.y, toC.y)));
}

// At 4 texels a pixel, 3.96 remain and give one halving; 4.1 give two. Below 2 the whole texture
// is wanted.
int DrawnSize::Level() const {
  constexpr float almost = 0.99f;  // drivers reckon otherwise
  return IsWhole() ? StreamedTexture::whole : std::max(std::ilogb(_texels * almost), 0);
}

bool FetchTextures(const Mesh& mesh, const Affine& toPixels) {
  bool areThere = true;
  for (const Mesh::Part& part : mesh.parts) {
    const StreamedTexture* texture = AsStreamed(part.texture.Get());
    if (!texture || part.count == 0) continue;
    DrawnSize drawn(*texture);
    auto corner = [&](std::uint32_t index) {
      const Vertex& vertex = mesh.vertices[mesh.indices[index]];
      return DrawnSize::Corner{toPixels.Apply(vertex.position), vertex.uv};
    };
    for (std::uint32_t i = part.first; i < part.first + part.count; i += 3)
      drawn.Add(corner(i), corner(i + 1), corner(i + 2));
    texture->Want(drawn.Level());
    // No short circuit here: the remaining textures are fetched even when one is missing.
    areThere &= texture->Fetch();
  }
  return areThere;
}

}  // namespace engine
