#pragma once
// Submits the turn, by a click or with Enter.

#include "engine/ui/button.h"
#include "match/common.h"

namespace match {

struct TurnButton : Component {
  static constexpr bool needsRectangle = true;
  Ref<engine::Button> button;
  FIELDS(TurnButton, button)

  void Started() override;
  void Frame() override;

 private:
  void Submit();
};

}  // namespace match
