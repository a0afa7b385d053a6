#pragma once
// What drifts around an animated name. Each particle is a function of the time, so nothing is kept of them.

#include "ui/identity/name/letter_motion.h"

namespace ui {

struct ParticlePose {
  base::Vec2 at;     // fractions of the field around the name, from its upper left corner
  base::Vec2 shift;  // ems, to the right and down
  float turn = 0;
  base::Vec2 scale{1, 1};
  float alpha = 1;
};

class NameParticles {
 public:
  static constexpr std::string_view CometSprite = "fx_comet";
  explicit NameParticles(const content::NameStyleDef& style);
  static std::string SpriteOf(content::NsFx fx);  // empty for none

  int Count() const { return _style.Fx == content::NsFx::Burst ? 6 : _style.HasFx() ? 12 : 0; }
  ParticlePose PoseOf(int index, int letterCount, double time) const;
  base::Color ColorOf(int index) const;
  void AddTo(engine::Mesh& mesh, const NameBox& name, double time) const;

 private:
  bool IsComet(int index) const { return _style.Comet && index == 11; }

  const content::NameStyleDef& _style;
  engine::Ref<engine::Sprite> _sprite, _comet;
};

}  // namespace ui
