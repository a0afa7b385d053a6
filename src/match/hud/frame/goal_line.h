#pragma once
// Says what wins, in the first turn of a player's first duel, and of his first tower defence against others.

#include "match/common.h"

namespace match {

struct GoalLine : Component {
  Ref<Object> line;
  Ref<engine::Text> goal;
  float clockHeight = 0;  // so much lower it stands while the turn has a clock
  FIELDS(GoalLine, line, goal, clockHeight)

  void Frame() override;
};

}  // namespace match
