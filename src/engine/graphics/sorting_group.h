#pragma once
// The graphics below it sort among themselves; towards the rest of the world they count as one.

#include "base/name.h"
#include "engine/objects/component.h"

namespace engine {

struct SortingGroup : Component {
  base::Name sortingLayer;
  std::int32_t sortingOrder = 0;
  FIELDS(SortingGroup, sortingLayer, sortingOrder)

  SortingGroup();
  std::uint64_t Serial() const { return _serial; }

 private:
  std::uint64_t _serial;  // in one row with the graphics'
};

}  // namespace engine
