#pragma once
// Says what wins, in the first turn of a player's first match with that goal.

#include "match/common.h"
#include "ui/loc/localized_text.h"

namespace match {

struct GoalLine : Component {
  Ref<Object> line;
  Ref<ui::LocalizedText> text;
  bool isOfTowers = false;  // it has another place there
  FIELDS(GoalLine, line, text, isOfTowers)

  void Frame() override;

 private:
  void Take(std::string_view goal);
  std::string _goal, _knownKey;
};

}  // namespace match
