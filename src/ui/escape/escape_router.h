#pragma once
// What Escape, and a phone's back key, does anywhere in the game: it closes the window that lies on top, else goes back
// one page of the menu, else opens the settings. A screen takes part in one of four ways:
//
//   struct QuestWindowView : ClosableView { ... };    Escape presses its part "closeButton"
//   struct Hall : Component, Closable { ... };        it says itself whether and how it closes
//   <rect escapeBlocker="yes">                        while this lies on top, Escape does nothing
//   if (EscapeRouter::TakePress()) Deselect();        for what lies below all windows, such as the board

#include "engine/objects/component.h"
#include "engine/objects/object.h"
#include "engine/ui/button.h"

namespace ui {

struct Closable {
  virtual bool CanCloseOnEscape() const { return true; }  // asked only of active components
  virtual void CloseOnEscape() = 0;
  virtual engine::Part EscapeWindow() const { return nullptr; }  // what it closes, where that is not its own object
  virtual bool ClosesWhileTyping() const { return false; }  // else Escape first leaves the text field

 protected:
  ~Closable() = default;
};

struct ClosableView : engine::Component, Closable {
  engine::Ref<engine::Button> closeButton;
  FIELDS(ClosableView, closeButton)

  bool CanCloseOnEscape() const override { return IsActive(closeButton) && closeButton->isInteractable; }
  void CloseOnEscape() override { closeButton->Invoke(); }
};

struct EscapeBlocker : engine::Component {};

// The pages of the main menu.
struct BackNavigation {
  virtual bool TryGoBack() = 0;

 protected:
  ~BackNavigation() = default;
};

class EscapeRouter : public engine::Component {
 public:
  static constexpr int stepOrder = 890;  // behind all that handle the key themselves, before the sounds of the frame

  static void Bootstrap();  // after the first scene
  static void Consume();
  static bool ConsumedThisFrame();
  // Whether the key went down in this frame and neither a window nor a text field wants it; it is consumed then.
  static bool TakePress();
  // Whether other keys, too, are meant for this part: not while a window lies over it.
  static bool LeavesKeysTo(const engine::Object& part);
  static void CloseWindows();  // all that Escape could close

  void Late() override;
};

}  // namespace ui
