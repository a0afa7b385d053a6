/*
 * Turns pointer clicks into a call of the control's action, followed by an event for listeners in
 * code. A toggle flips its state and updates its mark before it tells either.
 */
#include "engine/ui/button.h"

#include "engine/ui/devices.h"

namespace engine {
namespace {

bool Counts(const Selectable& control, const PointerEvent& event) {
  return control.CanInteract() && (event.IsTouch() || event.pointer == LeftButton);
}

}  // namespace

void Button::Invoke() {
  // The action may destroy this button. The reference then tests false, and the event that went
  // with it is left alone.
  Ref<Button> self = *this;
  click.Call(object());
  if (self) clicked.Raise();
}

void Button::PointerClick(PointerEvent& event) {
  if (Counts(*this, event)) Invoke();
}

void Toggle::Set(bool checked) {
  if (checked == isChecked) return;
  isChecked = checked;
  SetActive(mark, isChecked);
  Ref<Toggle> self = *this;
  change.Call(object());
  if (self) changed.Raise(checked);
}

void Toggle::Enabled() {
  Selectable::Enabled();
  SetActive(mark, isChecked);
}

// Code may write isChecked without telling anyone, so the mark is brought into line here too.
void Toggle::Late() {
  Selectable::Late();
  SetActive(mark, isChecked);
}

void Toggle::PointerClick(PointerEvent& event) {
  if (Counts(*this, event)) Set(!isChecked);
}

void SetChecked(Ref<Toggle> toggle, bool isChecked) {
  if (toggle) toggle->isChecked = isChecked;
}

}  // namespace engine
