#pragma once
// Draws meshes in the order given, in as few calls as that order allows.

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/graphics/mesh.h"
#include "engine/graphics/sprite.h"

namespace engine {

class Properties;
class RenderTexture;

// What a pass draws onto, and how its space lies there.
struct View {
  RenderTexture* target = nullptr;  // none: the window
  Vec2 size;                        // of the target, in pixels
  Affine toPixels;                  // from the drawn space to the target's pixels, origin lower left
  std::optional<Color> background;  // none: over what is there
  double time = 0;                  // for shaders that move by themselves
};

// An area outside of which nothing shows. Areas lie inside others, turned as they like.
struct ClipArea {
  Affine place;           // of the rectangle, in the drawn space
  Rect rect;
  Edges softness;         // how far the edges fade inwards
  Ref<Sprite> shape;      // its alpha, stretched over the rectangle, or sliced where it has borders
  float sliceScale = 1;   // length of one sprite pixel in a sliced shape
};
using ClipId = std::uint32_t;  // valid until the pass ends; 0 is no clip

struct DrawOptions {
  Color tint;                       // multiplies the vertices' colours
  ClipId clip = 0;
  const Properties* own = nullptr;  // stand before the material's values; must live until the pass ends
  Ref<Material> material;           // replaces the mesh's own
};

class Batch {
 public:
  Batch();
  ~Batch();

  void Begin(const View& view);
  ClipId AddClip(const ClipArea& area, ClipId outer = 0);
  bool Draw(const Mesh& mesh, const Affine& place, const DrawOptions& options = {});  // false: out of view
  void End();
  void ForgetRoom();  // that the fullest frame so far has needed

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace engine
