/*
 * Curves that turn progress from 0 to 1 into motion. K makes that progress from a time, a start
 * and a length: at 0.5, from 0.2 over 0.6, it gives 0.5.
 */
#include "ui/motion/ease.h"

#include "base/maths.h"
#include "engine/graphics/graphic.h"

namespace ui {

static float Cube(float x) { return x * x * x; }

float Ease::K(float t, float start, float dur) {
  // Without a length it jumps, which also avoids dividing by zero.
  if (dur <= 0) return t >= start ? 1 : 0;
  return base::Clamp01((t - start) / dur);
}

float Ease::OutCubic(float k) { return 1 - Cube(1 - k); }
float Ease::InCubic(float k) { return Cube(k); }
float Ease::InOut(float k) { return k < 0.5f ? 4 * Cube(k) : 1 - 0.5f * Cube(2 - 2 * k); }

float Ease::OutBack(float k, float s) {
  float u = k - 1;
  // Passes 1 before it settles there: with s = 1.7, halfway gives about 1.09.
  return 1 + (s + 1) * Cube(u) + s * u * u;
}

float Ease::Pop(float k, float from, float over, float at) {
  if (k <= 0) return from;
  if (k < at) return base::Lerp(from, over, OutCubic(k / at));
  return base::Lerp(over, 1.0f, OutCubic((k - at) / (1 - at)));
}

float Ease::Flash(float k, float peak) {
  if (k <= 0 || k >= 1) return 0;
  return k < peak ? k / peak : 1 - (k - peak) / (1 - peak);
}

void Ease::Alpha(base::Ref<engine::Graphic> g, float a) { SetAlpha(g, a); }

}  // namespace ui
