#pragma once
// Slow movements that keep a screen alive. They follow real time, so they go on while the game is paused.

#include "engine/objects/object.h"

namespace ui {

// Swells a little and back.
struct UiBreathe : engine::Component {
  float amount = 0.04f;
  float period = 5;  // seconds
  FIELDS(UiBreathe, amount, period)

  void Frame() override;
  void Disabled() override;
};

// Bobs up and down around its place.
class UiFloat : public engine::Component {
 public:
  engine::Ref<engine::Object> target;  // none: its own object
  float amplitude = 8;
  float period = 6;         // seconds
  bool randomPhase = true;  // so that neighbours don't move in step
  FIELDS(UiFloat, (target, engine::MayMiss), amplitude, period, randomPhase)

  void Enabled() override;
  void Frame() override;
  void Disabled() override;

 private:
  engine::Object* Target() const { return target ? target.Get() : &object(); }
  std::optional<base::Vec2> _base;
  float _phase = 0;
};

}  // namespace ui
