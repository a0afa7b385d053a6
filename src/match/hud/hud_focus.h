#pragma once
// Which pawns the player's attention is on. Columns, rows and the board's outline agree through it.

#include "match/common.h"

namespace match {

struct HudFocus {
  Name selectedPawnId;
  Name hoveredPawnId;  // on the board
  Name hoveredPastillePawnId;
  Name hoveredRowPawnId;   // among the planned actions
  Name highlightedPawnId;  // whose arrows are shown
  bool showsAllArrows = false;
};

}  // namespace match
