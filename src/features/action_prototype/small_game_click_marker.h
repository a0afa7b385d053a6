/*
 * A marker made by Show builds its arrows and ring in Started, closes them in over its duration
 * and then destroys its own object, so a caller has nothing to clean up.
 */
#pragma once
// Arrows and a ring that close in on the end of a walk.

#include "engine/graphics/sprite_renderer.h"
#include "features/common.h"

namespace features {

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
  // Sets places, sizes and fading for one moment; t runs from 0 to 1.
  void Animate(float t);

 private:
  Sequence CloseIn();
  float DegreesOfArrow(std::size_t index) const;

  // An arrow's index here also gives its angle.
  std::vector<Ref<engine::SpriteRenderer>> _arrows;
  Ref<engine::SpriteRenderer> _ring;
};

}  // namespace features
