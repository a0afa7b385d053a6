#pragma once
// The embers, sparks and confetti of a reveal, as one graphic. Places count from its middle.

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

namespace ui {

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

}  // namespace ui
