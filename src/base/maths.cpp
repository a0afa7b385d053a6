/*
 * Calculates from its arguments alone and keeps nothing between calls; what SmoothDamp must
 * remember goes back to the caller through `velocity`.
 */
#include "base/maths.h"

#include <algorithm>

#include "base/text.h"

namespace base {

int Round(double value) {
  // Clamp would let NaN through, as its comparisons are all false, and casting that to int is
  // undefined.
  if (std::isnan(value)) return 0;
  return static_cast<int>(Clamp<double>(std::nearbyint(value), INT32_MIN, INT32_MAX));
}

bool Approximately(float a, float b) {
  float size = std::max(std::abs(a), std::abs(b));
  // The tolerance grows with the numbers: about 0.001 near 1000. The tiny floor lets 0 equal 0
  // despite the strict comparison.
  return std::abs(a - b) < std::max(1e-6f * size, 8 * std::numeric_limits<float>::denorm_min());
}

float MoveTowards(float value, float target, float step) {
  return std::abs(target - value) <= step ? target : value + std::copysign(step, target - value);
}

float SmoothDamp(float value, float target, float& velocity, float smoothTime, float delta, float topSpeed) {
  if (delta <= 0) return value;
  smoothTime = std::max(smoothTime, 0.0001f);
  float omega = 2 / smoothTime, x = omega * delta;
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // close to e^-x
  float gap = Clamp(value - target, -topSpeed * smoothTime, topSpeed * smoothTime);
  float pull = (velocity + omega * gap) * delta;
  velocity = (velocity - omega * pull) * decay;
  float next = value - gap + (gap + pull) * decay;
  // Still on the starting side of the target? If not, the step went past it, so it stops there.
  if ((target > value) != (next > target)) return next;
  velocity = 0;
  return target;
}

Curve Curve::Line(float from, float to) {
  float slope = to - from;
  return {.keys = {{.time = 0, .value = from, .slopeOut = slope}, {.time = 1, .value = to, .slopeIn = slope}}};
}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  // The first key strictly later than `time`, so `span` below can't be 0 even when two keys share
  // a time.
  auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
  if (next == keys.begin()) return next->value;
  const CurveKey& from = *std::prev(next);
  if (next == keys.end()) return from.value;
  float span = next->time - from.time, t = (time - from.time) / span, left = 1 - t;
  return from.value * left * left * (1 + 2 * t) + next->value * t * t * (3 - 2 * t) +
         (from.slopeOut * left - next->slopeIn * t) * t * left * span;
}

std::uint32_t Fnv1a(std::string_view text, std::uint32_t hash) {
  // Each 16-bit unit goes in whole, not as two bytes.
  for (char16_t unit : Utf16(text)) hash = (hash ^ unit) * 16777619u;
  return hash;
}

}  // namespace base
