#pragma once
// Reading the fields of a form, and the keys that every form knows.

#include "engine/ui/button.h"
#include "engine/ui/input_field.h"

namespace menu {

std::string Typed(engine::Ref<engine::InputField> field);    // empty for a missing one
std::string Trimmed(engine::Ref<engine::InputField> field);  // everything but passwords is read so

bool IsFormSubmitted();    // by Enter, in this frame
bool IsNextFieldWanted();  // by Tab
void FocusNextField(engine::Part form, engine::Ref<engine::InputField> skipped = nullptr);
void KeepFocusOnEnter(engine::Component& owner, engine::Object& form);  // so that a slip can be mended at once

// Lets the keyboard reach every control below it: Up and Down go from one to the next, and so does Tab where there is
// no field to type in; Enter or Space presses the button that wears the ring, unless a window lies over it.
class KeyboardCursor : public engine::Component {
 public:
  static constexpr int stepOrder = 10;  // forms ask first whether Enter is theirs

  static bool IsOnButton();
  static bool HasKeys(engine::Object& part);  // one was pressed, and no window lies over the part
  void Frame() override;

 private:
  int WayAskedFor() const;
  void Move(int way);

  static inline engine::Ref<engine::Button> _button;
  static inline engine::Ref<engine::Object> _ring;
};

}  // namespace menu
