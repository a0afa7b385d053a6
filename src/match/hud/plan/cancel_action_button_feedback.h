/*
 * Pointer events set two flags, hovered and pressed, and every change goes through Apply, which
 * stores both and colours the icon at once.
 */
#pragma once
// Beside the button that takes a pawn's actions back: its colours and its sound.

#include "engine/ui/button.h"
#include "match/common.h"
#include "ui/sound/own_sounds.h"

namespace match {

class CancelActionButtonFeedback : public Component, public engine::HoverHandler, public engine::PressHandler,
                                   public ui::HasOwnClickSound {
 public:
  Ref<engine::Graphic> icon;
  Color normalColor;
  Color hoverColor{1, 150 / 255.0f, 140 / 255.0f, 1}, pressedColor{232 / 255.0f, 70 / 255.0f, 60 / 255.0f, 1};
  bool playClickSound = true;
  FIELDS(CancelActionButtonFeedback, icon, normalColor, hoverColor, pressedColor, playClickSound)

  void Enabled() override;
  void Disabled() override { Apply(false, false); }
  void PointerEnter(engine::PointerEvent&) override { Apply(true, _pressed); }
  // Leaving ends the press too, so the icon doesn't stay in the pressed colour when the pointer is
  // let go elsewhere.
  void PointerExit(engine::PointerEvent&) override { Apply(false, false); }
  void PointerDown(engine::PointerEvent&) override { Apply(_hovered, true); }
  // Hovering is kept, so a release over the button returns to the hover colour.
  void PointerUp(engine::PointerEvent&) override { Apply(_hovered, false); }

 private:
  void Apply(bool hovered, bool pressed);
  bool _hovered = false, _pressed = false;
};

}  // namespace match
