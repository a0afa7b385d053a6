/*
 * Applies a step to the running match and works out where its targets lie. Apply brings in pawns,
 * sets the pastilles and replaces the input locks; End runs the same path with an empty step, so
 * that the locks fall back. WorldPositionOf turns a tile, a pawn or a fixed point into a place in
 * the world, which the spotlight code below uses for the main hole and the further ones. Input,
 * board and HUD may each be missing, and the work that needs them is then skipped.
 */
#include "features/tutorials/steps/step_stage.h"

#include "engine/graphics/sprite_renderer.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/tutorials/steps/step_registry.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/hud/game_hud.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"

namespace features {

using engine::Inactive, match::GameManager;

static base::Name PawnIdOf(std::string_view pawnRef) { return base::Name(ResolvePawnRefToRuntimeId(pawnRef)); }

// The pointer leads into the state's own list of pawns, so a change through it changes the match;
// it should not be kept beyond the immediate use.
core::Pawn* ResolvePawn(std::string_view pawnRef) {
  GameManager& game = GameManager::Instance();
  if (!game.State()) return nullptr;
  base::Name id = PawnIdOf(pawnRef);
  // An unset id finds no pawn, even if some pawn has an unset id too.
  for (core::Pawn& pawn : game.State()->Pawns)
    if (id && pawn.Id == id) return &pawn;
  return nullptr;
}

static Sequence FadeInPawn(Ref<Object> pawn, float seconds) {
  // Collected once, at the start: graphics added to the pawn later do not fade. The list lives in
  // the coroutine, so the reference in the tween stays valid while it waits.
  std::vector<Ref<Graphic>> parts;
  for (auto* part : pawn->AllInChildren<engine::SkeletonGraphic>(Inactive::Include)) parts.push_back(part);
  for (auto* part : pawn->AllInChildren<engine::SpriteRenderer>(Inactive::Include)) parts.push_back(part);
  co_await engine::Tween(seconds, [&parts](float t) {
    for (Ref<Graphic> part : parts) SetAlpha(part, t);
  });
}

void StepStage::FindParts() {
  engine::World& world = _owner.world();
  // What is already set is kept; only the gaps are looked up, so calling this at each tutorial's
  // start is cheap and can fill in what was missing before.
  if (!input) input = world.Find<match::PlayerInputController>(Inactive::Include);
  if (!board) board = world.Find<match::BoardRenderer>(Inactive::Include);
  if (!hud) hud = world.Find<match::GameHUD>(Inactive::Include);
}

void StepStage::Apply(const TutorialStepSO& step, float fadeSeconds) {
  SpawnStepPawns(step, fadeSeconds);
  if (hud && step.enemyPastilles != TutorialPanelVisibility::Inherit)
    hud->SetEnemyPastillesVisible(step.enemyPastilles == TutorialPanelVisibility::Show);
  // Set at every step, so that what the step before forced is replaced; the visibility above is
  // instead left alone on Inherit.
  if (hud) hud->SetForcedPastilleHover(PawnIdOf(step.forcedPastillePawnRef));
  ApplyInputLocks(step);
}

// A step that asks for nothing leaves all as it is without a tutorial.
void StepStage::End() {
  TutorialStepSO free;
  // Inherit would leave the pastilles hidden if an earlier step had hidden them.
  free.enemyPastilles = TutorialPanelVisibility::Show;
  Apply(free, 0);
}

void StepStage::SpawnStepPawns(const TutorialStepSO& step, float fadeSeconds) {
  for (const std::string& pawnRef : step.spawnPawnRefs) {
    core::Pawn* pawn = ResolvePawn(pawnRef);
    // A living pawn is passed over, so applying the same step twice brings nobody in twice.
    // Without a board, the pawn's state stays untouched as well.
    if (!board || !pawn || pawn->IsAlive) continue;
    pawn->IsAlive = true;
    Object* figure = board->pawns().GetPawnObject(pawn->Id);
    // A figure that the board already has is used again; a new one is made only if there is none.
    if (!figure) figure = &board->pawns().SpawnPawnAtPosition(*pawn, pawn->Position);
    // Nobody waits for the fade, so several pawns fade in at the same time.
    if (fadeSeconds > 0) _owner.Start(FadeInPawn(figure, fadeSeconds));
  }
}

void StepStage::ApplyInputLocks(const TutorialStepSO& step) {
  // Comes before the test for input, since this panel can be locked without it.
  if (auto* order = _owner.world().Find<match::SpellPhaseOrderPanel>(Inactive::Include))
    order->SetCloseLocked(step.lockPhaseOrderClose);
  if (!input) return;
  // Read before the assignment below overwrites it.
  bool hadForcedTile = input->ForcedTargetTile.has_value();
  // Replaces the locks as a whole, so none of the step before carries over unless this step asks
  // for it again.
  static_cast<match::PlanningLocks&>(*input) = {
      .SelectionDisabled = step.disablePawnSelection,
      .InputBlocked = step.blockBoardInteraction,
      .SelectionLocked = step.lockPawnSelection,
      .ActionDeletionLocked = step.lockActionDeletion,
      .RestrictSelectionToPawnId = PawnIdOf(step.lockSelectionToPawnRef),
      .ForcedTargetTile = step.forceTargetTile ? std::optional(step.forcedTargetTile) : std::nullopt};
  // Also when the forced tile has just gone: otherwise its highlights would stay after a step that
  // forces none.
  if (step.forceTargetTile || hadForcedTile) input->RefreshSelectionHighlights();
}

// Changes this one lock and leaves the others as the step set them. Whoever blocks for a while
// must put the step's own value back.
void StepStage::BlockInput(bool isBlocked) {
  if (input) input->InputBlocked = isBlocked;
}

std::optional<base::Vec3> StepStage::WorldPositionOf(const TutorialSpot& spot) const {
  using enum TutorialTargetKind;
  base::Vec3 shift = spot.boardHoleOffset;
  // A fixed point needs no board, so it is answered before the board is asked for.
  if (spot.targetKind == WorldPosition) return spot.targetWorldPosition + shift;
  if (!board) return {};
  if (spot.targetKind == BoardTile) return board->grid().GridToWorld(spot.targetBoardPosition) + shift;
  // A UI key ends up without a pawn, and so without a place.
  const core::Pawn* pawn = spot.targetKind == BoardPawn ? ResolvePawn(spot.targetPawnRef) : nullptr;
  if (!pawn) return {};
  Object* figure = board->pawns().GetPawnObject(pawn->Id);
  // The figure's own position comes first, so a hole can follow it while it moves; a pawn without
  // a figure is taken to stand on its tile.
  return (figure ? figure->transform().Position() : board->grid().GridToWorld(pawn->Position)) + shift;
}

using Kind = TutorialTargetKind;

static float RadiusOf(const TutorialSpot& spot) {
  // Only a fixed point brings its own radius; tiles and pawns use 1 world unit.
  return spot.targetKind == Kind::WorldPosition ? spot.targetWorldRadius : 1;
}

void StepSpotlight::Show(TutorialOverlay& overlay, const TutorialStepSO& step) {
  overlay.SetLooksOf(step);
  ApplyAdditionalTargets(overlay, step);
  // The three ways exclude each other: no target at all, a place in the world, or a part of the
  // screen. A world target that cannot be placed now falls through to the last with null.
  if (step.hideSpotlight) overlay.ShowWithoutTarget(step);
  else if (auto place = _stage.WorldPositionOf(step)) overlay.ShowAtWorld(*place, RadiusOf(step), step);
  else overlay.ShowAtUI(step.targetKind == Kind::UIKey ? _registry.ResolveUITarget(step.targetUIKey) : nullptr, step);
  // The pause before the step made the dark take clicks, whatever the step says.
  overlay.SetBlockInputOutsideTarget(step.blockInputOutsideTarget);
}

void StepSpotlight::ApplyAdditionalTargets(TutorialOverlay& overlay, const TutorialStepSO& step) {
  _holes.clear();
  _ringFlags.clear();
  _arrowRects.clear();
  _arrowOffsets.clear();
  _arrowColors.clear();
  for (const TutorialStepTarget& target : step.additionalTargets) {
    std::optional<Rect> hole = TryResolveTargetRect(overlay, target);
    // A target that cannot be found now is left out; a later call may find it.
    if (!hole) continue;
    _holes.push_back(*hole);
    _ringFlags.push_back(target.showSpotlightRing);
    if (target.showArrow) AddArrow(*hole, target.arrowOffset, target.arrowColor);
  }
  if (step.forceTargetTile && step.showArrowOnForcedTile)
    if (auto tile = TryResolveTargetRect(overlay,
                                         {.targetKind = Kind::BoardTile, .targetBoardPosition = step.forcedTargetTile}))
      AddArrow(*tile, step.forcedTileArrowOffset, step.forcedTileArrowColor);
  overlay.SetAdditionalHoles(_holes, _ringFlags);
  overlay.SetAdditionalArrows(_arrowRects, _arrowOffsets, _arrowColors);
}

std::optional<Rect> StepSpotlight::TryResolveTargetRect(const TutorialOverlay& overlay,
                                                        const TutorialSpot& spot) const {
  // Parts of the screen are measured directly; the other kinds go through a place in the world
  // first.
  if (spot.targetKind == Kind::UIKey)
    return overlay.TryComputeLocalRectForUI(_registry.ResolveUITarget(spot.targetUIKey), spot.holePadding,
                                            spot.holeOffset, spot.holeSizeOverride);
  std::optional<base::Vec3> place = _stage.WorldPositionOf(spot);
  if (!place) return {};
  return overlay.TryComputeLocalRectForWorld(*place, RadiusOf(spot), spot.holePadding, spot.holeOffset,
                                             spot.holeSizeOverride);
}

void StepSpotlight::AddArrow(const Rect& over, Vec2 offset, Color color) {
  // The three lists grow together, as the overlay pairs them by index.
  _arrowRects.push_back(over);
  _arrowOffsets.push_back(offset);
  _arrowColors.push_back(color);
}

}  // namespace features
