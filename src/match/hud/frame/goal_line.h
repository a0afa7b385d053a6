#pragma once
// Says what wins, in the first turn of a player's first duel, and of his first tower defence against others.

#include <string>

#include "match/common.h"

namespace match {

class GoalLine : public Component {
 public:
  Ref<Object> line;
  Ref<engine::Text> goal;
  FIELDS(GoalLine, line, goal)

  void Frame() override;

 private:
  bool IsNews(const std::string& kind);
};

}  // namespace match
