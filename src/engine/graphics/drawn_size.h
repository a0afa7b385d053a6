#pragma once
// How large a texture is drawn, and so has to be.

#include "engine/graphics/mesh.h"

namespace engine {

class StreamedTexture;

class DrawnSize {
 public:
  struct Corner {
    Vec2 pixel, uv;
  };
  explicit DrawnSize(const Texture& texture) : _size(texture.Size()) {}

  void Add(const Corner& a, const Corner& b, const Corner& c);  // a triangle of the mesh
  int Level() const;                                            // how often it may be halved before this shows
  bool IsWhole() const { return _texels < 2; }

 private:
  Vec2 _size;
  float _texels = 1 << 14;  // that a pixel covers, where it covers the fewest
};

// Gets the textures of a mesh that will be drawn there soon; true once they are there.
bool FetchTextures(const Mesh& mesh, const Affine& toPixels);

}  // namespace engine
