#pragma once
// Values that are dragged along a track.

#include "engine/objects/action.h"
#include "engine/ui/selectable.h"

namespace engine {

// The handle and the end of the fill stand at the value, inside their parents.
struct Slider : Selectable, DragHandler {
  float min = 0, max = 1;
  float value = 0;                  // may be written: nobody is told then
  bool isWhole = false;             // only whole numbers
  bool isVertical = false;          // upwards
  Ref<Object> fill, handle;
  Action change;
  FIELDS_AFTER(Selectable, Slider, min, max, value, isWhole, isVertical, (fill, MayMiss), (handle, MayMiss), change)

  base::Event<float> changed;
  void Set(float value);            // tells

  void Enabled() override;
  void Late() override;
  void PointerDown(PointerEvent& event) override;
  void Drag(PointerEvent& event) override;

 private:
  float InRange(float value) const;
  void Show();
  void Follow(PointerEvent& event);
  Vec2 _grip;                       // from the handle's middle to where it was taken
};

// Shows which part of a whole is seen, and moves it.
struct Scrollbar : Selectable, DragHandler {
  float value = 0;                  // 0 left or bottom, 1 right or top; may be written
  float part = 1;                   // of the whole that is seen: the handle's length
  bool isVertical = true;
  Ref<Object> handle;
  FIELDS_AFTER(Selectable, Scrollbar, value, part, isVertical, handle)

  base::Event<float> changed;
  void Set(float value);            // tells

  void Enabled() override;
  void Late() override;
  void PointerDown(PointerEvent& event) override;
  void Drag(PointerEvent& event) override;

 private:
  void Show();
  void Follow(PointerEvent& event);
  Vec2 _grip;
};

void SetValue(Ref<Slider> slider, float value);  // tells nobody

}  // namespace engine
