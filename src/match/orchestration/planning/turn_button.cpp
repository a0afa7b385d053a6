/*
 * Passes a click or the Enter key on to the input controller, and lets the button be clicked only
 * while there is a state and the turn is not submitted. Without a controller in the world,
 * submitting does nothing.
 */
#include "match/orchestration/planning/turn_button.h"

#include "engine/ui/devices.h"
#include "engine/objects/world.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"

namespace match {

void TurnButton::Started() { engine::WhenClicked(button, *this, &TurnButton::Submit); }

void TurnButton::Frame() {
  const GameManager* game = GameManager::Instance();
  engine::SetInteractable(button, game && game->CurrentState() && !game->TurnSubmitted);
  if (engine::Input()[engine::Key::Enter].wentDown) Submit();
}

void TurnButton::Submit() {
  if (auto* input = world().Find<PlayerInputController>()) input->SubmitTurn();
}

}  // namespace match
