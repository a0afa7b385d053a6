#pragma once
// Where the pointer is on the board, and what lies under it.

#include "engine/graphics/box_collider.h"
#include "match/common.h"

namespace match {

class BoardPointer {
 public:
  explicit BoardPointer(Component& input, const float& offset) : _input(input), _offset(offset) {}

  Vec2 Place() const;      // in the world
  Vec2 TilePlace() const;  // the same, as far below as the tile is that the player means
  Position Tile() const;
  enum class Side { Own, Any };
  const Pawn* PawnUnder(Side side) const;  // by its figure; living. Of two at one distance a ghost gives way
  template <class T>
  T* Find() const {  // on whatever can be pointed at there
    for (engine::BoxCollider* collider : Colliders())
      if (T* found = collider->object().InParents<T>()) return found;
    return nullptr;
  }

  std::optional<Position> simulated;  // stands for the pointer

 private:
  const std::vector<engine::BoxCollider*>& Colliders() const;
  Component& _input;
  const float& _offset;
  mutable std::vector<engine::BoxCollider*> _found;
};

}  // namespace match
