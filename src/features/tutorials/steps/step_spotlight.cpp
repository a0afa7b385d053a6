/*
 * Turns the data of a step into calls on the overlay. Show sets the looks and the further holes
 * and arrows first, then picks one of three ways to show the step, and sets the input block last.
 * ApplyAdditionalTargets turns each further target into a rectangle of the overlay's root; it can
 * run again while the step is up, so that holes and arrows follow what moves.
 */
#include "features/tutorials/steps/step_spotlight.h"

#include "features/tutorials/steps/step_registry.h"
#include "features/tutorials/steps/step_stage.h"

namespace features {

using Kind = TutorialTargetKind;

static float RadiusOf(const TutorialSpot& spot) {
  return spot.targetKind == Kind::WorldPosition ? spot.targetWorldRadius : 1;
}

void StepSpotlight::Show(TutorialOverlay& overlay, const TutorialStepSO& step) {
  overlay.SetLooksOf(step);
  ApplyAdditionalTargets(overlay, step);
  // A target with a place in the world goes before a UI key. If neither gives anything, as for a
  // pawn that is not found, ShowAtUI gets null.
  if (step.hideSpotlight)
    overlay.ShowWithoutTarget(step);
  else if (auto place = _stage.WorldPositionOf(step))
    overlay.ShowAtWorld(*place, RadiusOf(step), step);
  else
    overlay.ShowAtUI(step.targetKind == Kind::UIKey ? _registry.ResolveUITarget(step.targetUIKey) : nullptr, step);
  // The pause before the step made the dark take clicks, whatever the step says.
  overlay.SetBlockInputOutsideTarget(step.blockInputOutsideTarget);
}

void StepSpotlight::ApplyAdditionalTargets(TutorialOverlay& overlay, const TutorialStepSO& step) {
  // The lists are members that are reused, so what the last call left must go first.
  _holes.clear();
  _ringFlags.clear();
  _arrowRects.clear();
  _arrowOffsets.clear();
  _arrowColors.clear();
  for (const TutorialStepTarget& target : step.additionalTargets) {
    std::optional<Rect> hole = TryResolveTargetRect(overlay, target);
    // Skipped before anything is pushed, so a hole and its ring flag keep the same index.
    if (!hole) continue;
    _holes.push_back(*hole);
    _ringFlags.push_back(target.showSpotlightRing);
    // Arrows have their own index: if only the third target shows one, its arrow is number 0.
    if (target.showArrow) AddArrow(*hole, target.arrowOffset, target.arrowColor);
  }
  // The forced tile gets an arrow but no hole.
  if (step.forceTargetTile && step.showArrowOnForcedTile)
    if (auto tile = TryResolveTargetRect(overlay,
                                         {.targetKind = Kind::BoardTile, .targetBoardPosition = step.forcedTargetTile}))
      AddArrow(*tile, step.forcedTileArrowOffset, step.forcedTileArrowColor);
  overlay.SetAdditionalHoles(_holes, _ringFlags);
  overlay.SetAdditionalArrows(_arrowRects, _arrowOffsets, _arrowColors);
}

std::optional<Rect> StepSpotlight::TryResolveTargetRect(const TutorialOverlay& overlay,
                                                        const TutorialSpot& spot) const {
  if (spot.targetKind == Kind::UIKey)
    return overlay.TryComputeLocalRectForUI(_registry.ResolveUITarget(spot.targetUIKey), spot.holePadding,
                                            spot.holeOffset, spot.holeSizeOverride);
  std::optional<base::Vec3> place = _stage.WorldPositionOf(spot);
  // No place, no rectangle: the caller leaves this target out for now.
  if (!place) return {};
  return overlay.TryComputeLocalRectForWorld(*place, RadiusOf(spot), spot.holePadding, spot.holeOffset,
                                             spot.holeSizeOverride);
}

void StepSpotlight::AddArrow(const Rect& over, Vec2 offset, Color color) {
  _arrowRects.push_back(over);
  _arrowOffsets.push_back(offset);
  _arrowColors.push_back(color);
}

}  // namespace features
