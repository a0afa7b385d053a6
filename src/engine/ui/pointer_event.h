#pragma once
// What pointers tell components. A component beside or above what is pointed at takes part by one of these bases:
//
//   struct Cell : Component, HoverHandler {
//     void PointerEnter(PointerEvent& event) override { if (event.isPressed) Paint(); }
//   };
//
// Entering and leaving count for all ancestors; everything else goes to the nearest object that handles it, there to
// all components that do. A component that is switched off hears nothing.

#include "base/vector.h"
#include "engine/objects/object.h"

namespace engine {

using base::Vec2;

// One pointer, for as long as the mouse is there or the finger is down: references to it read none afterwards.
struct PointerEvent : base::Tracked {
  int pointer = -1;            // a touch from 0 on, or a MouseButton
  Vec2 position;               // pixels
  Vec2 delta;                  // since its last event
  Vec2 wheel;                  // 120 a notch
  Vec2 pressPosition;
  Ref<Object> under;           // the topmost object now
  Ref<Object> pressed;         // the topmost one when it went down
  int clicks = 0;              // in a row, on the same object
  bool isPressed = false;
  bool isDragging = false;
  bool mayClick = false;       // code may clear it: a long press is no click

  bool IsTouch() const { return pointer >= 0; }
};

struct HoverHandler {
  virtual void PointerEnter(PointerEvent&) {}
  virtual void PointerExit(PointerEvent&) {}

 protected:
  ~HoverHandler() = default;
};

struct PressHandler {
  virtual void PointerDown(PointerEvent&) {}
  virtual void PointerUp(PointerEvent&) {}

 protected:
  ~PressHandler() = default;
};

struct ClickHandler {
  virtual void PointerClick(PointerEvent& event) = 0;

 protected:
  ~ClickHandler() = default;
};

// A press that moves far enough becomes a drag, and gives no click any more.
struct DragHandler {
  virtual void PrepareDrag(PointerEvent&) {}  // it went down, and may become one
  virtual void BeginDrag(PointerEvent&) {}
  virtual void Drag(PointerEvent&) {}
  virtual void EndDrag(PointerEvent&) {}

 protected:
  ~DragHandler() = default;
};

struct ScrollHandler {
  virtual void Scroll(PointerEvent& event) = 0;

 protected:
  ~ScrollHandler() = default;
};

// Delivers a click as a pointer would, to the nearest handler on or above the part. Whether there is one.
bool Click(Part part, PointerEvent& event);
Object* ClickTarget(Part part);

float DragThreshold();  // pixels

}  // namespace engine
