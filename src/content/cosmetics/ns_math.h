#pragma once
// The curves and colour turns with which names move.

#include "base/maths.h"
#include "base/vector.h"

namespace content::NsMath {

inline float Frac(double x) { return static_cast<float>(x - std::floor(x)); }
constexpr float Tri(float p) { return p < 0.5f ? 2 * p : 2 - 2 * p; }
constexpr float Smooth(float x) { return base::Smoothstep(x); }
constexpr float EaseIn(float x) { return base::Clamp01(x) * base::Clamp01(x); }
constexpr float EaseOut(float x) { return 1 - EaseIn(1 - x); }
// Softly from 0 to 1 and back, once in a period.
inline float Swing(double time, float period) { return Smooth(Tri(Frac(time / period))); }
// How far p has come from a to b.
constexpr float Seg(float p, float a, float b) { return a >= b ? 1 : base::Clamp01((p - a) / (b - a)); }

constexpr base::Color Bright(base::Color color, float k) {
  return {base::Clamp01(color.r * k), base::Clamp01(color.g * k), base::Clamp01(color.b * k), color.a};
}

// As "hueRotate" of SVG's colour matrix, which keeps the lightness.
inline base::Color HueRotate(base::Color color, float degrees) {
  float cosine = std::cos(degrees * 0.017453293f), sine = std::sin(degrees * 0.017453293f);
  float grey = 0.213f * color.r + 0.715f * color.g + 0.072f * color.b;
  auto turned = [&](float channel, float r, float g, float b) {
    return base::Clamp01(grey + cosine * (channel - grey) + sine * (r * color.r + g * color.g + b * color.b));
  };
  return {turned(color.r, -0.213f, -0.715f, 0.928f), turned(color.g, 0.143f, 0.140f, -0.283f),
          turned(color.b, -0.787f, 0.715f, 0.072f), color.a};
}

}  // namespace content::NsMath
