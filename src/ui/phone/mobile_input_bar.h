#pragma once
// A bar on top of a phone's keyboard: what is being written, and buttons to edit it. Off unless `ForceEnabled`.

#include "engine/text/text.h"
#include "engine/ui/input_field.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/widgets/lasting.h"

namespace ui {

class MobileInputBar;

// Takes no pointer itself: a press on it would end the writing.
struct MobileInputBarButton : engine::Component {
  engine::Ref<engine::Text> label;
  std::string operation;   // of the bar
  bool readsText = false;  // which a password doesn't allow
  FIELDS(MobileInputBarButton, label, operation, readsText)
};

// "UI/MobileInputBar", in pixels.
class MobileInputBarView : public engine::Component {
 public:
  engine::Ref<engine::Object> bar, toolbar;
  engine::Ref<engine::Text> preview, counter;
  std::vector<engine::Ref<MobileInputBarButton>> buttons;
  FIELDS(MobileInputBarView, bar, toolbar, preview, counter, buttons)

  void FitToScreen();
  void RefreshButtonStates(bool isPassword);
  void RefreshPreview(engine::InputField& field);
  void ForgetPreview() { _shown = {}; }

 private:
  struct Shown {
    std::u32string letters;
    std::size_t start = std::u32string::npos, end = std::u32string::npos;
  };
  Shown _shown;
};

// Lies over the bar, if it can as a child of the field, which then keeps the focus through a tap.
struct MobileInputBarCatcher : engine::Component, engine::ClickHandler, engine::PressHandler, engine::DragHandler {
  engine::Ref<MobileInputBar> Owner;
  bool isPressed = false;

  void PointerDown(engine::PointerEvent&) override { isPressed = true; }
  void PointerUp(engine::PointerEvent&) override { isPressed = false; }
  void PointerClick(engine::PointerEvent& event) override;
  void Disabled() override { isPressed = false; }
};

class MobileInputBar : public ui::Lasting<MobileInputBar> {
 public:
  static constexpr std::string_view ObjectName = "MobileInputBar";
  static inline bool ForceEnabled = false;  // desktops then pretend to have a keyboard on the screen
  static void Bootstrap();                  // after the first scene

  void OnCatcherClicked(base::Vec2 screenPosition);

  void SelectAll();
  void Copy();  // everything, where nothing is selected
  void Cut();
  void Paste();
  void Clear();
  void Done();
  OPERATIONS(MobileInputBar, SelectAll, Copy, Cut, Paste, Clear, Done)

  void Created() override;
  void Frame() override;

 private:
  struct Refocus {
    engine::Ref<engine::InputField> field;
    std::size_t anchor, caret;
    int frames = 1;
  };
  void GiveFocusBack();
  engine::InputField* CurrentField() const;
  void BuildCatcher();
  void Attach(engine::InputField* field);
  void SetVisible(bool isVisible);
  float KeyboardTop();
  void PlaceCatcher();

  engine::Ref<MobileInputBarView> _view;
  engine::Ref<MobileInputBarCatcher> _catcher;
  engine::Ref<engine::InputField> _field;
  bool _catcherStealsFocus = false;
  std::optional<Refocus> _pendingRefocus;
  OnScreenKeyboard _keyboard;
};

}  // namespace ui
