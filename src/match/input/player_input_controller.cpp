/*
 * Reads the pointer each frame and turns clicks, releases and cancelling into calls to the parts
 * that select, aim, plan and show. CurrentState decides what a click means: it starts at Idle,
 * goes to a selected pawn, then to a spell or a revival, and to WaitingForTurn while nothing may
 * be planned. Events of the match reset it from outside. Frame is a chain of early returns whose
 * order matters: replays and spectators first, then cancelling, gestures and panels, and the board
 * last.
 */
#include "match/input/player_input_controller.h"

#include "content/device/device_platform.h"
#include "core/rules/path_finder.h"
#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/board/pawns/board_pawns.h"
#include "match/input/board_pointer.h"
#include "match/input/hover_feedback.h"
#include "match/input/pawn_selection.h"
#include "match/input/plan_editing.h"
#include "match/input/revive_planning.h"
#include "match/input/selection_marks.h"
#include "match/input/spell_planning.h"
#include "match/input/spell_preview.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "ui/escape/escape_router.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

using ui::InputHelper, ui::Sounds, ui::SoundManager;

constexpr double longPress = 0.5;             // seconds
// Real time, so the pace of the game does not change how often the plan is redrawn.
constexpr double chargeRefreshPause = 0.15;   // real seconds

bool HasMatch() { return GameManager::Instance().CurrentState(); }

}  // namespace

FIELDS_OF(PlayerInputController, mouseYOffset, (gestureDetector, engine::MayMiss), showHoverIndicator)

struct PlayerInputController::Parts {
  // Members are built in the order of their declaration below, not of this list, and each takes
  // references to earlier ones. The preview even reads a member of the marks, so a new part
  // belongs after those it uses.
  explicit Parts(PlayerInputController& input)
      : pointer(input, input.mouseYOffset),
        marks(input),
        preview(input, marks.range),
        selection(input, marks, preview),
        editing(input, selection, marks),
        spells(input, selection, marks, preview, editing),
        revivals(input, selection, marks, editing, pointer),
        hover(input, pointer) {}

  BoardPointer pointer;
  SelectionMarks marks;
  SpellPreview preview;
  PawnSelection selection;
  PlanEditing editing;
  SpellPlanning spells;
  RevivePlanning revivals;
  HoverFeedback hover;
};

PlayerInputController::PlayerInputController() : _parts(std::make_unique<Parts>(*this)) {}
// Defined here because destroying the pointer needs the complete type of Parts.
PlayerInputController::~PlayerInputController() = default;

SpellPlanning& PlayerInputController::spells() { return _parts->spells; }
SpellPreview& PlayerInputController::previews() { return _parts->preview; }
SelectionMarks& PlayerInputController::marks() { return _parts->marks; }
HoverFeedback& PlayerInputController::hover() { return _parts->hover; }

const GameState* PlayerInputController::State() const { return GameManager::Instance().CurrentState(); }

// --- life -------------------------------------------------------------------------------------------------------

void PlayerInputController::Started() {
  if (!gestureDetector) gestureDetector = world().Find<TouchGestureDetector>();
  // Enabled calls this as well, with the same key for each subscription.
  Listen();  // the match may have come after this
}

void PlayerInputController::Enabled() { Listen(); }

void PlayerInputController::Disabled() {
  _parts->selection.ClearMarks();
  if (HasMatch()) _parts->hover.Clear();
}

void PlayerInputController::Listen() {
  GameManager& game = GameManager::Instance();
  WhileEnabled(
      game.OnPreTurnResolution, [this](const GameState&) { BeforeResolution(); }, "resolution");
  WhileEnabled(
      game.OnTurnResolved, [this] { ResetForTeamSwap(); }, "resolved");
  WhileEnabled(
      game.OnBoardViewed,
      [this](Name) {
        // Resetting ends in Idle, which would let the player plan while the turn is still awaited.
        if (CurrentState != InputState::WaitingForTurn) ResetForTeamSwap();
        const GameManager& match = GameManager::Instance();
        if (!match.IsSpectating() && !match.IsResolving) OnPlanRestored.Raise();
      },
      "viewed");
  WhileEnabled(
      game.OnGameOverEvent, [this](Name) { AfterGameOver(); }, "over");
  WhileEnabled(
      game.sprint().OnSprintComplete, [this](int) { DeselectCurrentPawn(); }, "sprint");
  // Otherwise a newly selected pawn would not turn while the pointer rests on the tile that was
  // faced last.
  WhileEnabled(
      OnPawnSelected, [this](const Pawn&) { _parts->hover.ForgetFacing(); }, "selected");
}

void PlayerInputController::BeforeResolution() {
  // The reset passes through Idle, so the waiting state has to be set after it.
  ResetForTeamSwap();
  SetState(InputState::WaitingForTurn);
}

