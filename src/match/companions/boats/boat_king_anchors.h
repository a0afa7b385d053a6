#pragma once
// Where the king stands in a boat.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

struct BoatKingAnchors : Component {
  Ref<Object> kingParentLocal, kingParentOpponent;
  std::string rocksWith;  // a slot of the boat's skeleton: this object follows it, and the king with it
  FIELDS(BoatKingAnchors, kingParentLocal, kingParentOpponent, rocksWith)

  void Late() override;
};

}  // namespace match
