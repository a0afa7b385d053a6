/*
 * Describes tutorials as data. A TutorialSteps asset holds a list of steps; each step is itself a
 * TutorialSpot, its main hole, and can bring more in additionalTargets. Its other fields give the
 * texts, the locks and the condition that ends it. The FIELDS and ENUM lists repeat the
 * declarations, so both have to change together.
 */
#pragma once
// What a tutorial says, points at, locks and waits for, step by step: assets/tutorials/steps.

#include <string>
#include <vector>

#include "core/model/action.h"
#include "core/model/position.h"
#include "engine/assets/asset.h"
#include "features/common.h"

namespace features {

// Tells which of the target fields of a TutorialSpot counts; the others can stay at their
// defaults.
enum class TutorialTargetKind { None, UIKey, BoardPawn, BoardTile, WorldPosition };
ENUM(TutorialTargetKind, None, UIKey, BoardPawn, BoardTile, WorldPosition)

enum class TutorialPanelVisibility { Inherit, Hide, Show };
ENUM(TutorialPanelVisibility, Inherit, Hide, Show)

enum class TutorialRidozSide { None, Right, Left };
ENUM(TutorialRidozSide, None, Right, Left)

enum class TutorialRidozAnimation { Communication, Decu, Explication, Good };
ENUM(TutorialRidozAnimation, Communication, Decu, Explication, Good)

// clang-format off
enum class TutorialAdvance {
  // TurnSubmitted is reported before the turn is resolved, TurnResolved after it. Manual waits for
  // the continue button, and UIClosed is found by looking again and again instead of by an event.
  // The hover of a pastille is reported as UIHovered, with the controller's pastilleHoverUIKey.
  Manual, PawnSelected, AnyActionAdded, ActionAddedForPawn, ActionRemovedForPawn, ActionsCount, TurnSubmitted,
  TurnResolved, PawnAtPosition, UIClicked, PastilleHovered, Custom, UIHovered, PawnHovered, RevivePawnSelected, Delay,
  SpecificActionQueued, SpellSelected, PawnDeselected, EnemyKingKilled, UIClosed
};
// clang-format on
ENUM(TutorialAdvance, Manual, PawnSelected, AnyActionAdded, ActionAddedForPawn, ActionRemovedForPawn, ActionsCount,
     TurnSubmitted, TurnResolved, PawnAtPosition, UIClicked, PastilleHovered, Custom, UIHovered, PawnHovered,
     RevivePawnSelected, Delay, SpecificActionQueued, SpellSelected, PawnDeselected, EnemyKingKilled, UIClosed)

// A hole in the dark, and the arrow over it. Tiles are those of the unturned map.
struct TutorialSpot {
  TutorialTargetKind targetKind = TutorialTargetKind::None;
  std::string targetUIKey, targetPawnRef;
  core::Position targetBoardPosition;
  base::Vec3 targetWorldPosition;
  float targetWorldRadius = 1;
  float holePadding = 16;
  Vec2 holeOffset;        // canvas units
  Vec2 boardHoleOffset;   // world units
  Vec2 holeSizeOverride;  // an axis at 0 keeps the target's size
  bool showArrow = false;
  Vec2 arrowOffset;
  Color arrowColor;
  FIELDS(TutorialSpot, targetKind, targetUIKey, targetPawnRef, targetBoardPosition, targetWorldPosition,
         targetWorldRadius, holePadding, holeOffset, boardHoleOffset, holeSizeOverride, showArrow, arrowOffset,
         arrowColor)
};

// One more hole beside the step's own. The ring can be asked for only here, as TutorialSpot has no
// such flag.
struct TutorialStepTarget : TutorialSpot {
  bool showSpotlightRing = false;
  FIELDS_AFTER(TutorialSpot, TutorialStepTarget, showSpotlightRing)
};

// Since a step is a TutorialSpot, code that takes a spot can serve the main hole and the
// additional ones alike.
struct TutorialStepSO : TutorialSpot {
  // Also what FindStep looks for, and the statistics id where analyticsId is blank. A new name
  // therefore needs new translation keys.
  std::string name;  // its texts are "tuto.NAME.message" and "tuto.NAME.message_mobile"

