#pragma once
// Puts a step of a match onto the overlay: its message, its target, and the further holes and arrows.

#include "features/tutorials/spotlight/tutorial_overlay.h"

namespace features {

class StepRegistry;
class StepStage;

class StepSpotlight {
 public:
  StepSpotlight(StepRegistry& registry, const StepStage& stage) : _registry(registry), _stage(stage) {}

  void Show(TutorialOverlay& overlay, const TutorialStepSO& step);
  void ApplyAdditionalTargets(TutorialOverlay& overlay, const TutorialStepSO& step);

 private:
  std::optional<Rect> TryResolveTargetRect(const TutorialOverlay& overlay, const TutorialSpot& spot) const;
  void AddArrow(const Rect& over, Vec2 offset, Color color);

  StepRegistry& _registry;
  const StepStage& _stage;
  std::vector<Rect> _holes, _arrowRects;  // filled anew in every frame
  std::vector<bool> _ringFlags;
  std::vector<Vec2> _arrowOffsets;
  std::vector<Color> _arrowColors;
};

}  // namespace features
