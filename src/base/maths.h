#pragma once
// Numbers: rounding, limits, steps towards a target, curves, hashes.

#include <cmath>
#include <cstdint>
#include <limits>
#include <string_view>
#include <vector>

#include "base/descriptor.h"

namespace base {

// Halves go to the even neighbour; what fits no int becomes the nearest one that does.
int Round(double value);

// Where the limits cross, the lower one wins.
template <class T>
constexpr T Clamp(T value, T low, T high) {
  value = value > high ? high : value;
  return value < low ? low : value;
}
constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }

// Never beyond its ends. For numbers, vectors and colours.
template <class T>
constexpr T Lerp(T from, T to, float t) {
  return from + (to - from) * Clamp01(t);
}
constexpr float Smoothstep(float t) {
  t = Clamp01(t);
  return t * t * (3 - 2 * t);
}

// How far into its current period a value is.
inline float Repeat(float value, float period) {
  return Clamp(value - std::floor(value / period) * period, 0.0f, period);
}
inline double Repeat(double value, double period) {
  return Clamp(value - std::floor(value / period) * period, 0.0, period);
}

// Equal but for the last digits.
bool Approximately(float a, float b);

float MoveTowards(float value, float target, float step);  // never past it

// Follows a target like a critically damped spring and never passes it. The caller keeps `velocity` between frames.
float SmoothDamp(float value, float target, float& velocity, float smoothTime, float delta,
                 float topSpeed = std::numeric_limits<float>::infinity());

// Values over time. Without slopes a curve rests in each of its keys.
struct CurveKey {
  float time = 0, value = 0;
  float slopeIn = 0, slopeOut = 0;
  FIELDS(CurveKey, time, value, slopeIn, slopeOut)
};
struct Curve {
  std::vector<CurveKey> keys;  // by rising time
  FIELDS(Curve, keys)

  static Curve Line(float from, float to);  // over a time of 1
  float At(float time) const;               // before the first and after the last key their values; 0 without keys
};

// Over the UTF-16 units of a text, as all clients and the server compute it.
std::uint32_t Fnv1a(std::string_view text, std::uint32_t hash = 0x811C9DC5);

}  // namespace base
