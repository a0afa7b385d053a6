/*
 * Resets the button's colours whenever it is enabled, and plays the cancel sound on a click if
 * that is wanted.
 */
#include "match/hud/plan/cancel_action_button_feedback.h"

#include "match/hud/widgets/hud_icon_button.h"
#include "ui/sound/sound_manager.h"

namespace match {

void CancelActionButtonFeedback::Enabled() {
  Apply(false, false);
  auto* button = object().Get<engine::Button>();
  if (!button) return;
  SwitchColorTransitionOff(*button);
  WhileEnabled(button->clicked, [this] {
    if (playClickSound) ui::SoundManager::Sfx(&ui::Sounds::hudActionCancel);
  });
}

void CancelActionButtonFeedback::Apply(bool hovered, bool pressed) {
  _hovered = hovered;
  _pressed = pressed;
  // Pressed wins over hovered.
  engine::SetColor(icon, pressed ? pressedColor : hovered ? hoverColor : normalColor);
}

}  // namespace match
