/*
 * Turns device events into calls on the components under each pointer. An event first moves its
 * pointer, which finds what lies below and reports leaving and entering; a press then fixes the
 * targets for the drag, the release and the click. The mouse counts as one pointer for each
 * button, and of these only the left one reports entering and leaving. The last press is
 * remembered across pointers, to tell a double click from a press that lands on something just
 * uncovered. Handlers may destroy objects, so targets are held as references that turn null.
 */
#include "engine/ui/pointers.h"

#include <algorithm>

#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/canvases.h"
#include "engine/ui/pointer_acts.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"

namespace engine {
namespace {

constexpr double nextClickWithin = 0.3;  // seconds between presses

template <class Handler>
Object* HandlerOf(Object* object) {  // on it or above
  for (; object; object = object->Parent())
    for (const auto& component : object->Components())
      if (component->IsOn() && As<Handler>(component.get())) return object;
  return nullptr;
}

// Each handler may switch, remove and destroy whatever it likes, itself included.
template <class Handler>
void Tell(Ref<Object> object, void (Handler::*what)(PointerEvent&), PointerEvent& event) {
  // Size and object are read anew each round, because a handler may shorten the list or destroy
  // the object, which empties the reference. An exception is logged, and the next component still
  // hears.
  for (std::size_t i = 0; object && i < object->Components().size(); ++i) {
    Component& component = *object->Components()[i];
    Handler* handler = component.IsOn() ? As<Handler>(&component) : nullptr;
    if (!handler) continue;
    try {
      (handler->*what)(event);
    } catch (...) { LogFault(component, "pointer event", std::current_exception()); }
  }
}

}  // namespace

Pointers::Pointers(World& world) : _world(world) {
  world.frame().At(Step::Devices, [] { Input().BeginFrame(); });
  world.frame().At(Step::Pointers, [this] { Run(); });
}

void Pointers::Run() {
  _isOverUi = false;
  for (const DeviceEvent& event : Input().Events()) Take(event);
  for (std::size_t i = 0; i < _pointers.size(); ++i) {
    Hover(*_pointers[i]);  // what lies below may have moved
    // Who pressed a button and slid off within the same frame still counts as over the interface:
    // the place of the act decides, not where the pointer ended up.
    std::optional<Vec2> acted = PlaceOfAct(_pointers[i]->event.pointer);
    _isOverUi |= acted ? IsOverUi(*acted) : _pointers[i]->isOverUi;
  }
}

void Pointers::Take(const DeviceEvent& event) {
  switch (event.kind) {
    case DeviceEvent::Move:
      Get(event.pointer);
      for (std::size_t i = 0; i < _pointers.size(); ++i) {  // the mouse is one pointer for each button that is down
        int number = _pointers[i]->event.pointer;
        if (number == event.pointer || (number < 0 && event.pointer < 0)) Move(*_pointers[i], event.position);
      }
      return;
    case DeviceEvent::Down: {
      Pointer& pointer = Get(event.pointer);
      Move(pointer, event.position);
      _isOverUi |= pointer.isOverUi;  // for this frame, whatever it closes
      return Press(pointer);
    }
    case DeviceEvent::Up:
    case DeviceEvent::Cancel: {
      Pointer& pointer = Get(event.pointer);
      Move(pointer, event.position);
      _isOverUi |= pointer.isOverUi;
      return Release(pointer, event.kind == DeviceEvent::Cancel);
    }
    case DeviceEvent::Scroll: {
      Pointer& pointer = Get(LeftButton);
      Move(pointer, event.position);
      pointer.event.wheel = event.wheel;
      // Forgets the last press: the content may have scrolled, and the next press shouldn't be
      // paired with it.
      _lastPress = -1;
      return Tell(HandlerOf<ScrollHandler>(pointer.event.under.Get()), &ScrollHandler::Scroll, pointer.event);
    }
    default: return;
  }
}

Pointers::Pointer& Pointers::Get(int number) {
  for (const auto& pointer : _pointers)
    if (pointer->event.pointer == number) return *pointer;
  Pointer& made = *_pointers.emplace_back(std::make_unique<Pointer>());
  made.event.pointer = number;
  return made;
}

// --- what lies below ---

Object* Pointers::Find(Vec2 pixel) {
  // The interface goes before the world. _hits stays as this search left it, and Hover() reads it
  // afterwards.
  if (IsOverUi(pixel)) return &_hits[0]->object();
  Camera* camera = Camera::Main(_world);
  if (!camera) return nullptr;
  static std::vector<BoxCollider*> colliders;
  FindColliders(_world, camera->ScreenToWorld(pixel), colliders);
  return colliders.empty() ? nullptr : &colliders[0]->object();
}

bool Pointers::IsOverUi(Vec2 pixel) {
  _world.System<Canvases>().FindHits(pixel, _hits);
  return !_hits.empty();
}

void Pointers::Hover(Pointer& pointer) {
  Object* under = Find(pointer.event.position);
  pointer.event.under = under;
  // An unmeant press counts as over the interface until it is let go, even where only the world
  // lies below.
  pointer.isOverUi = !_hits.empty() || pointer.isUnmeant;
  // Otherwise the mouse would enter once for each of its buttons.
  if (!pointer.event.IsTouch() && pointer.event.pointer != LeftButton) return;
  auto& entered = pointer.entered;
  // The list runs from the innermost object outwards. From a button to a label in the same window,
  // the button is left and the window stays, as it is around the label too; then the label goes in
  // front of it. An object destroyed meanwhile is dropped as well.
  while (!entered.empty() && !(entered[0] && under && under->IsInside(*entered[0]))) {
    Ref<Object> left = entered[0];
    entered.erase(entered.begin());
    Tell(left, &HoverHandler::PointerExit, pointer.event);
  }
  Ref<Object> innermost = entered.empty() ? nullptr : entered[0];
  std::size_t count = 0;
  for (Object* at = under; at && innermost != at; at = at->Parent())
    entered.insert(entered.begin() + static_cast<std::ptrdiff_t>(count++), at);
  // The size is checked again because a handler may lead back here and shorten the list.
  for (std::size_t i = 0; i < count && i < entered.size(); ++i)
    Tell(entered[i], &HoverHandler::PointerEnter, pointer.event);
}

// --- presses ---

void Pointers::Move(Pointer& pointer, Vec2 position) {
  PointerEvent& event = pointer.event;
  event.delta = position - event.position;
  event.position = position;
  Hover(pointer);
  if (event.isPressed && !(event.delta == Vec2{})) MoveDrag(pointer);
}

void Pointers::Press(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  event.isPressed = event.mayClick = true;
  event.isDragging = false;
  event.pressPosition = event.position;
  event.pressed = event.under;
  Object* under = event.under.Get();
  Object* clicked = HandlerOf<ClickHandler>(under);
  pointer.dragTarget = HandlerOf<DragHandler>(under);
  double now = _world.clock().realTime;
  // Comes before the press and click targets are set, as an unmeant press gets neither.
  JudgeSecondHalf(pointer, clicked, now);
  if (pointer.isUnmeant) {
    event.mayClick = false;
    _isOverUi = true;
  } else {
    pointer.pressTarget = HandlerOf<PressHandler>(under);
    pointer.clickTarget = clicked;
    // Presses at 0, 0.2 and 0.4 seconds on one target count 1, 2, 3, since each gap runs from the
    // press before; after a gap of 0.3 or more the count is 1 again.
    Ref<Object> target = pointer.pressTarget ? pointer.pressTarget : pointer.clickTarget;
    event.clicks =
        target && target == pointer.lastPressed && now - pointer.lastPress < nextClickWithin ? event.clicks + 1 : 1;
    pointer.lastPressed = target;
    pointer.lastPress = now;
    _world.System<Selection>().NotePress(under);
    Tell(pointer.pressTarget, &PressHandler::PointerDown, event);
  }
  if (event.IsTouch() && !pointer.isOverUi) JoinFingers(pointer);
  Tell(pointer.dragTarget, &DragHandler::PrepareDrag, event);
  // An unmeant press doesn't renew the time, so the wait ends doubleClickWithin after the first
  // press, however often one taps.
  if (!event.mayClick) return;  // who keeps clicking is heard
  _lastPress = clicked ? now : -1;
  _lastPlace = event.position;
  _lastTarget = pointer.clickTarget;
  _couldClick = true;  // until it is let go: a second finger may come before
  _wasOverUi = pointer.isOverUi;
}

// Two fingers in the world zoom it: they click nothing there, and carry nothing off.
void Pointers::JoinFingers(Pointer& second) {
  for (const auto& first : _pointers) {
    if (first.get() == &second || !first->event.IsTouch() || !first->event.isPressed || first->isOverUi) continue;
    for (Pointer* one : {first.get(), &second}) {
      // A drag already under way goes on; only a finger that hasn't begun one loses its click and
      // its drag target.
      if (one->event.isDragging) continue;
      one->event.mayClick = false;
      one->dragTarget = nullptr;
    }
  }
}

// The second half of a double click isn't meant for what the first has opened or uncovered. Who quickly chooses the
// neighbour in a list does mean it: that one lies beside the first place, even if the list was drawn anew. So does who
// empties a text field by the button in it, and goes on writing there. In the world things move away by themselves.
void Pointers::JudgeSecondHalf(Pointer& pointer, const Object* clicked, double now) {
  bool isThere =
      (pointer.event.position - _lastPlace).Length() < 4 * DragThreshold();  // fingers miss by some millimetres
  bool isDouble = now - _lastPress < doubleClickWithin && isThere;
  bool isSame = clicked && clicked == _lastTarget;
  _isSecondHalf = isDouble && isSame && _couldClick;
  const Object* field = clicked ? nullptr : HandlerOf<PressHandler>(pointer.event.under.Get());
  bool wasAround = field && _lastTarget && _lastTarget->IsInside(*field);
  bool isInWorld = !_wasOverUi && !pointer.isOverUi;
  // All of it must hold: quick and near, another target, not around the last target, not both
  // presses in the world, and the first place now leads to the same click target as this press. A
  // neighbour in a list fails the last test, because the first place still leads to a row of its
  // own.
  pointer.isUnmeant =
      isDouble && !isSame && !wasAround && !isInWorld && HandlerOf<ClickHandler>(Find(_lastPlace)) == clicked;
}

void Pointers::MoveDrag(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  if (!pointer.dragTarget) return;
  if (!event.isDragging) {
    if ((event.position - event.pressPosition).Length() < DragThreshold()) return;
    event.isDragging = true;
    event.mayClick = false;
    for (const auto& other : _pointers)  // one may rest while the other zooms; what nobody drags is tapped all the same
      if (event.IsTouch() && other->dragTarget) other->event.mayClick = false;
    _lastPress = -1;
    // The control is let go before the drag begins, and its target is emptied so that Release()
    // doesn't tell it a second time.
    Tell(std::exchange(pointer.pressTarget, nullptr), &PressHandler::PointerUp, event);
    Tell(pointer.dragTarget, &DragHandler::BeginDrag, event);
  }
  Tell(pointer.dragTarget, &DragHandler::Drag, event);
}

void Pointers::Release(Pointer& pointer, bool isCancelled) {
  PointerEvent& event = pointer.event;
  if (!event.isPressed) return;
  event.isPressed = pointer.isUnmeant = false;
  Tell(std::exchange(pointer.pressTarget, nullptr), &PressHandler::PointerUp, event);
  Ref<Object> clicked = std::exchange(pointer.clickTarget, nullptr);
  if (event.mayClick) _couldClick = false;  // who slips off has clicked nothing
  // Only a release over the click target of the press is a click; a cancelled one never is.
  if (event.mayClick && !isCancelled && clicked && clicked == HandlerOf<ClickHandler>(event.under.Get())) {
    const Selectable* control = clicked->Get<Selectable>();
    // Read before the click is told, because the handler may switch off or destroy the control.
    _couldClick = !control || control->CanInteract();
    Tell(clicked, &ClickHandler::PointerClick, event);
  }
  event.mayClick = false;
  Ref<Object> dragged = std::exchange(pointer.dragTarget, nullptr);
  if (event.isDragging) Tell(dragged, &DragHandler::EndDrag, event);
  event.isDragging = false;
  event.pressed = nullptr;
  // The left button's pointer lives on to hover. The others end here, and their removal comes last
  // because pointer and event refer into what it destroys.
  if (event.pointer == LeftButton) return;
  for (Ref<Object> left : std::exchange(pointer.entered, {})) Tell(left, &HoverHandler::PointerExit, event);
  std::erase_if(_pointers, [&](const auto& one) { return one.get() == &pointer; });
}

// --- for code ---

Object* ClickTarget(Part part) { return HandlerOf<ClickHandler>(part.Get()); }

bool Click(Part part, PointerEvent& event) {
  // Found before the click, so the answer holds even if the handler destroys the target.
  Object* target = ClickTarget(part);
  Tell(target, &ClickHandler::PointerClick, event);
  return target;
}

// Up to 160 dots per inch this is 10 pixels; 320 give 20.
float DragThreshold() { return std::max(10.0f, CurrentScreen().dotsPerInch / 16); }

bool IsOverUi(World& world) { return world.System<Pointers>().IsOverUi(); }
bool IsOverUi(World& world, Vec2 pixel) { return world.System<Pointers>().IsOverUi(pixel); }

}  // namespace engine
