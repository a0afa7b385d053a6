#pragma once
// What the prototype draws on the ground.

#include "engine/graphics/sprite_renderer.h"
#include "features/action_prototype/small_game_grid.h"
#include "features/common.h"

namespace features {

// Arrows and a ring that close in on the end of a walk.
class SmallGameClickMarker : public Component {
 public:
  float duration = 0.55f;
  std::int32_t arrowCount = 4;
  float startRadius = 0.7f, endRadius = 0.12f, arrowSize = 0.28f;
  float ringStartScale = 1.5f, ringEndScale = 0.35f;
  Color color{0.35f, 1, 0.45f, 1};
  std::int32_t sortingOrder = 900;
  FIELDS(SmallGameClickMarker, duration, arrowCount, startRadius, endRadius, arrowSize, ringStartScale, ringEndScale,
         color, sortingOrder)

  static SmallGameClickMarker& Show(Vec2 position, std::optional<Color> tint = {});
  void Started() override;
  void Animate(float t);

 private:
  Sequence CloseIn();
  float DegreesOfArrow(std::size_t index) const;

  std::vector<Ref<engine::SpriteRenderer>> _arrows;
  Ref<engine::SpriteRenderer> _ring;
};

// A circle on the ground that fills up until something lands in it.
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
