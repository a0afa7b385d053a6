#pragma once
// Beside a button that could take back what the last click has done. The second half of a double click is none there:
//
//   <panel button="yes" doubleClickIsOne="yes"/>             that ends the turn, and takes that back
//   <panel button="yes" doubleClickIsOne.isOpened="yes"/>    that closes the window which a click has just opened

#include "engine/objects/clock.h"
#include "engine/objects/component.h"
#include "engine/ui/pointer_event.h"

namespace ui {

class DoubleClickIsOne : public engine::Component, public engine::PressHandler {
 public:
  bool isOpened = false;  // a click makes it appear, and is the first half, too
  FIELDS(DoubleClickIsOne, isOpened)

  void Enabled() override {
    if (isOpened) _lastPress = engine::Time().realTime;
  }
  void PointerDown(engine::PointerEvent& event) override {
    constexpr double seconds = 0.5;
    double now = engine::Time().realTime;
    if (now - std::exchange(_lastPress, now) < seconds) event.mayClick = false;
  }

 private:
  double _lastPress = -1;
};

}  // namespace ui
