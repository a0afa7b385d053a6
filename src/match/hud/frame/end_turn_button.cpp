#include "match/hud/frame/end_turn_button.h"

#include "base/maths.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace match {
namespace {

// Mirrored against the coin, so that it can be read on both faces.
void FollowFlip(engine::Part label, float turned, float fromX, float toX) {
  if (!label) return;
  engine::Transform& place = label->transform();
  place.SetLocalScale({1 - 2 * turned, 1, 1});
  place.SetAnchoredPosition({base::Lerp(fromX, toX, turned), place.AnchoredPosition().y});
}

}  // namespace

void EndTurnButton::Enabled() {
  if (submitTurnButton) WhileEnabled(submitTurnButton->clicked, &EndTurnButton::OnSubmitTurnClicked);
}

void EndTurnButton::OnSubmitTurnClicked() {
  PlayerInputController* input = Input();
  GameManager* game = GameManager::Instance();
  if (!input) return;
  if (!game || !game->planning().IsTurnValidated() || !game->planning().CanCancelSubmit()) return input->SubmitTurn();
  ui::UiSfx::Replace(&ui::Sounds::turnUnsubmit);
  input->CancelTurn();
}

void EndTurnButton::UpdateEndTurnFill(GameManager& game, bool isOpponentReady) {
  if (!endTurnFillRing || game.IsResolving) return;
  bool waitsForOpponent = (game.IsOnlineMode() || game.IsTDMultiplayerMode()) && !isOpponentReady;
  if (game.planning().IsTurnValidated()) endTurnFillRing->SetStage(waitsForOpponent ? 1 : 2);
  else endTurnFillRing->SetStage(isOpponentReady && endTurnFillRing->firstPartFollowsAnyPlayer ? 1 : 0);
}

void EndTurnButton::BeginTurn() {
  if (endTurnFillRing) endTurnFillRing->SetStage(0);
}

void EndTurnButton::UpdateSubmitButton(GameManager& game) {
  if (!submitTurnButton) return;
  bool isPlanning = game.CurrentState()->Phase == core::GamePhase::Preparation && !game.IsPuzzlePlayLocked;
  submitTurnButton->isInteractable = isPlanning && (game.planning().CanCancelSubmit() || !game.TurnSubmitted);
  UpdateEndTurnFlip(game.planning().IsTurnValidated());
}

void EndTurnButton::UpdateEndTurnFlip(bool isValidated) {
  float step = static_cast<float>(engine::Time().realDelta) / std::max(endTurnFlipDuration, 0.0001f);
  _endTurnFlip = base::MoveTowards(_endTurnFlip, isValidated ? 1 : 0, step);
  float turned = base::Smoothstep(_endTurnFlip);
  engine::SetAlpha(endTurnCancelGlow, turned);
  if (endTurnFlipRoot) {
    Vec3 angles = endTurnFlipRoot->transform().LocalRotation();
    endTurnFlipRoot->transform().SetLocalRotation({angles.x, turned * 180, angles.z});
  }
  FollowFlip(endTurnLabel, turned, endTurnLabelCancelledX, endTurnLabelValidatedX);
  FollowFlip(infoTourLabel, turned, infoTourLabelCancelledX, infoTourLabelValidatedX);
  if (bool cancels = turned >= 0.5f; _showsCancel.Take(cancels))
    engine::SetText(endTurnLabel, cancels ? ui::Loc::TOr("ui.annuler", "Annuler")
                                          : ui::Loc::TOr("hud.endturn.validate", "Valider"));
}

}  // namespace match
