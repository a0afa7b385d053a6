#include "menu/sign_in/forms/fields.h"

#include "base/text.h"
#include "engine/assets/asset.h"
#include "engine/ui/devices.h"
#include "menu/sign_in/forms/keyboard_cursor.h"

namespace menu {

using engine::Input, engine::InputField, engine::Key, engine::Ref;

std::string Typed(Ref<InputField> field) { return field ? field->text : ""; }
std::string Trimmed(Ref<InputField> field) { return std::string(base::Trim(Typed(field))); }

bool IsFormSubmitted() {
  return (Input()[Key::Enter].wentDown || Input()[Key::KeypadEnter].wentDown) && !KeyboardCursor::IsOnButton();
}

bool IsNextFieldWanted() { return Input()[Key::Tab].wentDown; }

void FocusNextField(engine::Part form, Ref<InputField> skipped) {
  if (!form) return;
  auto fields = form->AllInChildren<InputField>();
  std::erase_if(fields, [&](InputField* field) { return !field->isInteractable || skipped == field; });
  if (fields.empty()) return;
  auto focused = std::ranges::find_if(fields, &InputField::IsFocused);
  bool wraps = focused == fields.end() || focused + 1 == fields.end();
  (wraps ? fields.front() : focused[1])->Focus();
}

void KeepFocusOnEnter(engine::Component& owner, engine::Object& form) {
  if (engine::IsPhone()) return;  // there the keyboard would hide the answer
  for (InputField* field : form.AllInChildren<InputField>(engine::Inactive::Include))
    owner.WhileAlive(field->submitted, [field](const std::string&) { field->Focus(); });
}

}  // namespace menu
