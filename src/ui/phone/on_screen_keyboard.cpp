#include "ui/phone/on_screen_keyboard.h"

#include "base/log.h"
#include "engine/objects/clock.h"
#include "ui/phone/screen_edges.h"

namespace ui {

float OnScreenKeyboard::Top() {
  engine::ScreenKeyboard keyboard = Reported();
  if (!keyboard.isVisible) return 0;
  return TopBySystem().value_or(keyboard.height > 0 ? keyboard.height : usualShare * ScreenSize().y);
}

std::optional<float> OnScreenKeyboard::TopBySystem() {
  constexpr int framesBetween = 5;
  if (!AskSystem || _imeInsetsUnavailable) return std::nullopt;
  if (engine::Time().frame < _imeNextPollFrame) return _imeTopCache;
  _imeNextPollFrame = engine::Time().frame + framesBetween;
  try {
    auto [viewHeight, keyboard] = AskSystem();
    return _imeTopCache = viewHeight < 1 ? 0 : keyboard.value_or(0) * ScreenSize().y / viewHeight;
  } catch (const std::exception& error) {
    _imeInsetsUnavailable = true;
    base::LogWarning(std::string("[MobileInputBar] The keyboard's height cannot be read, the engine's area is used: ") +
                     error.what());
    return std::nullopt;
  }
}

}  // namespace ui
