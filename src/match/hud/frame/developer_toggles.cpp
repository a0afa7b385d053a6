/*
 * Two switches for trying out a match, one to change the side played and one to stop or resume the
 * AI, each bound only if the scene has its button.
 */
#include "match/hud/frame/developer_toggles.h"

#include "base/log.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/staged_match.h"

namespace match {

void DeveloperToggles::Enabled() {
  if (debugMirrorToggle) WhileEnabled(debugMirrorToggle->clicked, &DeveloperToggles::ToggleMirrorDebug);
  if (debugDisableAIToggle) WhileEnabled(debugDisableAIToggle->clicked, &DeveloperToggles::ToggleDisableAI);
}

void DeveloperToggles::ToggleMirrorDebug() {
  GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  // Input lets go of the old team before the swap. Board and names follow after it, because they
  // are drawn from the new side.
  if (Input()) Input()->ResetForTeamSwap();
  game.staged().DebugSwapTeam();
  game.DrawBoard();
  if (Hud() && Hud()->turnInfoBar) Hud()->turnInfoBar->UpdatePlayerNames();
}

void DeveloperToggles::ToggleDisableAI() {
  GameManager& game = GameManager::Instance();
  game.DisableAI = !game.DisableAI;
  if (debugDisableAIToggle) debugDisableAIToggle->normal = game.DisableAI ? Color{1, 0, 0, 1} : Color{};
  base::LogInfo(game.DisableAI ? "AI DISABLED" : "AI ENABLED");
}

}  // namespace match
