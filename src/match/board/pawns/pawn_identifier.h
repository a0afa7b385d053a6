#pragma once

#include "match/common.h"

namespace match {

// On the object of every pawn and ghost: leads from what is pointed at to the pawn.
struct PawnIdentifier : Component {
  Name PawnId;
  bool IsGhost = false;  // of a planned action
  FIELDS(PawnIdentifier, PawnId, IsGhost)
};

}  // namespace match
