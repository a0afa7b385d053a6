#pragma once
// Lets the keyboard reach every control below it: Up and Down go from one to the next, and so does Tab where there is
// no field to type in; Enter or Space presses the button that wears the ring. The one on the highest canvas listens.

#include "engine/ui/button.h"

namespace menu {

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
