#pragma once
// Beside a button that could take back what the last click has done, or asks for a second one to be sure. The second
// half of a double click is none there, while who presses one button and then another means both, however quick he is:
//
//   <panel button="yes" doubleClickIsOne="yes"/>                  that ends the turn, and takes that back
//   <panel button="yes" doubleClickIsOne.comesUnasked="yes"/>     that closes what shows over buttons still being pressed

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
