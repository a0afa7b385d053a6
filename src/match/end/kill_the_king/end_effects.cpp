/*
 * Runs the timed side of the puzzle's end: a timeline of one-off events and tweens, and on top of
 * it sparks, rings and particles. Advance moves the timeline first and then the particles, which
 * have a list of their own and borrow their pictures from a pool. Places are in screen units with
 * y growing downwards. An action may clear the timeline while it runs, and the timeline then
 * breaks off its pass.
 */
#include "match/end/kill_the_king/end_effects.h"

#include <numbers>

#include "base/random.h"
#include "match/end/screen/parts.h"
#include "ui/motion/ease.h"

namespace match {
namespace {

constexpr float ScreenWidth = 1920, BelowScreen = 1200;

float Between(float low, float high) { return base::SharedRandom().Between(low, high); }

// Comes in from 20 below during the first fifth, then climbs 70 more while it fades.
void RisePlus(Object& plus, Vec2 place, float k) {
  float coming = ui::Ease::K(k, 0, 0.2f), going = ui::Ease::K(k, 0.2f, 0.8f);
  PlaceAt(plus, place + Vec2{0, 20 - 20 * coming - 70 * going});
  engine::SetScale(plus, 0.6f + 0.55f * coming - 0.15f * going);
  SetOpacity(plus, coming - going);
}

}  // namespace

// --- the timeline -----------------------------------------------------------------------------------------------

void Timeline::Clear() {
  _events.clear();
  _tweens.clear();
  _now = 0;
  ++_timesCleared;
}

// False means that the action cleared the timeline: the caller's iterators are dead then, and it
// must return without touching the lists.
bool Timeline::Run(Action action) {
  int before = _timesCleared;
  action();
  return _timesCleared == before;
}

// What runs is taken out of its list, since that one may be gone afterwards.
void Timeline::Advance(float seconds) {
  _now += seconds;
  // The iterator is held across the call, so an action that adds to the list must leave it valid.
  for (auto event = _events.begin(); event != _events.end();) {
    bool isDue = event->at <= _now;
    if (isDue && !Run(std::move(event->run))) return;
    event = isDue ? _events.erase(event) : std::next(event);
  }
  for (auto tween = _tweens.begin(); tween != _tweens.end();) {
    float k = ui::Ease::K(_now, tween->start, tween->dur);
    if (tween->start <= _now) {
      Step step = std::move(tween->step);
      if (!Run([&] { step(k); })) return;
      // Put back only after Run has returned true, since otherwise the tween no longer exists.
      tween->step = std::move(step);
    }
    // Comes after the step, so a tween that fits within one long frame still shows its last pose
    // before its end runs.
    if (k >= 1 && tween->end && !Run(std::move(tween->end))) return;
    tween = k >= 1 ? _tweens.erase(tween) : std::next(tween);
  }
}

// --- the effects ------------------------------------------------------------------------------------------------

void EndEffects::Burst(Vec2 place, Color color, int count) {
  for (int i = 0; i < count; ++i) {
    float angle = Between(0, 2 * std::numbers::pi_v<float>), speed = Between(260, 780);
    // The 120 taken from y gives the burst a lift before gravity pulls it down.
    Vec2 velocity{std::cos(angle) * speed, std::sin(angle) * speed - 120};
    Emit({.p = place, .v = velocity, .g = 900, .life = Between(0.8f, 1.3f), .c = color}, Between(6, 15));
  }
}

void EndEffects::Slam(Vec2 place, float size, Color light) {
  Spawn(flashTemplate, place, 0.5f, [](Object& flash, float k) {
    engine::SetSize(flash, {420, 420});
    engine::SetScale(flash, 0.3f + k);
    SetOpacity(flash, 1 - k);
  });
  Spawn(shockTemplate, place, 0.7f, [](Object& ring, float k) {
    engine::SetSize(ring, Vec2{1, 1} * (40 + 480 * ui::Ease::OutQuad(k)));
    SetOpacity(ring, 1 - k);
  });
  Vec2 above = place - Vec2{0, size / 2 + 10};
  Spawn(plusTemplate, above, 1.1f, [above](Object& plus, float k) { RisePlus(plus, above, k); });
  Burst(place, goldParticle, 34);
  Burst(place, light, 14);
}

void EndEffects::Fly(Vec2 from, Vec2 to, Timeline::Action arrived) {
  // The middle point of a curved path: 170 above the higher end and 60 back against the direction
  // of flight. From (400, 600) to (900, 925) it is (590, 430).
  Vec2 control{(from.x + to.x) / 2 + (from.x < to.x ? -60.0f : 60.0f), std::min(from.y, to.y) - 170};
  auto fly = [=, this](Object& spark, float k) {
    float s = base::Smoothstep(k);
    // Blending two blends gives a quadratic Bézier curve; each step also drops a particle, which
    // makes the trail.
    Vec2 place = base::Lerp(base::Lerp(from, control, s), base::Lerp(control, to, s), s);
    PlaceAt(spark, place);
    Emit({.p = place, .v = {Between(-20, 20), Between(-20, 20)}, .life = 0.45f, .c = goldParticle}, Between(5, 11));
  };
  Spawn(sparkTemplate, from, 0.7f, fly, [=, this] {
    Burst(to, goldParticle, 14);
    arrived();
  });
}

void EndEffects::Finale(float y, Color light) {
  Spawn(shockTemplate, {ScreenWidth / 2, y}, 1.2f, [this](Object& ring, float k) {
    engine::SetSize(ring, Vec2{100, 60} + Vec2{1800, 840} * ui::Ease::OutQuad(k));
    engine::SetColor(ring.Get<engine::Graphic>(), goldParticle.WithAlpha(1 - k));
  });
  for (int i = 0; i < 90; ++i)
    Emit({.p = {Between(0, ScreenWidth), -40 - Between(0, 500)},
          .v = {Between(-30, 30), Between(180, 420)},
          .g = 60,
          .life = 4.5f,
          .c = base::SharedRandom().Below(2) ? goldParticle : light,
          .star = true},
         Between(20, 48));
}

void EndEffects::Pop(Ref<Object> part) {
  SetActive(part, true);
  SetScale(part, 0);
  timeline.Tween(timeline.Now(), 0.45f, [part](float k) { SetScale(part, Back(k)); });
}

void EndEffects::Spawn(Ref<Object> original, Vec2 place, float seconds, Show show, Timeline::Action end) {
  // Kept in a list because clearing the timeline also drops the end action below, which would have
  // destroyed the copy; Stop does it then.
  Ref<Object> effect = _spawned.emplace_back(ShownCopy(original, fxLayer));
  PlaceAt(effect, place);
  auto step = [=](float k) {
    if (effect) show(*effect, k);
  };
  timeline.Tween(timeline.Now(), seconds, step, [=] {
    Destroy(effect);
    if (end) end();
  });
}

void EndEffects::Emit(Particle particle, float size) {
  if (_parts.size() > MaxParticles || !particleTemplate || !fxLayer) return;
  if (_pool.empty()) _pool.emplace_back(engine::Clone(particleTemplate, fxLayer)->Get<engine::Picture>());
  particle.img = _pool.back();
  _pool.pop_back();
  SetActive(particle.img, true);
  // Set for both kinds, as a picture from the pool may have been a star before.
  SetSprite(particle.img, particle.star ? starShape : nullptr);
  SetSize(particle.img, {size, size});
  particle.rot = Between(0, 360);
  particle.vr = Between(-340, 340) * (particle.star ? 0.35f : 1);
  _parts.push_back(particle);
}

void EndEffects::Advance(float seconds) {
  constexpr float longestStep = 0.05f;
  timeline.Advance(seconds);
  for (Particle& particle : _parts)
    if (!Move(particle, std::min(seconds, longestStep))) Recycle(std::exchange(particle.img, nullptr));
  std::erase_if(_parts, [](const Particle& particle) { return !particle.img; });
}

bool EndEffects::Move(Particle& particle, float dt) {
  particle.age += dt;
  if (particle.age >= particle.life || particle.p.y > BelowScreen) return false;
  particle.v = {particle.v.x * 0.985f, particle.v.y + particle.g * dt};
  particle.rot += particle.vr * dt;
  particle.p += particle.v * dt;
  // A star stays opaque until its last second: with a life of 4.5 and an age of 4.2 it is at 0.3.
  // Others fade over their whole life.
  float left = particle.star ? particle.life - particle.age : 1 - particle.age / particle.life;
  SetColor(particle.img, particle.c.WithAlpha(particle.c.a * base::Clamp01(left)));
  PlaceAt(particle.img, particle.p);
  SetAngle(particle.img, -particle.rot);
  return true;
}

void EndEffects::Recycle(Ref<engine::Picture> image) {
  SetActive(image, false);
  _pool.push_back(image);
}

void EndEffects::Stop() {
  // Cleared first, so that no step or end action is left to touch the effects destroyed below.
  timeline.Clear();
  for (const Particle& particle : std::exchange(_parts, {})) Recycle(particle.img);
  for (Ref<Object> effect : std::exchange(_spawned, {})) Destroy(effect);
}

}  // namespace match
