/*
 * Paints a button's background, border, label and icons as the pointer comes and goes, and plays
 * its sounds. Apply does the painting from two flags, hovered and dimmed, while the button's own
 * state colours are reset so that they don't mix in. The cancel button's feedback works alike with
 * hovered and pressed.
 */
#include "match/hud/widgets/hud_icon_button.h"

#include "ui/sound/sound_manager.h"

namespace match {

void SwitchColorTransitionOff(engine::Selectable& control) {
  control.normal = control.highlighted = control.pressed = control.selected = control.disabled = {};
}

void HudIconButton::Created() {
  _button = object().Get<engine::Button>();
  if (!background) background = object().Get<engine::Graphic>();
  if (_button) SwitchColorTransitionOff(*_button);
}

void HudIconButton::Enabled() {
  // Drops a hover that was left from before it was last disabled.
  Apply(false);
  if (_button) WhileEnabled(_button->clicked, &HudIconButton::OnClickSound);
}

void HudIconButton::SetDimmed(bool dimmed) {
  // Repaints just on a change, and keeps the hover as it is.
  if (std::exchange(_dimmed, dimmed) != dimmed) Apply(_hovered);
}

void HudIconButton::PointerEnter(engine::PointerEvent&) {
  if (_hovered) return;
  Apply(true);
  if (playHoverSound) ui::SoundManager::Sfx(&ui::Sounds::hudButtonHover);
}

void HudIconButton::PointerExit(engine::PointerEvent&) {
  if (_hovered) Apply(false);
}

void HudIconButton::OnClickSound() {
  if (playClickSound) ui::SoundManager::Sfx(&ui::Sounds::hudButtonClick);
}

void HudIconButton::Apply(bool hovered) {
  _hovered = hovered;
  engine::SetColor(background, hovered ? backgroundHover : backgroundNormal);
  if (border) border->borderColor = hovered ? borderHover : borderNormal;

  // Hover goes before dimmed.
  Color content = hovered ? contentHover : _dimmed ? contentDimmed : contentNormal;
  engine::SetColor(label, content);
  engine::SetColor(icon, content);
  for (const auto& extra : extraContents) engine::SetColor(extra, content);
  // Hovered without iconHover gives no picture, so the icon stays; dimmed without iconDimmed falls
  // back to iconNormal.
  if (auto picture = hovered ? iconHover : _dimmed && iconDimmed ? iconDimmed : iconNormal)
    engine::SetSprite(icon, picture);
}

void CancelActionButtonFeedback::Enabled() {
  Apply(false, false);
  auto* button = object().Get<engine::Button>();
  if (!button) return;
  SwitchColorTransitionOff(*button);
  WhileEnabled(button->clicked, [this] {
    if (playClickSound) ui::SoundManager::Sfx(&ui::Sounds::hudActionCancel);
  });
}

// Pressed goes before hover. Leaving the button clears both, so coming back with the finger still
// down shows just the hover colour.
void CancelActionButtonFeedback::Apply(bool hovered, bool pressed) {
  _hovered = hovered;
  _pressed = pressed;
  engine::SetColor(icon, pressed ? pressedColor : hovered ? hoverColor : normalColor);
}

}  // namespace match
