#pragma once
// Says what wins, in the first turn of a player's first duel, or of his first tower defence against others.

#include "match/common.h"

namespace match {

struct GoalLine : Component {
  Ref<Object> line;
  Ref<engine::Text> goal;
  bool isOfTowers = false;
  FIELDS(GoalLine, line, goal, isOfTowers)

  void Frame() override;
};

}  // namespace match
