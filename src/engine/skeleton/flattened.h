#pragma once
// A mesh painted onto a picture of its own. What fades as a whole has to be one picture: else the parts behind
// others shine through.

#include <memory>

#include "engine/graphics/mesh.h"

namespace engine {

class RenderTexture;

class Flattened {
 public:
  Flattened();
  ~Flattened();

  // Fills `to` with the picture in the mesh's place. False without a drawing context: `to` is left alone then.
  bool Paint(const Mesh& mesh, float pixelsPerUnit, Mesh& to, Ref<Material> material, float alpha);
  bool IsLost() const;  // with the context that held it

 private:
  std::unique_ptr<RenderTexture> _picture;
  unsigned _context = 0;
};

}  // namespace engine
