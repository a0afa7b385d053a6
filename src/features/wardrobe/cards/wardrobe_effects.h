/*
 * Builds short sequences for the caller to start. Each computes scale, alpha or position from the
 * progress alone, so nothing accumulates between frames.
 */
#pragma once
// The wardrobe's small movements, in real time. Each ends at rest; a missing part is left out.

#include <cmath>
#include <numbers>

#include "features/common.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"

namespace features::wardrobe_effects {

inline constexpr float pi = std::numbers::pi_v<float>;

// Overshoots 1 before settling on it.
inline float EaseOutBack(float t) { return ui::Ease::OutBack(base::Clamp01(t), 1.2f); }

inline Sequence Pop(Ref<Object> part) {
  return ui::RealTween(0.5f, [part](float p) {
    SetScale(part, 0.82f + 0.18f * EaseOutBack(p));
    // Fully opaque after a third of the time, while the scale is still moving.
    if (part) engine::GroupOf(*part).alpha = base::Clamp01(3 * p);
  });
}

inline Sequence Wave(Ref<Graphic> ring) {
  SetActive(ring, true);
  return ui::RealTween(0.8f, [ring](float p) {
    float left = 1 - p;
    // Grows from 0.4 to 1.6, fastest at first: halfway it is already at 1.3, with alpha down to
    // 0.45.
    SetScale(ring, 0.4f + 1.2f * (1 - left * left));
    SetAlpha(ring, 0.9f * left);
  });
}

inline Sequence Sweep(Ref<Graphic> band) {
  SetActive(band, true);
  return ui::RealTween(0.7f, [band](float p) {
    if (!band) return;
    float width = band->object().Parent()->transform().Size().x;
    // Travels from 0.7 parent widths left of the anchor to 0.7 right.
    SetPosition(band, {(1.4f * p - 0.7f) * width, band->transform().AnchoredPosition().y});
    // The end is set to 0 outright because the sine of a rounded pi isn't exactly zero.
    SetAlpha(band, p < 1 ? 0.8f * std::sin(pi * p) : 0);
  });
}

inline Sequence Land(Ref<Object> part, float from, float seconds) {
  return ui::RealTween(seconds, [=](float p) { SetScale(part, base::Lerp(from, 1.0f, EaseOutBack(p))); });
}
inline Sequence Stamp(Part plate) { return Land(plate.Get(), 1.5f, 0.45f); }
inline Sequence Bounce(Part slot) { return Land(slot.Get(), 1.35f, 0.4f); }

}  // namespace features::wardrobe_effects
