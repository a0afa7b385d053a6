#pragma once
// Puts pieces on a canvas where they would stand in the world, and keeps track of the room they take there.

#include <optional>

#include "features/common.h"

namespace engine {
class SkeletonGraphic;
struct SpriteRenderer;
}  // namespace engine

namespace features {

class MiniaturePieces {
 public:
  static constexpr float CanvasUnits = 100;  // for one of the world

  explicit MiniaturePieces(Object& parent) : _parent(parent) {}
  const std::optional<Rect>& Bounds() const { return _bounds; }

  Picture& AddImage(std::string_view name, Ref<Sprite> sprite, Color color, Vec2 center, Vec2 size);
  void Grow(Vec2 center, Vec2 size);

  // What `setUp` puts into a holder in the world is copied to `root`, back to front. Gives the pictures among it.
  struct Baking {
    Vec2 root;
    float scale = 1;
    Color tint;
    std::string skeletonName;  // if it has one, nothing but skeletons is taken
  };
  std::vector<Ref<Picture>> BakeWorld(const Baking& how, const std::function<void(Object& holder)>& setUp);

 private:
  template <class Piece>
  Piece& Add(std::string_view name, Vec2 center, Vec2 size);
  Picture& CopySprite(engine::SpriteRenderer& source, const Baking& how);
  void CopyText(Text& source, const Baking& how);
  void CopySkeleton(engine::SkeletonGraphic& source, const Baking& how);

  Object& _parent;
  std::optional<Rect> _bounds;
};

}  // namespace features
