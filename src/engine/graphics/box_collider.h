#pragma once
// A box by which an object in the world can be pointed at. It turns, scales and mirrors with the object.

#include <vector>

#include "engine/graphics/texture.h"
#include "engine/objects/component.h"

namespace engine {

struct BoxCollider : Component {
  Vec2 offset, size{1, 1};
  bool isTrigger = false;
  FIELDS(BoxCollider, offset, size, isTrigger)

  bool Contains(Vec2 worldPoint) const;
  Rect WorldBounds() const;
};

// All that lie under the point, topmost drawn first, by the first graphic of their objects. The list is reused.
void FindColliders(World& world, Vec2 worldPoint, std::vector<BoxCollider*>& found);

}  // namespace engine
