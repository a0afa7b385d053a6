#pragma once
// Opens a tooltip for the element that it stands on: while the mouse is over it, or on phones by a long press or a tap,
// until the next tap. Where a tap does something of its own, only a long press opens it.

#include <functional>

#include "engine/ui/pointer_event.h"

namespace ui {

class TooltipManager;

class TooltipTrigger : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  std::function<void()> onHoverEnter, onHoverExit;

  void ShowTooltip();
  void Closed();  // by whatever

  void Created() override;
  void Disabled() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;

 protected:
  virtual bool Show(TooltipManager& tooltips) = 0;  // false: there is nothing to tell
  virtual bool TapHasOwnAction() const { return false; }
  virtual bool TellsOwner() const { return true; }  // by `onHoverEnter` and `onHoverExit`

 private:
  void Open();
  void Close();

  bool _isOpen = false;
};

// Tells of fingers that stay on an element, on phones. Such a press is no click any more.
class LongPressTooltip : public engine::Component, public engine::PressHandler, public engine::HoverHandler {
 public:
  static constexpr float Delay = 0.5f;  // real seconds

  // The host gets one if it has none. The same handler under the same key is called once.
  template <class Owner, class Handler>
  static LongPressTooltip& Attach(engine::Object& host, Owner& owner, Handler onLongPress,
                                  std::string_view key = "long press") {
    auto& press = host.GetOrAdd<LongPressTooltip>();
    owner.WhileAlive(press.LongPressed, onLongPress, key);
    return press;
  }

  base::Event<> LongPressed;
  bool LastPressWasLong() const { return _wasLong; }
  void Cancel() { _press = nullptr; }

  void PointerDown(engine::PointerEvent& event) override;
  void PointerUp(engine::PointerEvent&) override { Cancel(); }
  void PointerExit(engine::PointerEvent&) override { Cancel(); }
  void Disabled() override { Cancel(); }
  void Frame() override;

 private:
  engine::Ref<engine::PointerEvent> _press;
  double _downAt = 0;
  bool _wasLong = false;
};

}  // namespace ui
