#pragma once
// Beside a text: keeps it saying which turn it is.

#include "match/common.h"
#include "match/hud/frame/in_language.h"

namespace match {

class TurnLabel : public Component {
 public:
  static constexpr int stepOrder = 20;
  bool withPhase = false;
  FIELDS(TurnLabel, withPhase)

  void Frame() override;

 private:
  InLanguage<std::tuple<int, int, bool>> _shown;
};

}  // namespace match
