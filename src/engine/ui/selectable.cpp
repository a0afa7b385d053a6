/*
 * Works out in Late how a control should look, from flags that the pointer handlers set, and fades
 * the graphic's shade towards that colour. A change of state is found by comparing with the state
 * last shown, so whoever changes a flag needn't announce it. Selection holds the one selected
 * control of a world and tells the old one before the new one.
 */
#include "engine/ui/selectable.h"

#include "base/maths.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "engine/ui/group.h"
#include "engine/ui/selection.h"

namespace engine {

bool Selectable::CanInteract() const { return IsOn() && isInteractable && IsInteractable(object()); }

Selectable::State Selectable::CurrentState() const {
  // The first that holds wins: a selected control under the pointer shows as highlighted.
  if (!CanInteract()) return State::Disabled;
  if (_isPressed) return State::Pressed;
  if (_isUnderPointer) return State::Highlighted;
  return IsSelected() ? State::Selected : State::Normal;
}

bool Selectable::IsSelected() const { return Selected(world()) == this; }

Graphic* Selectable::Target() const { return target ? target.Get() : object().Get<Graphic>(); }

// A face that sinks shows the state together with the foot that it lies on.
static Graphic* FootOf(const Selectable& control) {
  return control.sinks > 0 ? control.object().Get<Graphic>() : nullptr;
}

Color Selectable::ColorOf(State state) const {
  switch (state) {
    case State::Highlighted: return highlighted;
    case State::Pressed: return pressed;
    case State::Selected: return selected;
    case State::Disabled: return disabled;
    case State::Normal: break;
  }
  return normal;
}

void Selectable::Enabled() {
  _state = CurrentState();
  // This counts the fade as done, so that the next Late shows the colour at once.
  _faded = fade;
}

// The pointer may be gone when this comes back.
void Selectable::Disabled() {
  _isUnderPointer = _isPressed = false;
  SinkTo(0);
  if (IsSelected()) Deselect(world());
}

void Selectable::Late() {
  if (State now = CurrentState(); now != _state) {
    _state = now;
    // A fade that is broken off goes on from the colour it had reached.
    _from = _shown;
    _faded = 0;
  }
  SinkTo(_state == State::Pressed ? sinks : 0);
  Color to = ColorOf(_state);
  if (_faded >= fade && _shown == to) return;
  _faded += static_cast<float>(Time().realDelta);
  // A fade of 0 takes the first branch, so nothing is divided by zero.
  _shown = _faded >= fade ? to : base::Lerp(_from, to, _faded / fade);
  Graphic* foot = FootOf(*this);
  if (Graphic* graphic = foot ? foot : Target()) graphic->shade = _shown;
}

void Selectable::SinkTo(float depth) {
  Graphic* graphic = depth == _sunk ? nullptr : Target();
  // Only the difference is applied, which keeps other moves of the target: sinking to 4 adds -4,
  // coming back to 0 adds 4.
  if (graphic)
    SetPosition(*graphic, graphic->transform().AnchoredPosition() + Vec2{0, std::exchange(_sunk, depth) - depth});
}

void Selectable::PointerDown(PointerEvent& event) {
  if (event.pointer != LeftButton && !event.IsTouch()) return;
  _isPressed = true;
  if (CanInteract()) Select(*this);
}

void SetInteractable(Ref<Selectable> control, bool isInteractable) {
  if (control) control->isInteractable = isInteractable;
}

// --- selection ---

void Selection::Choose(Ref<Selectable> control) {
  if (control == _selected) return;
  Ref<Selectable> before = std::exchange(_selected, control);
  if (before) before->OnDeselect();
  // OnDeselect may have chosen another control, which then stays selected, and this one isn't
  // told.
  if (control && control == _selected) control->OnSelect();
}

void Selection::NotePress(Object* pressed) {
  const Object* selected = _selected ? &_selected->object() : nullptr;
  if (selected && !(pressed && pressed->IsInside(*selected))) Choose(nullptr);
}

Selectable* Selected(World& world) { return world.System<Selection>()._selected.Get(); }
void Select(Ref<Selectable> control) {
  if (control) control->world().System<Selection>().Choose(control);
}
void Deselect(World& world) { world.System<Selection>().Choose(nullptr); }

}  // namespace engine
