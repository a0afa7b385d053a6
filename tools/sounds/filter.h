/*
 * Each call advances the shared state by one sample, so a filter serves one signal and is asked
 * for one kind of output per sample.
 */
#pragma once
// A low, high and band pass that can move while it runs.

#include <cmath>
#include <numbers>

namespace sounds {

inline constexpr int Rate = 48'000;

class Filter {
 public:
  void Set(float hertz, float peak) {
    // Kept below half of Rate, where the tangent has its pole. Set leaves the state alone, so it
    // may change a sounding filter.
    float g = std::tan(std::numbers::pi_v<float> * std::fmin(std::fmax(hertz, 10.f), Rate * 0.45f) / Rate);
    _damping = 1 / peak;
    _a = 1 / (1 + g * (g + _damping));
    _b = g * _a;
    _c = g * _b;
  }
  float Low(float in) { return Step(in), _low; }
  float Band(float in) { return Step(in), _band * _damping; }
  float High(float in) { return Step(in), in - _damping * _band - _low; }

 private:
  void Step(float in) {
    float rest = in - _second;
    _band = _a * _first + _b * rest;
    _low = _second + _b * _first + _c * rest;
    _first = 2 * _band - _first;
    _second = 2 * _low - _second;
  }
  float _a = 0, _b = 0, _c = 0, _damping = 1;
  float _first = 0, _second = 0, _band = 0, _low = 0;
};

}  // namespace sounds
