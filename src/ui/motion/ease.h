#pragma once
// Curves for animations that keep their own clock:
//
//   float k = Ease::K(time, 0.4f, 0.3f);              0 to 1 from 0.4 s to 0.7 s
//   SetScale(card, Ease::Pop(k, 0, 1.2f));

#include "base/ref.h"

namespace engine {
class Graphic;
}

namespace ui {

struct Ease {
  static float K(float t, float start, float dur);
  static float OutQuad(float k) { return 1 - (1 - k) * (1 - k); }
  static float OutCubic(float k);                   // fast start, soft landing
  static float InCubic(float k);
  static float InOut(float k);
  static float OutBack(float k, float s = 1.6f);    // past 1 and back to it
  // From `from` to `over`, which it reaches at `at`, then back to 1.
  static float Pop(float k, float from, float over, float at = 0.6f);
  static float Flash(float k, float peak = 0.15f);  // up to 1 at the peak, and down again
  static void Alpha(base::Ref<engine::Graphic> g, float a);
};

}  // namespace ui
