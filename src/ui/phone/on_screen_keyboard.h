#pragma once
// How much of the screen a phone's keyboard hides.

#include <functional>
#include <optional>

#include "engine/ui/devices.h"

namespace ui {

class OnScreenKeyboard {
 public:
  struct Insets {  // in the pixels of the system's view of the game
    float viewHeight = 0;
    std::optional<float> keyboard;
  };
  static inline std::function<engine::ScreenKeyboard()> Reported = &engine::CurrentScreenKeyboard;
  static inline std::function<Insets()> AskSystem;  // exact, where a port fills it; it may throw

  static constexpr float usualShare = 0.45f;  // of the screen's height

  float Top();  // pixels; 0 while it is not there

 private:
  std::optional<float> TopBySystem();

  bool _imeInsetsUnavailable = false;
  float _imeTopCache = 0;
  std::int64_t _imeNextPollFrame = 0;
};

}  // namespace ui
