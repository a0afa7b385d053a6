#pragma once
// The lights behind a card that is revealed: the rarer, the more. They go on until they are stopped.

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/object.h"
#include "ui/identity/rarity_screen.h"

namespace ui {

// The embers, sparks and confetti of a reveal, as one graphic. Places count from its middle.
class RevealParticles : public engine::Graphic {
 public:
  static constexpr bool needsRectangle = true;
  enum class Kind { Ember, Confetti, Spark };
  struct Particle {
    Kind kind;
    base::Vec2 size, pos, vel;
    float maxLife;
    base::Color color;
    float spin = 0;
    float life = 0;
  };

  engine::Ref<engine::Sprite> dot;
  FIELDS_AFTER(Graphic, RevealParticles, dot)

  RevealParticles() { isPointerTarget = false; }
  void Add(const Particle& particle) { _live.push_back(particle); }
  void Advance(float seconds);
  void Clear();
  std::span<const Particle> Live() const { return _live; }

 protected:
  void Fill(engine::Mesh& mesh) override;

 private:
  std::vector<Particle> _live;
};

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
