#pragma once
// Which pawns the player's attention is on. Columns, rows and the board's outline agree through it.

#include "match/common.h"

namespace match {

struct HudFocus {
  Name selectedPawnId;
  Name hoveredPawnId;         // on the board or by its pastille
  Name hoveredSummonOwnerId;  // whose pastille stands in for the hovered summon
  bool isHoveredPawnEnemy = false;
  Name hoveredPastillePawnId;
  Name hoveredTypeKey;        // the kind of the hovered enemy, in tower defence
  Name forcedPastillePawnId;  // counts as hovered wherever the pointer is
  std::vector<Name> forcedPastilleSlideIds;
  std::vector<Name> tdEnemyPreviewPawnIds;  // enemies whose spells stay shown over them
  Name hoveredRowPawnId;   // among the planned actions
  Name highlightedPawnId;  // whose arrows are shown
};

}  // namespace match
