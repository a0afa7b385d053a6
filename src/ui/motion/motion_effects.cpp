/*
 * Moves, turns and fades interface elements by working their state out of the clock in each frame.
 * Wave gives a smooth swing from 0 to 1, Part the share of the period that has gone by, and the
 * components turn these into scales, angles, places and opacities. UiSpin instead adds to the
 * angle it finds. Resting places, graphics and their opacities are taken in Created or Enabled,
 * before Frame builds on them.
 */
#include "ui/motion/motion_effects.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/objects/world.h"

namespace ui {
namespace {

constexpr double turn = 2 * std::numbers::pi;

double RealTime(const engine::Component& component) { return component.world().clock().realTime; }

// Between 0 and 1, one wave a period.
float Wave(double time, double period) {
  // A wave starts in the middle: 0.5 at time 0, 1 after a quarter of the period, 0 after three
  // quarters.
  return base::Clamp01(static_cast<float>(0.5 * std::sin(turn * time / period) + 0.5));
}

// How far into its period, from 0 to 1.
float Part(double time, float period) {
  // Wraps in double and narrows only the small result, since a float holding hours of time would
  // move in visible steps.
  return static_cast<float>(base::Repeat(time, static_cast<double>(period)) / period);
}

void SetOnlyAngle(engine::Part part, float degrees) {
  if (part) part->transform().SetLocalRotation({0, 0, degrees});
}

float AlphaOf(engine::Ref<engine::Graphic> graphic) { return graphic ? graphic->color.a : 1; }

template <class Graphic>
void Gather(const engine::Object& object, std::vector<engine::Ref<engine::Graphic>>& graphics) {
  // Inactive ones are taken too, because the list is made once, at creation, and they may be
  // switched on later.
  for (Graphic* graphic : object.AllInChildren<Graphic>(engine::Inactive::Include)) graphics.push_back(graphic);
}

}  // namespace

void UiPulse::Created() {
  _graphic = object().Get<engine::Graphic>();
  _baseAlpha = AlphaOf(_graphic);
}

void UiPulse::Frame() {
  // The floor keeps a period of 0 from dividing by zero.
  float wave = Wave(RealTime(*this) + phase, std::max(period, 0.05f));
  transform().SetLocalScale(base::Lerp(minScale, maxScale, wave));
  SetAlpha(_graphic, _baseAlpha * base::Lerp(minAlpha, maxAlpha, wave));
}

void UiBreathe::Enabled() { _rest = transform().LocalScale(); }
void UiBreathe::Frame() { transform().SetLocalScale(_rest * (1 + amount * Wave(RealTime(*this), period))); }
void UiBreathe::Disabled() { transform().SetLocalScale(_rest); }

void UiFloat::Enabled() {
  _rest = Target()->transform().AnchoredPosition();
  _phase = randomPhase ? base::SharedRandom().Real() * period : 0;
}

void UiFloat::Frame() {
  // From 0 to 1 into -1 to 1, so that it sinks as far below its place as it rises above it.
  float way = 2 * Wave(RealTime(*this) + _phase, period) - 1;
  if (_rest) SetPosition(Target(), *_rest + base::Vec2{0, amplitude * way});
}

void UiFloat::Disabled() {
  if (_rest) SetPosition(Target(), *_rest);
}

void UiBob::Enabled() {
  // Only the first enabling takes the place. Nothing puts it back on disabling, so taking it again
  // in mid-swing would make the raised place the new rest, a little higher each time.
  if (!_rest) Recapture();
}

void UiBob::Recapture() { _rest = transform().AnchoredPosition(); }

void UiBob::Frame() {
  if (!transform().IsRectangle()) return;
  float wave = Wave(RealTime(*this) + delay, std::max(period, 0.05f));
  transform().SetAnchoredPosition(*_rest + base::Vec2{0, wave * amplitude});
  if (tilt != 0) SetOnlyAngle(object(), -wave * tilt);
}

void UiChevrons::Frame() {
  // Each chevron runs one stagger behind the one before it: by default the third is 0.3 s late.
  for (std::size_t i = 0; i < chevrons.size(); ++i)
    SetAlpha(chevrons[i], base::Lerp(minAlpha, 1.0f, Wave(RealTime(*this) - stagger * static_cast<float>(i), period)));
}

void UiShake::Frame() {
  // Negative while it rests, then 0 to 1 in the last part: by default 2.34 s of rest and 0.66 s of
  // shaking.
  float shaken = (Part(RealTime(*this), period) - (1 - shakePart)) / shakePart;
  // Two full swings that die away. At an eighth of the shaking the sine is 1, which gives 3 *
  // 0.875 = 2.625 degrees.
  SetOnlyAngle(object(), shaken > 0 ? static_cast<float>(std::sin(2 * turn * shaken)) * angle * (1 - shaken) : 0);
}

void UiShine::Frame() {
  engine::Object* parent = object().Parent();
  if (!transform().IsRectangle() || !parent || !parent->transform().IsRectangle()) return;
  // Far enough to start and end wholly outside: 50 wide in a parent of 200, it goes 300, from -50
  // to 250.
  float width = transform().Size().x, way = parent->transform().Size().x + 2 * width;
  // Stays at 1 after the sweep, so it waits beyond the far edge until the next period.
  float swept = base::Clamp01(Part(RealTime(*this), period) / sweepPart);
  transform().SetAnchoredPosition({-width + swept * way, transform().AnchoredPosition().y});
}

void UiSpin::Frame() {
  float turned = degreesPerSecond * static_cast<float>(world().clock().realDelta);
  transform().SetLocalAngle(transform().LocalRotation().z + turned);
}

void UiTwinkle::Created() {
  _graphic = object().Get<engine::Graphic>();
  _baseAlpha = AlphaOf(_graphic);
}

void UiTwinkle::Frame() {
  // Half a wave a period: the light is 0 at both ends and 1 in the middle.
  float part = Part(RealTime(*this) + delay, period), light = static_cast<float>(std::sin(turn / 2 * part));
  transform().SetLocalScale(base::Lerp(0.4f, 1.0f, light));
  // The angle jumps from 45 back to 0 when a period ends, which goes unseen as the opacity is 0
  // just then.
  SetOnlyAngle(object(), 45 * part);
  SetAlpha(_graphic, light * _baseAlpha);
}

void LiveDotPulse::Created() {
  if (ring) _graphic = ring->Get<engine::Graphic>();
}

void LiveDotPulse::Frame() {
  float left = 1 - Part(RealTime(*this), period);
  // Grows fast and then slows. Halfway through the period left is 0.5, so the ring has 0.75 of its
  // growth: 1 + 0.75 * 1.6 = 2.2.
  SetScale(ring, 1 + (1 - left * left) * (maxScale - 1));
  SetAlpha(_graphic, left * startAlpha);
}

void ArcaneFrame::Frame() {
  double time = RealTime(*this);
  SetOnlyAngle(runes, -360 * Part(time, runesPeriod));
  SetOnlyAngle(dashes, 360 * Part(time, dashesPeriod));
  for (std::size_t i = 0; i < orbs.size(); ++i) {
    constexpr double crest = 0.25;  // of a wave: the first orb begins brightest
    // Counted in waves, hence the period of 1; neighbouring orbs are a third of a wave apart.
    float light = Wave(static_cast<double>(i) / 3 + time / orbPeriod + crest, 1);
    SetAlpha(engine::Ref<engine::Graphic>(orbs[i]), 0.55f + 0.45f * light);
    SetScale(orbs[i], 0.92f + 0.14f * light);
  }
}

void SmokeScrollEffect::Created() { Gather<engine::Picture>(object(), _smoke); }
void SmokeScrollEffect::Frame() { Breathe(0); }

void SmokeScrollEffect::Breathe(float phase) {
  // The phase is added in whole breaths, not radians: 0.5 is the opposite point of the breath.
  double breaths = alphaFrequency * world().clock().time + phase;
  float alpha = base::Clamp01(baseAlpha + alphaAmplitude * static_cast<float>(std::sin(turn * breaths)));
  for (const auto& graphic : _smoke) SetAlpha(graphic, alpha);
}

void SmokeScrollEffectSprite::Created() { Gather<engine::SpriteRenderer>(object(), _smoke); }
void SmokeScrollEffectSprite::Frame() { Breathe(phaseOffset); }

}  // namespace ui
