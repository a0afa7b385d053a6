#pragma once
// The seats of a stand are its children, each named by its sorting order and where it looks: "-40_se".

#include "match/common.h"

namespace match {

// Creatures are drawn in five directions; the other three are their mirror images.
struct DirectionMapping {
  std::string_view Direction, AnimDirection;
  bool NeedsFlip = false;
};

struct StandSlot : DirectionMapping {
  Ref<Object> Transform;
  int SortingOrder = 0;

  Vec3 Place() const { return Transform ? Transform->transform().Position() : Vec3{}; }
};

std::vector<StandSlot> BuildSlots(const Object& stand);

}  // namespace match
