/*
 * Reads the fields of the sign-in forms and moves the keyboard's focus through them. The free
 * functions serve a form that has fields, while KeyboardCursor walks over all usable controls and
 * presses buttons. Its _button and _ring are static, so all cursors share one ring: Move places
 * it, and Frame removes it once its button is no longer selected or usable.
 */
#include "menu/sign_in/forms/fields.h"

#include "base/text.h"
#include "engine/assets/asset.h"
#include "engine/assets/template.h"
#include "engine/ui/devices.h"
#include "engine/ui/input_field.h"
#include "ui/escape/escape_router.h"

namespace menu {

using engine::Input, engine::InputField, engine::Key, engine::Ref, engine::Selectable;

std::string Typed(Ref<InputField> field) { return field ? field->text : ""; }
std::string Trimmed(Ref<InputField> field) { return std::string(base::Trim(Typed(field))); }

bool IsFormSubmitted() {
  // Enter on the ringed button belongs to KeyboardCursor; without this test the form would be
  // submitted by the same key press.
  return (Input()[Key::Enter].wentDown || Input()[Key::KeypadEnter].wentDown) && !KeyboardCursor::IsOnButton();
}

bool IsNextFieldWanted() { return Input()[Key::Tab].wentDown; }

void FocusNextField(engine::Part form, Ref<InputField> skipped) {
  if (!form) return;
  auto fields = form->AllInChildren<InputField>();
  std::erase_if(fields, [&](InputField* field) { return !field->isInteractable || skipped == field; });
  if (fields.empty()) return;
  if (Input().HasShift()) std::ranges::reverse(fields);
  auto focused = std::ranges::find_if(fields, &InputField::IsFocused);
  // With no field focused, or the last one, the first is next. For fields A, B, C and Shift held
  // the list is C, B, A, so A leads to C.
  bool wraps = focused == fields.end() || focused + 1 == fields.end();
  (wraps ? fields.front() : focused[1])->Focus();
}

void KeepFocusOnEnter(engine::Component& owner, engine::Object& form) {
  if (engine::IsPhone()) return;  // there the keyboard would hide the answer
  for (InputField* field : form.AllInChildren<InputField>(engine::Inactive::Include))
    owner.WhileAlive(field->submitted, [field](const std::string&) { field->Focus(); });
}

bool KeyboardCursor::IsOnButton() { return _ring && _button && _button->IsSelected() && _button->CanInteract(); }

void KeyboardCursor::Frame() {
  if (!IsOnButton()) engine::Destroy(_ring);
  if (!HasKeys(object())) return;
  bool presses = Input()[Key::Enter].wentDown || Input()[Key::KeypadEnter].wentDown || Input()[Key::Space].wentDown;
  // The button is shared by all cursors, so this one presses it only if it lies inside its own
  // part.
  if (presses && IsOnButton() && _button->object().IsInside(object())) _button->Invoke();
  else if (int way = WayAskedFor()) Move(way);
}

bool KeyboardCursor::HasKeys(engine::Object& part) {
  return std::ranges::count(Input().Events(), engine::DeviceEvent::KeyDown, &engine::DeviceEvent::kind) &&
         ui::EscapeRouter::LeavesKeysTo(part);
}

int KeyboardCursor::WayAskedFor() const {
  if (Input()[Key::Tab].wentDown && !object().InChildren<engine::InputField>()) return Input().HasShift() ? -1 : 1;
  // The two flags subtract to 1 for Down, -1 for Up, and 0 when both or neither went down.
  return Input()[Key::Down].wentDown - Input()[Key::Up].wentDown;
}

void KeyboardCursor::Move(int way) {
  auto controls = object().AllInChildren<Selectable>();
  std::erase_if(controls, [](Selectable* control) { return !control->CanInteract(); });
  if (controls.empty()) return;
  if (way < 0) std::ranges::reverse(controls);
  auto selected = std::ranges::find_if(controls, &Selectable::IsSelected);
  Selectable* next = selected == controls.end() || selected + 1 == controls.end() ? controls.front() : selected[1];
  engine::Destroy(_ring);
  // A field takes the focus without a ring, so Enter is then left to the form.
  if (auto* field = engine::As<engine::InputField>(next)) return field->Focus();
  engine::Select(next);
  _button = engine::As<engine::Button>(next);
  _ring = engine::Spawn("UI/KeyboardRing", next);
}

}  // namespace menu
