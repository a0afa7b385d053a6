#pragma once
// Says what wins, in the first turn of a player's first duel, and of his first tower defence against others.

#include "match/common.h"

namespace match {

struct GoalLine : Component {
  Ref<Object> line;
  Ref<engine::Text> goal;
  FIELDS(GoalLine, line, goal)

  void Frame() override;
};

}  // namespace match
