#pragma once
// Small movements of interface elements that follow from the clock alone. Equal ones move in step; phases and delays
// spread them. Periods are in seconds, angles in degrees. They go on while the game is paused, but for the smoke.

#include <vector>

#include "engine/objects/object.h"
#include "engine/ui/picture.h"

namespace engine {
struct SpriteRenderer;
}

namespace ui {

// Grows and shines.
struct UiPulse : engine::Component {
  float period = 2.4f, minScale = 0.95f, maxScale = 1.05f, minAlpha = 0.7f, maxAlpha = 1, phase = 0;
  FIELDS(UiPulse, period, minScale, maxScale, minAlpha, maxAlpha, phase)
  void Created() override;
  void Frame() override;

 private:
  engine::Ref<engine::Graphic> _graphic;
  float _baseAlpha = 1;
};

// Swells a little and back.
struct UiBreathe : engine::Component {
  float amount = 0.04f, period = 5;
  FIELDS(UiBreathe, amount, period)
  void Enabled() override;
  void Frame() override;
  void Disabled() override;

 private:
  base::Vec3 _rest;
};

// Moves up and down around its place.
class UiFloat : public engine::Component {
 public:
  engine::Ref<engine::Object> target;  // none: its own object
  float amplitude = 8, period = 6;
  bool randomPhase = true;  // so that neighbours don't move in step
  FIELDS(UiFloat, (target, engine::MayMiss), amplitude, period, randomPhase)
  void Enabled() override;
  void Frame() override;
  void Disabled() override;

 private:
  engine::Object* Target() const { return target ? target.Get() : &object(); }
  std::optional<base::Vec2> _rest;
  float _phase = 0;
};

// Floats from its place upwards, and may tilt.
struct UiBob : engine::Component {
  float period = 3, amplitude = 6, tilt = 0, delay = 0;
  FIELDS(UiBob, period, amplitude, tilt, delay)
  void Recapture();  // rests where it is now
  void Enabled() override;
  void Frame() override;

 private:
  std::optional<base::Vec2> _rest;
};

// One after the other lights up.
struct UiChevrons : engine::Component {
  std::vector<engine::Ref<engine::Graphic>> chevrons;
  float period = 1.4f, stagger = 0.15f, minAlpha = 0.25f;
  FIELDS(UiChevrons, chevrons, period, stagger, minAlpha)
  void Frame() override;
};

// Rests, then shakes its head in the last part of each period.
struct UiShake : engine::Component {
  float period = 3, shakePart = 0.22f, angle = 3;
  FIELDS(UiShake, period, shakePart, angle)
  void Frame() override;
};

// Sweeps across its parent, which cuts it off, in the first part of each period.
struct UiShine : engine::Component {
  float period = 3.4f, sweepPart = 0.35f;
  FIELDS(UiShine, period, sweepPart)
  void Frame() override;
};

struct UiSpin : engine::Component {
  float degreesPerSecond = -6;
  FIELDS(UiSpin, degreesPerSecond)
  void Frame() override;
};

// A star that comes, turns and goes.
struct UiTwinkle : engine::Component {
  float period = 2.2f, delay = 0;
  FIELDS(UiTwinkle, period, delay)
  void Created() override;
  void Frame() override;

 private:
  engine::Ref<engine::Graphic> _graphic;
  float _baseAlpha = 1;
};

// The ring that runs out from the dot of something live.
struct LiveDotPulse : engine::Component {
  engine::Ref<engine::Object> ring;
  float period = 1.8f, maxScale = 2.6f, startAlpha = 0.9f;
  FIELDS(LiveDotPulse, ring, period, maxScale, startAlpha)
  void Created() override;
  void Frame() override;

 private:
  engine::Ref<engine::Graphic> _graphic;
};

// Runes turn one way, dashes the other, and orbs glow in turn.
struct ArcaneFrame : engine::Component {
  engine::Ref<engine::Object> runes, dashes;
  std::vector<engine::Ref<engine::Picture>> orbs;
  float runesPeriod = 48, dashesPeriod = 70, orbPeriod = 2.4f;
  FIELDS(ArcaneFrame, runes, dashes, orbs, runesPeriod, dashesPeriod, orbPeriod)
  void Frame() override;
};

// Smoke that breathes in game time: all pictures on and below the object at its creation.
struct SmokeScrollEffect : engine::Component {
  float baseAlpha = 1, alphaAmplitude = 0.15f, alphaFrequency = 0.5f;
  FIELDS(SmokeScrollEffect, baseAlpha, alphaAmplitude, alphaFrequency)
  void Created() override;
  void Frame() override;

 protected:
  void Breathe(float phase);
  std::vector<engine::Ref<engine::Graphic>> _smoke;
};

// The same with sprites in the world.
struct SmokeScrollEffectSprite : SmokeScrollEffect {
  float phaseOffset = 0;  // in breaths
  FIELDS_AFTER(SmokeScrollEffect, SmokeScrollEffectSprite, phaseOffset)
  void Created() override;
  void Frame() override;
};

}  // namespace ui
