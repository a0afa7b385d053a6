#pragma once
// Reading the fields of a form, and the keys that every form knows.

#include "engine/ui/input_field.h"

namespace menu {

std::string Typed(engine::Ref<engine::InputField> field);    // empty for a missing one
std::string Trimmed(engine::Ref<engine::InputField> field);  // everything but passwords is read so

bool IsFormSubmitted();    // by Enter, in this frame
bool IsNextFieldWanted();  // by Tab
void FocusNextField(engine::Part form, engine::Ref<engine::InputField> skipped = nullptr);
void KeepFocusOnEnter(engine::Component& owner, engine::Object& form);  // so that a slip can be mended at once

}  // namespace menu