// Who gives up ends the match in the middle of the other one's planning.
void PlayerInputController::AfterGameOver() {
  // A submission that still waits for answers would otherwise go on after the end and might set
  // the state back to Idle.
  _submitting.Stop();
  BeforeResolution();
  _parts->hover.ClearEnemyMovementPreview();
}

void PlayerInputController::ResetForTeamSwap() {
  DeselectCurrentPawn();
  _parts->hover.Clear();
}

// --- each frame -------------------------------------------------------------------------------------------------

void PlayerInputController::Frame() {
  if (!HasMatch()) return;
  // While a spell is aimed, one finger must not move the board. Set ahead of the returns below, so
  // it also holds for spectators and replays.
  if (gestureDetector) gestureDetector->SingleFingerPanEnabled = !IsAiming();
  bool wasReplaying = std::exchange(_isReplaying, GameManager::Instance().isReplayingHistory);
  if (_isReplaying) return;
  // The first frame after a replay draws the plan again.
  if (wasReplaying) RestoreActionPreviews();
  if (GameManager::Instance().isLiveSpectator) return Watch();
  if (GameManager::Instance().IsSpectating()) return LookAround();
  FollowMatch(GameManager::Instance());
  if (CurrentState == InputState::WaitingForTurn || InputBlocked) return;
  // The escape press is taken only if there is something to cancel; otherwise it is left for
  // others.
  if (InputHelper::SecondaryPressed() || (HasSomethingToCancel() && ui::EscapeRouter::TakePress()))
    return HandleCancel();

  // Read once before the click is handled. A tap counts both as click and as release, so a click
  // that leads to aiming would otherwise cast in the same frame.
  bool isAiming = IsAiming();
  // Two fingers or a drag are no click, and the press that began them must not become one later.
  if (gestureDetector && gestureDetector->IsGesturing) return _parts->pointer.ForgetPress();
  if (InputHelper::IsPointerOverUI()) return _parts->hover.Leave();

  // While aiming, the release counts and not the press, so the player can press, drag and let go
  // over the target.
  if (!isAiming && HasClicked() && !IsLongPress() && !IsCovered()) HandleClick();
  if (isAiming && HasLetGo()) {
    Position tile = _parts->pointer.Under().tile;
    // Letting go where the spell does not reach casts nothing and keeps the aim.
    if (_parts->spells.Reaches(tile)) return _parts->spells.CastAt(tile);
  }
  if (InputHelper::HasPointer()) LookAtPointer(isAiming);
  else _parts->hover.LookAway();
}

void PlayerInputController::FollowMatch(GameManager& game) {
  const GameState& state = *game.CurrentState();
  // The exchange returns the former id, so this is true just once for each new match.
  bool isNew = std::exchange(_gameId, state.GameId) != state.GameId;
  // Waiting left over from the last match would block the new one. If the turn has already been
  // submitted, the waiting is right.
  if (isNew && CurrentState == InputState::WaitingForTurn && !game.TurnSubmitted) DeselectCurrentPawn();
  // Summons that charge by themselves show where they will end, also after the board was drawn anew.
  double now = world().clock().realTime;
  // The wait is 0.15 seconds: after a redraw at 10.00 the next comes at 10.15 or later.
  if (CurrentState == InputState::WaitingForTurn || now < _nextChargeRefresh) return;
  _nextChargeRefresh = now + chargeRefreshPause;
  // One such pawn is enough, because the whole plan is drawn anew.
  for (const Pawn& pawn : state.GetPlayerPawns(game.localPlayerId))
    if (!pawn.IsSummon && pawn.Has(core::SpellTrait::PassiveSummonCharge)) return ShowPlan(game);
}

void PlayerInputController::LookAtPointer(bool isAiming) {
  // Writes hoveredTile, which the next line reads without a check, so the two must stay in this
  // order.
  _parts->hover.Look(showHoverIndicator);
  _parts->preview.Aim(*hoveredTile);
  if (CurrentState != InputState::Idle || isAiming) _parts->hover.TurnSelectedPawn();
}

// On somebody else's board, where nothing can be planned.
void PlayerInputController::LookAround() {
  // Hovering works here as on one's own board, but no click is read.
  if (GameManager::Instance().IsResolving || InputBlocked || (gestureDetector && gestureDetector->IsGesturing)) return;
  if (InputHelper::IsPointerOverUI()) _parts->hover.Leave();
  else if (InputHelper::HasPointer()) _parts->hover.Look(showHoverIndicator);
  else _parts->hover.LookAway();
}

