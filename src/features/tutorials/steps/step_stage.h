#pragma once
// What a step does to the match that it is played over: locks, pastilles, pawns that come in.

#include <optional>

#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "features/tutorials/tutorial_step.h"

namespace core {
struct Pawn;
}
namespace match {
class BoardRenderer;
class GameHUD;
class PlayerInputController;
}  // namespace match

namespace features {

class StepRegistry;

core::Pawn* ResolvePawn(std::string_view pawnRef);  // of the match that runs; dead ones too

class StepStage {
 public:
  explicit StepStage(Component& owner) : _owner(owner) {}

  // Any of them may be missing.
  Ref<match::PlayerInputController> input;
  Ref<match::BoardRenderer> board;
  Ref<match::GameHUD> hud;
  void FindParts();

  void Apply(const TutorialStepSO& step, float fadeSeconds);
  void BlockInput(bool isBlocked);
  void End();

  std::optional<base::Vec3> WorldPositionOf(const TutorialSpot& spot) const;

 private:
  void SpawnStepPawns(const TutorialStepSO& step, float fadeSeconds);
  void ApplyInputLocks(const TutorialStepSO& step);

  Component& _owner;
};

// Puts a step of a match onto the overlay: its message, its target, and the further holes and arrows.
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