  // Goes to the lookup as the text to use without a translation. It is also part of the
  // fingerprint, so changing it gives the tutorial a new version in telemetry; changing
  // mobileMessage does not.
  std::string message;
  std::string mobileMessage;  // only where the other one speaks of mouse or keyboard
  std::string analyticsId;    // keeps its statistics when its name changes
  // Clicks on the button count only while advanceCondition is Manual.
  bool showContinueButton = false;
  bool circleHole = false;
  std::vector<TutorialStepTarget> additionalTargets;

  std::string forcedPastillePawnRef;
  bool disablePawnSelection = false, blockBoardInteraction = false, lockPawnSelection = false;
  std::string lockSelectionToPawnRef;
  bool lockActionDeletion = false, lockPhaseOrderClose = false;

  // A flag of its own, because forcedTargetTile holds some position even when no tile is forced.
  bool forceTargetTile = false;
  core::Position forcedTargetTile;
  bool showArrowOnForcedTile = false;
  Vec2 forcedTileArrowOffset;
  Color forcedTileArrowColor;

  TutorialPanelVisibility enemyPastilles = TutorialPanelVisibility::Inherit;
  std::vector<std::string> spawnPawnRefs;  // dead until this step

  // A step that sets no condition waits for the continue button, which showContinueButton leaves
  // off by default.
  TutorialAdvance advanceCondition = TutorialAdvance::Manual;
  std::string advancePawnRef;
  int advanceCount = 0;
  core::Position advancePosition;
  core::ActionType advanceActionType = core::ActionType::Move;
  // For UIClosed, advanceUIKey names the part that has to be seen open first and then closed.
  std::string advanceSpellId, advanceUIKey;
  float advanceDelaySeconds = 5;
  bool returnToMainMenuOnAdvance = false;

  std::vector<std::string> hideUIKeys;  // none: those of the step before stay hidden
  bool blockInputOutsideTarget = true;
  bool hideSpotlight = false;

  float showDelay = 0, advanceHoldSeconds = 0;  // real time
  bool silentStep = false;

  Vec2 messageOffset, messageSizeOverride;
  bool centerMessageOnScreen = false;
  TutorialRidozSide ridozSide = TutorialRidozSide::None;
  TutorialRidozAnimation ridozAnimation = TutorialRidozAnimation::Communication;

  FIELDS_AFTER(TutorialSpot, TutorialStepSO, name, message, mobileMessage, analyticsId, showContinueButton, circleHole,
               additionalTargets, forcedPastillePawnRef, disablePawnSelection, blockBoardInteraction, lockPawnSelection,
               lockSelectionToPawnRef, lockActionDeletion, lockPhaseOrderClose, forceTargetTile, forcedTargetTile,
               showArrowOnForcedTile, forcedTileArrowOffset, forcedTileArrowColor, enemyPastilles, spawnPawnRefs,
               advanceCondition, advancePawnRef, advanceCount, advancePosition, advanceActionType, advanceSpellId,
               advanceUIKey, advanceDelaySeconds, returnToMainMenuOnAdvance, hideUIKeys, blockInputOutsideTarget,
               hideSpotlight, showDelay, advanceHoldSeconds, silentStep, messageOffset, messageSizeOverride,
               centerMessageOnScreen, ridozSide, ridozAnimation)

  std::string LocalizedMessage() const;
  std::string AnalyticsId() const;
  // The separator keeps id and message apart: "ab" with "c" and "a" with "bc" give different
  // sources.
  std::string FingerprintSource() const { return AnalyticsId() + '\x01' + message; }
  std::string_view GetRidozAnimationName() const;
};

struct TutorialSteps : engine::Asset {
  // Shared by FindStep and the registration of the records, so both look in the same place.
  static constexpr std::string_view Folder = "tutorials/steps";

  // TutorialController keeps a span and a pointer to steps of such a list, so the vector must not
  // grow or shrink while a tutorial plays from it.
  std::vector<TutorialStepSO> steps;
  FIELDS(TutorialSteps, steps)

  static const TutorialStepSO* FindStep(std::string_view name);  // in any list
};

// "enemy:tioo:0" is the pawn "player2_tioo_0". Empty for what is no such reference.
std::string ResolvePawnRefToRuntimeId(std::string_view pawnRef);

}  // namespace features
