#pragma once

#include "engine/ui/panel.h"

namespace engine {

// Hides what a real phone would: round corners, a notch, the bar for gestures. Beside a canvas that lies over all
// others.
class PhoneFrame : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static void Add(World& world);

  void Created() override;
  void Resized() override;

 private:
  Ref<Panel> _corners, _notch, _bar;
};

}  // namespace engine
