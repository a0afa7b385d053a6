#pragma once
// What the first half of a double click has opened or uncovered takes no second one. This stands beside a button that
// stays in its place, where a second click would take back, repeat or confirm what the first has done:
//
//   <panel button="yes" doubleClickIsOne="yes"/>                  that ends the turn, and takes that back
//   <panel button="yes" doubleClickIsOne.comesUnasked="yes"/>     that comes by itself, over buttons still being
//   pressed

#include "engine/objects/clock.h"
#include "engine/objects/component.h"
#include "engine/ui/pointers.h"

namespace ui {

class DoubleClickIsOne : public engine::Component, public engine::PressHandler {
 public:
  bool comesUnasked = false;  // a press just after it has shown was meant for what lay there
  FIELDS(DoubleClickIsOne, comesUnasked)

  void Enabled() override { _shown = engine::Time().realTime; }
  void PointerDown(engine::PointerEvent& event) override {
    constexpr double seconds = 0.5;
    bool isUnmeant = comesUnasked && engine::Time().realTime - _shown < seconds;
    if (isUnmeant || world().System<engine::Pointers>().IsSecondHalf()) event.mayClick = false;
  }

 private:
  double _shown = -1;
};

}  // namespace ui
