#pragma once
// Beside a button that could take back what the last click has done. The second half of a double click is none there,
// wherever its first half was:
//
//   <button text="PLAY" doubleClickIsOne="yes"/>      that starts a search, and stops it
//   <panel button="yes" doubleClickIsOne="yes"/>      that closes the window which a click has opened

#include "engine/objects/clock.h"
#include "engine/objects/component.h"
#include "engine/ui/pointer_event.h"

namespace ui {

class DoubleClickIsOne : public engine::Component, public engine::PressHandler {
 public:
  void Enabled() override { _since = engine::Time().realTime; }
  void PointerDown(engine::PointerEvent& event) override {
    constexpr double seconds = 0.5;
    double now = engine::Time().realTime;
    if (now - std::exchange(_since, now) < seconds) event.mayClick = false;
  }

 private:
  double _since = 0;  // the last press, or the one that made the button appear
};

}  // namespace ui
