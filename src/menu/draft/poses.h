#pragma once
// The small movements of which the versus screen and the draft are made. All of them run in real time.

#include <numbers>

#include "base/maths.h"
#include "menu/common.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"

namespace menu {

using base::Clamp01, base::Lerp, ui::Ease, ui::SetOpacity;

inline float RealNow() { return static_cast<float>(engine::Time().realTime); }

inline void SetLook(Ref<Graphic> graphic, float scale, float alpha) {
  SetScale(graphic, scale);
  SetAlpha(graphic, Clamp01(alpha));
}
inline void SetX(Part part, float x) {
  if (part) SetPosition(part, {x, part->transform().AnchoredPosition().y});
}
inline float WidthOf(Part part) { return part ? part->transform().Size().x : 0; }

// Clockwise, once in a period.
inline void Spin(Part part, float period) { SetAngle(part, -360 * std::fmod(RealNow() / period, 1.0f)); }

inline float Wave(float turns) { return std::sin(2 * std::numbers::pi_v<float> * turns); }
inline float Breath(float turns) { return 1 - Wave(turns + 0.25f); }           // from 0 to 2 and back
inline float Arch(float k) { return k <= 0 || k >= 1 ? 0 : Wave(k / 2); }      // from 0 to 1 and back
inline float Afterglow(float k) { return k > 0 ? 1 - k : 0; }                  // nothing, then all of it, fading

// Falls to `beyond`, which it reaches at `at`, then goes evenly to 1.
inline float Land(float k, float from, float beyond, float at) {
  return k < at ? Lerp(from, beyond, Ease::OutCubic(k / at)) : Lerp(beyond, 1.0f, (k - at) / (1 - at));
}
// The same, with one rebound.
inline float Bounce(float k, float from, float beyond, float at, float rebound, float reboundAt) {
  if (k < at) return Land(k, from, beyond, at);
  if (k < reboundAt) return Lerp(beyond, rebound, (k - at) / (reboundAt - at));
  return Lerp(rebound, 1.0f, (k - reboundAt) / (1 - reboundAt));
}

inline void Twinkle(Ref<Graphic> star, float time, float period, float growth) {
  float brightness = Arch(std::fmod(time, period) / period);
  SetLook(star, 0.4f + growth * brightness, brightness);
  SetAngle(star, 45 * brightness);
}

// Like a tween, but `draw` is told the seconds.
template <class Draw>
Sequence DrawFor(float seconds, Draw draw) {
  return ui::RealTween(seconds, [seconds, draw](float part) { draw(part * seconds); });
}

}  // namespace menu