void PlayerInputController::Watch() {
  if (InputHelper::SecondaryPressed() || (SelectedPawn() && ui::EscapeRouter::TakePress()))
    return DeselectCurrentPawn();
  // Spectators may select pawns of either side, though no summons; a click on anything else drops
  // the selection.
  bool isBusy = gestureDetector && gestureDetector->IsGesturing;
  if (!HasClicked() || isBusy || InputHelper::IsPointerOverUI() || IsCovered()) return;
  const Pawn* pawn = _parts->pointer.Under().pawn;
  if (pawn && !pawn->IsSummon) _parts->selection.Select(*pawn);
  else if (SelectedPawn()) DeselectCurrentPawn();
}

// --- clicks -----------------------------------------------------------------------------------------------------

bool PlayerInputController::IsAiming() const { return CurrentState == InputState::SpellTargeting && SelectedSpell(); }

bool PlayerInputController::HasClicked() const {
  // A finger counts when the detector reports a tap, a mouse as soon as it is pressed. While a
  // touch is active the press is ignored, so one tap does not count twice.
  return (gestureDetector && gestureDetector->WasTapThisFrame) ||
         (!InputHelper::IsTouchActive() && InputHelper::PrimaryPressed());
}

// A tap on a panel or a tooltip has aimed at nothing.
bool PlayerInputController::HasLetGo() const {
  bool isFinger = gestureDetector && InputHelper::TouchReleasedThisFrame();
  // A finger that was dragged or held in a gesture is released without a tap and therefore casts
  // nothing; a mouse casts on any release.
  return isFinger ? gestureDetector->WasTapThisFrame : InputHelper::PrimaryReleased();
}

bool PlayerInputController::IsCovered() const { return isCovered && isCovered(InputHelper::PointerPosition()); }

// On phones it asks about a pawn.
bool PlayerInputController::IsLongPress() const {
  // A tap of 0.6 seconds on a hovered pawn is not handled as a click, one of 0.3 is.
  return content::DevicePlatform::IsMobile() && gestureDetector && gestureDetector->WasTapThisFrame &&
         gestureDetector->LastTapDuration >= longPress && HoveredPawn();
}

void PlayerInputController::HandleClick() {
  BoardPointer::Target target = _parts->pointer.Under();
  // Without a forced tile nothing is forbidden.
  bool isForbidden = ForcedTargetTile && target.tile != ForcedTargetTile;
  const Pawn* pawn = SelectedPawn();
  switch (CurrentState) {
    case InputState::Idle: return SelectOwn(target.pawn);
    case InputState::PawnSelected:
      if (!pawn || isForbidden) return;
      // The figure itself was hit, not just its tile, so this means the pawn even where the tile
      // could be a move.
      if (target.isFigure && OwnPlan(GameManager::Instance()).IsSelectable(target.pawn)) return SelectOwn(target.pawn);
      return ClickWithPawn(*pawn, target.tile);
    case InputState::SpellTargeting:
      if (SelectedSpell()) return _parts->spells.CastAt(target.tile);
      // Targeting without a spell, as after a move, treats the click as a choice of pawn.
      if (!isForbidden) SelectOwn(target.pawn);
      return;
    case InputState::ReviveTileTargeting: return _parts->revivals.ReviveAt(target.tile);
    case InputState::WaitingForTurn: return;
  }
}

void PlayerInputController::SelectOwn(const Pawn* pawn) {
  // A second click on the selected pawn changes nothing. During spell targeting the same click
  // does select it again, which leads back to its moves.
  bool isSelected = pawn && pawn->Id == selectedPawnId && CurrentState == InputState::PawnSelected;
  if (!isSelected && OwnPlan(GameManager::Instance()).IsSelectable(pawn)) _parts->selection.Select(*pawn);
}

void PlayerInputController::ClickWithPawn(const Pawn& pawn, Position tile) {
  const GameManager& game = GameManager::Instance();
  // Named as moving, so that the pawn does not stand in its own way.
  const Name moving[] = {pawn.Id};
  bool isReachable = tile != pawn.Position && core::PathFinder::CanMoveTo(*game.CurrentState(), pawn, tile);
  // A tile that can be reached but is taken in the plan goes on below, where its occupant may be
  // selected instead.
  if (isReachable && !OwnPlan(game).OccupiedTiles(moving).Contains(tile)) return _parts->editing.Move(pawn, tile);
  bool isOwnTile = tile == pawn.Position;
  // The sound is for tiles that mean nothing: it stays silent if a pawn was selected, if the tile
  // can be reached, or if it is the pawn's own.
  if (!_parts->selection.SelectPlannedAt(tile) && !isReachable && !isOwnTile) SoundManager::Sfx(&Sounds::actionInvalid);
}

void PlayerInputController::SimulateBoardClick(Position tile) {
  if (!HasMatch()) return;
  struct Pointing {
    std::optional<Position>& simulated;
    // Resets the tile on each way out, so that later looks follow the real pointer again.
    ~Pointing() { simulated.reset(); }
  } pointing{_parts->pointer.simulated};
  pointing.simulated = tile;
  HandleClick();
}

