#pragma once
// A circle on the ground that fills up until something lands in it.

#include "engine/graphics/sprite_renderer.h"
#include "features/action_prototype/small_game_grid.h"

namespace features {

class SmallGameTelegraphCircle : public Component {
 public:
  static constexpr float fadeAfterImpact = 0.15f;

  float radius = 0.6f;
  float fillDuration = 1;
  Color color{1, 0.25f, 0.2f, 0.45f};
  std::int32_t sortingOrder = 898;
  float groundSquash = SmallGameGrid::GroundSquash;
  FIELDS(SmallGameTelegraphCircle, radius, fillDuration, color, sortingOrder, groundSquash)

  static SmallGameTelegraphCircle& Show(Vec2 position, float radius, float fillDuration);  // its colour may follow
  void Started() override;
  void Frame() override;
  void FadeOut(float fadeDuration);  // and goes

 private:
  Sequence Fade(float seconds);

  Ref<engine::SpriteRenderer> _border, _fill;
  float _elapsed = 0;
};

}  // namespace features
