/*
 * Works scale and position out of the clock's real time in each frame, so no error adds up.
 * UiFloat takes its resting place when enabled, swings around it and goes back there when
 * disabled.
 */
#include "ui/motion/idle_motions.h"

#include <cmath>
#include <numbers>

#include "base/random.h"
#include "engine/objects/world.h"

namespace ui {
namespace {

// From -1 to 1, in double: sines of real time run for hours.
float Wave(const engine::Component& component, float phase, float period) {
  double time = component.world().clock().realTime + phase;
  return static_cast<float>(std::sin(2 * std::numbers::pi * time / period));
}

}  // namespace

void UiBreathe::Frame() {
  // Wave's -1 to 1 becomes 0 to 1, so the scale runs from 1 to 1 + amount, 1.04 by default, and
  // never below 1.
  float scale = 1 + amount * (0.5f + 0.5f * Wave(*this, 0, period));
  transform().SetLocalScale({scale, scale, 1});
}

void UiBreathe::Disabled() {
  transform().SetLocalScale(1);
}

void UiFloat::Enabled() {
  _base = Target()->transform().AnchoredPosition();
  _phase = randomPhase ? base::SharedRandom().Real() * period : 0;
}

void UiFloat::Frame() {
  if (_base) SetPosition(Target(), *_base + base::Vec2{0, amplitude * Wave(*this, _phase, period)});
}

void UiFloat::Disabled() {
  if (_base) SetPosition(Target(), *_base);
}

}  // namespace ui
