#pragma once
// What all controls share: they can be switched off, show what the pointer does to them, and one of them is selected.

#include "engine/graphics/graphic.h"
#include "engine/ui/pointer_event.h"

namespace engine {

class Selectable : public Component, public HoverHandler, public PressHandler {
 public:
  enum class State { Normal, Highlighted, Pressed, Selected, Disabled };

  bool isInteractable = true;       // groups above may still say no
  Ref<Graphic> target;              // shows the state, with all below it; none: the graphic beside the control
  Color normal, highlighted{1.15f, 1.15f, 1.15f, 1}, pressed{0.85f, 0.85f, 0.85f, 1}, selected,
      disabled{0.6f, 0.6f, 0.6f, 0.45f};
  float fade = 0.1f;                // seconds from one of these colours to the next
  float sinks = 0;                  // how far the target moves down while it is pressed
  FIELDS(Selectable, isInteractable, (target, MayMiss), normal, highlighted, pressed, selected, disabled, fade, sinks)

  bool CanInteract() const;         // on, interactable, and so are the groups above
  State CurrentState() const;
  bool IsSelected() const;
  virtual bool KeepsEscape() const { return false; }  // while it is selected, Escape means something to it

  // Whoever overrides one of these calls it, too.
  void Enabled() override;
  void Late() override;
  void Disabled() override;
  void PointerEnter(PointerEvent&) override { _isUnderPointer = true; }
  void PointerExit(PointerEvent&) override { _isUnderPointer = false; }
  void PointerDown(PointerEvent& event) override;
  void PointerUp(PointerEvent&) override { _isPressed = false; }

 protected:
  friend class Selection;
  virtual void OnSelect() {}
  virtual void OnDeselect() {}

 private:
  Graphic* Target() const;
  Color ColorOf(State state) const;
  void SinkTo(float depth);

  Color _from, _shown;
  float _sunk = 0;
  State _state = State::Normal;     // that is shown, or being faded to
  float _faded = 1;
  bool _isUnderPointer = false, _isPressed = false;
};

// The selected control of a world: what was pressed last, or what code chose. A press elsewhere selects none.
Selectable* Selected(World& world);
void Select(Ref<Selectable> control);
void Deselect(World& world);

void SetInteractable(Ref<Selectable> control, bool isInteractable);

}  // namespace engine
