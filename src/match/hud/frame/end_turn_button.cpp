/*
 * Shows on one coin-like button how far the turn has come, and turns a click into sending the turn
 * or taking it back. UpdateSubmitButton reads the game and sets whether the button can be pressed,
 * how far it is flipped and what it says. UpdateEndTurnFill only names a stage for the ring, whose
 * own Frame moves the two fills towards it. Flip and fills advance by one step of real time for
 * each call, so they need calling every frame.
 */
#include "match/hud/frame/end_turn_button.h"

#include "base/maths.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/ui_sfx.h"

namespace match {
namespace {

// Mirrored against the coin, so that it can be read on both faces.
void FollowFlip(engine::Part label, float turned, float fromX, float toX) {
  if (!label) return;
  engine::Transform& place = label->transform();
  // The scale runs from 1 over 0 to -1 as turned goes from 0 to 1, which undoes the mirroring by
  // the half turn of the coin.
  place.SetLocalScale({1 - 2 * turned, 1, 1});
  place.SetAnchoredPosition({base::Lerp(fromX, toX, turned), place.AnchoredPosition().y});
}

// The share of the way to go in this frame: 0.02 of 0.5 seconds is 0.04. A duration of 0 gives the
// whole way at once and avoids the division.
float StepOf(float seconds) { return seconds > 0 ? static_cast<float>(engine::Time().realDelta) / seconds : 1; }

}  // namespace

void EndTurnFillRing::SetStage(int stage) { _stage = base::Clamp(stage, 0, 2); }

void EndTurnFillRing::ResetImmediate() {
  _stage = 0;
  engine::SetFill(firstPart, 0);
  engine::SetFill(fullPart, 0);
}

void EndTurnFillRing::Frame() {
  float first = firstPart ? firstPart->filled : 0, full = fullPart ? fullPart->filled : 0;
  float fillStep = StepOf(fillSeconds), emptyStep = StepOf(emptySeconds > 0 ? emptySeconds : fillSeconds);
  // The parts fill one after the other and empty in reverse. With handoffFill at 0.8, the second
  // starts once the first has reached 0.8; on the way back the first waits until the second is
  // down to handoffEmpty.
  if (_stage == 2) {
    first = base::MoveTowards(first, 1, fillStep);
    if (first >= handoffFill) full = base::MoveTowards(full, 1, fillStep);
  } else {
    full = base::MoveTowards(full, 0, emptyStep);
    if (full <= handoffEmpty)
      first = _stage == 1 ? base::MoveTowards(first, 1, fillStep) : base::MoveTowards(first, 0, emptyStep);
  }
  engine::SetFill(firstPart, first);
  engine::SetFill(fullPart, full);
}

void EndTurnButton::Enabled() {
  if (submitTurnButton) WhileEnabled(submitTurnButton->clicked, &EndTurnButton::OnSubmitTurnClicked);
}

void EndTurnButton::OnSubmitTurnClicked() {
  PlayerInputController* input = Input();
  GameManager& game = GameManager::Instance();
  if (!input) return;
  if (!game.planning().IsTurnValidated() || !game.planning().CanCancelSubmit()) return input->SubmitTurn();
  ui::UiSfx::Replace(&ui::Sounds::turnUnsubmit);
  input->CancelTurn();
}

void EndTurnButton::UpdateEndTurnFill(GameManager& game, bool isOpponentReady) {
  // While a turn is resolved the ring keeps its last stage.
  if (!endTurnFillRing || game.IsResolving) return;
  // Without opponents there is nobody to wait for, so a validated turn goes straight to stage 2.
  bool waitsForOpponent = game.Kind().hasOpponents && !isOpponentReady;
  if (game.planning().IsTurnValidated()) endTurnFillRing->SetStage(waitsForOpponent ? 1 : 2);
  else endTurnFillRing->SetStage(isOpponentReady && endTurnFillRing->firstPartFollowsAnyPlayer ? 1 : 0);
}

void EndTurnButton::BeginTurn() {
  if (endTurnFillRing) endTurnFillRing->SetStage(0);
}

void EndTurnButton::UpdateSubmitButton(GameManager& game) {
  if (!submitTurnButton) return;
  bool isPlanning = game.CurrentState()->Phase == core::GamePhase::Preparation && !game.IsPuzzlePlayLocked;
  bool isSent = game.planning().IsTurnValidated(), canTakeBack = game.planning().CanCancelSubmit();
  // A sent turn leaves the button usable as long as it can be taken back.
  submitTurnButton->isInteractable = isPlanning && !game.IsResolving && (canTakeBack || !game.TurnSubmitted);
  ui::SetOpacity(this, game.IsPuzzlePlayLocked ? 0.4f : 1);
  UpdateEndTurnFlip(isSent && canTakeBack);
  bool isRunning = !game.IsPuzzlePlayLocked && (game.IsResolving || (isSent && !canTakeBack));
  // The words change at half the flip, where Smoothstep also gives 0.5: the coin stands at 90
  // degrees and the label's width is 0, so the change isn't seen.
  Label(isRunning ? Says::Running : _endTurnFlip >= 0.5f ? Says::Cancel : Says::Validate, game.ending().TurnOnShow());
}

// While a turn is played nothing can be done about it.
void EndTurnButton::Label(Says what, int turn) {
  if (!_label.Take({what, turn})) return;
  engine::SetActive(infoTourLabel, what != Says::Running);
  if (what == Says::Running)
    engine::SetText(endTurnLabel, ui::Loc::TOr("hud.endturn.running", "Tour {0}\nen cours", turn));
  else if (what == Says::Cancel) engine::SetText(endTurnLabel, ui::Loc::TOr("ui.annuler", "Annuler"));
  else engine::SetText(endTurnLabel, ui::Loc::TOr("hud.endturn.validate", "Valider"));
}

void EndTurnButton::UpdateEndTurnFlip(bool cancels) {
  // The lower bound keeps a duration of 0 from dividing by zero; the flip is then done within one
  // ordinary frame.
  float step = static_cast<float>(engine::Time().realDelta) / std::max(endTurnFlipDuration, 0.0001f);
  _endTurnFlip = base::MoveTowards(_endTurnFlip, cancels ? 1 : 0, step);
  float turned = base::Smoothstep(_endTurnFlip);
  engine::SetAlpha(endTurnCancelGlow, turned);
  if (endTurnFlipRoot) {
    Vec3 angles = endTurnFlipRoot->transform().LocalRotation();
    endTurnFlipRoot->transform().SetLocalRotation({angles.x, turned * 180, angles.z});
  }
  FollowFlip(endTurnLabel, turned, endTurnLabelCancelledX, endTurnLabelValidatedX);
  FollowFlip(infoTourLabel, turned, infoTourLabelCancelledX, infoTourLabelValidatedX);
}

}  // namespace match
