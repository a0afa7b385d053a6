#pragma once
// The lights behind a card that is revealed: the rarer, the more. They go on until they are stopped.

#include "engine/objects/object.h"
#include "ui/identity/rarity_screen.h"
#include "ui/identity/reveal_particles.h"

namespace ui {

class RarityRevealFx : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  engine::Ref<engine::Graphic> bgTint, beam, halo, flare, flash, flash2;
  std::vector<engine::Ref<engine::Graphic>> rays, rings;
  engine::Ref<RevealParticles> particles;
  FIELDS(RarityRevealFx, bgTint, beam, halo, flare, flash, flash2, rays, rings, particles)

  void Play(CosmeticRarity rarity, engine::Part shakeTarget = nullptr);
  void Stop();
  void Tick(float seconds);
  static float Pulse(float t, float period, float at, float width);  // a peak at a fraction of each period

  void Frame() override;
  void Disabled() override { SetPosition(_shakeTarget, _shakeBase); }

  struct Splendour;

 private:
  bool IsLegendary() const { return _rarity == CosmeticRarity::Legendary; }
  const Splendour& Look() const;
  void SwitchParts();
  void ShowLights();
  void ShowRaysAndRings();
  void Shake();
  void Emit(float seconds);
  void EmitEmber();
  void EmitConfetti();
  void Burst(base::Vec2 at, int count, float speed);
  base::Color Pick() const;

  CosmeticRarity _rarity = CosmeticRarity::Common;
  base::Color _main, _light;
  engine::Ref<engine::Object> _shakeTarget;
  base::Vec2 _shakeBase;
  float _t = 0, _embersDue = 0, _confettiDue = 0, _sinceBurst = 0;
  bool _isPlaying = false;
};

}  // namespace ui
