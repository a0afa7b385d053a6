#pragma once
// Says what wins, in the first turn of a player's first duel, or of his first tower defence against others.

#include "match/common.h"

namespace match {

struct GoalLine : Component {
  Ref<Object> line;
  bool isOfTowers = false;
  FIELDS(GoalLine, line, isOfTowers)

  void Frame() override;
};

}  // namespace match