// --- selection --------------------------------------------------------------------------------------------------

void PlayerInputController::SelectPawnById(Name pawnId) {
  // Calls from outside skip the checks of Frame, so the waiting state has to be respected here.
  if (!HasMatch() || CurrentState == InputState::WaitingForTurn) return;
  const GameManager& game = GameManager::Instance();
  const Pawn* pawn = game.CurrentState()->FindPawn(pawnId);
  if (!game.IsSpectating() && OwnPlan(game).IsSelectable(pawn)) _parts->selection.Select(*pawn);
}

void PlayerInputController::DeselectCurrentPawn() {
  // The next selected pawn then turns to the pointer even if the tile has not changed.
  _parts->hover.ForgetFacing();
  _parts->selection.Drop();
}

void PlayerInputController::RefreshSelectionHighlights() {
  _parts->preview.Clear();
  _parts->marks.Refresh();
}

bool PlayerInputController::HasSomethingToCancel() const {
  // A locked selection cannot be cancelled either.
  return !SelectionLocked && CurrentState != InputState::Idle && CurrentState != InputState::WaitingForTurn;
}

void PlayerInputController::HandleCancel() {
  // The secondary button reaches this without the question having been asked.
  if (!HasSomethingToCancel()) return;
  SoundManager::Sfx(&Sounds::selectionCancel);
  // One press goes back one step: a revival or a chosen spell is given up first, and only without
  // them the pawn itself.
  if (CurrentState == InputState::ReviveTileTargeting) _parts->revivals.Cancel();
  else if (CurrentState == InputState::SpellTargeting && SelectedSpell()) _parts->spells.DropSpell();
  else DeselectCurrentPawn();
}

// --- actions ----------------------------------------------------------------------------------------------------

void PlayerInputController::EnterReviveTileTargeting(const Pawn& fallen) { _parts->revivals.Begin(fallen); }
void PlayerInputController::QueueEvolve(const Pawn& pawn) { _parts->editing.Evolve(pawn); }
void PlayerInputController::CancelPawnActions(Name pawnId) { _parts->editing.CancelPawnActions(pawnId); }

void PlayerInputController::RestoreActionPreviews() {
  // Drawing the plan would disturb a turn that is being resolved and means nothing after the end.
  if (!HasMatch() || GameManager::Instance().IsResolving || State()->Phase == core::GamePhase::Finished) return;
  ShowPlan(GameManager::Instance());
  OnPlanRestored.Raise();
}

// --- the turn ---------------------------------------------------------------------------------------------------

void PlayerInputController::SubmitTurn() {
  // A second press while the first still waits for answers is ignored.
  if (!HasMatch() || _submitting.IsRunning()) return;
  GameManager& game = GameManager::Instance();
  if (game.TurnSubmitted || game.IsPuzzlePlayLocked) return;
  // In this mode a player who is not yet ready keeps selection and state, so he can go on planning
  // after the submission.
  bool goesOn = game.IsTDMultiplayerMode() && !game.IsPlayerReady;
  if (!goesOn) {
    ResetForTeamSwap();
    SetState(InputState::WaitingForTurn);
    if (game.board)
      for (const Pawn& pawn : game.CurrentState()->GetPlayerPawns(game.localPlayerId))
        game.board->pawns().ResetPawnFacing(pawn.Id);
  }
  // The turn number is taken now and compared after the wait, so that a late answer does not
  // submit the following turn.
  _submitting = Start(SubmitWhenAnswered(game.CurrentState()->TurnNumber));
}

// The plan that is sent takes the place of the server's: an action that is still on its way would be lost.
Sequence PlayerInputController::SubmitWhenAnswered(int turnNumber) {
  while (HasMatch() && GameManager::Instance().planning().AwaitsAnswers()) co_await engine::NextFrame();
  GameManager& game = GameManager::Instance();
  // The wait may have lasted beyond the match or the turn; then nothing is sent.
  if (!HasMatch() || game.IsResolving || game.CurrentState()->TurnNumber != turnNumber) co_return;
  bool isRefused = !game.planning().SubmitTurn();
  // A refused turn gives the planning back instead of leaving the player waiting.
  if (isRefused && CurrentState == InputState::WaitingForTurn) SetState(InputState::Idle);
}

void PlayerInputController::CancelTurn() {
  GameManager& game = GameManager::Instance();
  // Both must hold: the turn has been submitted, and it can still be taken back.
  if (!game.planning().IsTurnValidated() || !game.planning().CanCancelSubmit()) return;
  game.planning().CancelSubmit();
  // Another state means that planning was never halted, so a selection made meanwhile is kept.
  if (CurrentState == InputState::WaitingForTurn) SetState(InputState::Idle);
}

}  // namespace match
