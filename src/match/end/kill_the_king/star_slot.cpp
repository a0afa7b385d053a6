/*
 * Moves one star slot in two ways. Openings, ghosts and flights are tweens on the timeline passed
 * in, while the halo, the waves and the idle swing are worked out by Animate from the moments kept
 * in _fx. Reset comes first, since it sets the sizes and the hidden state the tweens start from. A
 * won star belongs to its tween until that ends and sets isResting; from then on Animate places
 * and scales it.
 */
#include "match/end/kill_the_king/star_slot.h"

#include <numbers>

#include "match/end/kill_the_king/end_effects.h"
#include "match/end/screen/parts.h"
#include "ui/motion/ease.h"

namespace match {

using ui::Ease;

void StarSlot::Reset(Vec2 place, float size) {
  _fx = {};
  _place = place;
  _size = size;
  Vec2 square{size, size};
  PlaceAt(this, place);
  engine::SetSize(this, square);
  SetSize(halo, square * 1.8f);
  SetAlpha(halo, 0);
  SetSize(ring, square * 0.8125f);
  SetPosition(ring, {0, -size * 2.5f / 32});
  SetAlpha(socket, 0);
  SetScale(socket, 0.4f);
  SetActive(star, false);
  SetPosition(star, {});
  SetScale(star, 1);
  SetAngle(star, 0);
  SetOpacity(star, 0);
}

void StarSlot::Open(Timeline& timeline, float at) {
  timeline.Tween(at, 0.4f, [this](float k) {
    SetAlpha(socket, base::Clamp01(2.5f * k));
    SetScale(socket, 0.4f + 0.6f * Back(k));
  });
}

void StarSlot::ShowGhost(Timeline& timeline, float at) {
  SetActive(star, true);
  // A ghost never becomes resting, so waves and swings leave it still.
  timeline.Tween(at, 0.5f, [this](float k) { SetOpacity(star, ghostAlpha * k); });
}

void StarSlot::WinAgain(Timeline& timeline, float at) {
  Win(timeline, at, 0.5f, [this](float k) {
    SetOpacity(star, 2 * k);
    SetScale(star, 0.4f + 0.6f * Back(k));
  });
}

void StarSlot::FlyIn(Timeline& timeline, float at, Vec2 from) {
  Win(timeline, at, 0.55f, [this, from](float k) { NewStarStep(from - _place, k); });
}

void StarSlot::Win(Timeline& timeline, float at, float seconds, Timeline::Step step) {
  // It may be active this early because Reset made it fully transparent.
  SetActive(star, true);
  timeline.At(at, [this, at] { _fx.haloT = at; });
  timeline.Tween(at, seconds, std::move(step), [this] { _fx.isResting = true; });
}

void StarSlot::NewStarStep(Vec2 from, float t) {
  // At t = 0.72 the star is in place, but at scale 0.82 and angle -8; the remaining 0.28 settles
  // it to 1 and 0.
  float flown = Ease::OutCubic(Ease::K(t, 0, 0.72f)), settled = Ease::K(t, 0.72f, 0.28f);
  PlaceAt(star, from * (1 - flown));
  SetScale(star, 2.6f - 1.78f * flown + 0.18f * settled);
  SetAngle(star, 220 - 228 * flown + 8 * settled);
  SetOpacity(star, 1.4f * flown);
}

void StarSlot::Animate(float now) {
  auto phase = [now](float since, float period) { return 2 * std::numbers::pi_v<float> * (now - since) / period; };
  // Goes from 0 up to 1 and back within a period, so a swing starts without a jump.
  auto swing = [&](float since, float period) { return since < 0 ? 0 : 0.5f - 0.5f * std::cos(phase(since, period)); };
  auto pulse = [now](float since, float peak) { return since < 0 ? 0 : Ease::Flash(2 * (now - since), peak); };
  SetAngle(ring, -40 * now);
  SetAlpha(rubyHighlight, swing(0, 2.2f));
  if (_fx.haloT >= 0) {
    SetColor(halo, haloColor.WithAlpha(haloColor.a * base::Clamp01(2 * (now - _fx.haloT))));
    SetScale(halo, 0.99f + 0.09f * std::sin(phase(_fx.haloT, 2.6f)));
  }
  // Until then the tween sets the star's place and scale, and writing them here would spoil its
  // flight.
  if (!_fx.isResting) return;
  float wave = pulse(_fx.waveT, 0.4f);
  SetPosition(star, {0, 16 * wave + 7 * swing(_fx.idleT, 3)});
  SetScale(star, (1 + 0.14f * pulse(_fx.giveT, 0.3f)) * (1 + 0.18f * wave));
}

}  // namespace match
