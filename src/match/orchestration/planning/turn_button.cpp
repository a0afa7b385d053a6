#include "match/orchestration/planning/turn_button.h"

#include "engine/ui/devices.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"

namespace match {

void TurnButton::Started() { engine::WhenClicked(button, *this, &TurnButton::Submit); }

void TurnButton::Frame() {
  const GameManager* game = GameManager::Instance();
  engine::SetInteractable(button, game && game->CurrentState() && !game->TurnSubmitted);
  if (engine::Input()[engine::Key::Enter].wentDown) Submit();
}

void TurnButton::Submit() {
  if (GameManager* game = GameManager::Instance()) game->planning().SubmitTurn();
}

}  // namespace match
