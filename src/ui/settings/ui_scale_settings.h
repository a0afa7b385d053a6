#pragma once
// How large the player wants the interface of a match.

#include <string>
#include <string_view>

#include "base/event.h"

namespace ui {

struct UiScaleSettings {
  static constexpr std::string_view PrefKey = "Quenvale.UiScale";
  static constexpr float Min = 0.8f, Max = 1.3f, Step = 0.05f, Default = 1;

  static base::Event<float>& Changed();  // by every `SetValue`, also one that changes nothing

  static float Value();
  static void SetValue(float value);
  static float Snap(float value);
  static std::string Label(float value);  // "125 %", or as much as there is room for
  static inline float room = Max;         // on the screen of a match
};

}  // namespace ui
