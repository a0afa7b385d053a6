#include "match/hud/frame/goal_line.h"

#include "base/storage.h"
#include "engine/text/text.h"
#include "match/hud/frame/turn_timer.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

// Puzzles, lessons and courses tell their goals by themselves.
bool IsContest(const GameManager& game) {
  bool isPlayed = game.CurrentState() && game.actionServer && !game.IsReplay && !game.DisableAI;
  return isPlayed && (game.gameMode == GameMode::Solo || game.IsOnlineMode() || game.IsTDMultiplayerMode());
}

bool IsClockShown() {
  const GameHUD* hud = GameHUD::Live();
  return hud && hud->turnTimer && engine::IsActive(hud->turnTimer->timerRoot);
}

}  // namespace

void GoalLine::Frame() {
  const GameManager* game = GameManager::Instance();
  if (!game || !IsContest(*game) || game->CurrentState()->TurnNumber > 0) return SetActive(line, false);
  bool isDuel = !game->IsTDMultiplayerMode();
  std::string_view knownKey = isDuel ? "quenvale.knows_goal.duel" : "quenvale.knows_goal.towers";
  bool isNews = !base::StoredSettings().Has(knownKey);
  if (isNews && game->TurnSubmitted) base::StoredSettings().SetInt(knownKey, 1);
  SetActive(line, isNews && !TurnAnnouncementController::IsHolding());
  if (line) line->transform().SetAnchoredPosition({0, IsClockShown() ? -clockHeight : 0});
  engine::SetText(goal, isDuel ? ui::Loc::TOr("hud.goal.duel", "Fais tomber le roi adverse pour gagner !")
                               : ui::Loc::TOr("hud.goal.towers", "Protège ton roi : le dernier debout gagne !"));
}

}  // namespace match
