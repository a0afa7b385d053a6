#pragma once
// Gives the canvas of a match the size that the player chose, as far as the screen is wide enough for it.

#include "engine/ui/canvas.h"
#include "match/common.h"

namespace match {

class InGameUiScaler : public Component {
 public:
  float minCanvasWidth = 1840;  // across the safe area
  float minEffectiveScale = 0.7f;
  FIELDS(InGameUiScaler, minCanvasWidth, minEffectiveScale)

  static void Boot();  // after the first scene
  static float EffectiveScale() { return _effectiveScale; }

  void Apply();

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  static void OnSceneLoaded(engine::World& world, const std::string& scene);
  float LargestScaleThatFits() const;
  void AttachPastilleFit();

  static inline float _effectiveScale = 1;
  Ref<engine::Canvas> _canvas;
  Vec2 _baseReference;
};

}  // namespace match
