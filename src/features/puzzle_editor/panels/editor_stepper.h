/*
 * Turns clicks on two buttons into steps of -1 and 1, while the listener keeps the number and
 * calls Show with it.
 */
#pragma once
// A number between a minus and a plus.

#include "features/common.h"

namespace features {

struct EditorStepper : Component {
  Ref<Button> minus, plus;
  Ref<Text> valueText;
  FIELDS(EditorStepper, minus, plus, valueText)

  void WhenStepped(Component& listener, std::function<void(int by)> step) const {
    WhenClicked(minus, listener, [step] { step(-1); });
    WhenClicked(plus, listener, [step] { step(1); });
  }

  // At `min` the minus is disabled, at `max` the plus.
  void Show(int value, int min, int max) const {
    SetText(valueText, std::to_string(value));
    SetInteractable(minus, value > min);
    SetInteractable(plus, value < max);
  }
};

}  // namespace features
