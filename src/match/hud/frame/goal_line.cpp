#include "match/hud/frame/goal_line.h"

#include "base/storage.h"
#include "engine/text/text.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

enum class Contest { None, Duel, Towers };

// Puzzles, lessons and courses tell their goals by themselves.
Contest ContestOf(const GameManager& game) {
  if (!game.CurrentState() || !game.actionServer || game.IsReplay || game.DisableAI) return Contest::None;
  if (game.IsTDMultiplayerMode()) return Contest::Towers;
  return game.gameMode == GameMode::Solo || game.IsOnlineMode() ? Contest::Duel : Contest::None;
}

}  // namespace

void GoalLine::Frame() {
  const GameManager* game = GameManager::Instance();
  Contest contest = game ? ContestOf(*game) : Contest::None;
  bool shows = contest != Contest::None && game->CurrentState()->TurnNumber == 0 &&
               !TurnAnnouncementController::IsHolding() && IsNews(contest == Contest::Duel ? "duel" : "towers");
  SetActive(line, shows);
  if (shows)
    engine::SetText(goal, contest == Contest::Duel
                              ? ui::Loc::TOr("hud.goal.duel", "Fais tomber le roi adverse pour gagner !")
                              : ui::Loc::TOr("hud.goal.towers", "Protège ton roi : le dernier debout gagne !"));
}

bool GoalLine::IsNews(const std::string& kind) {
  std::string key = "quenvale.knows_goal." + kind;
  if (base::StoredSettings().Has(key)) return false;
  if (GameManager::Instance()->TurnSubmitted) base::StoredSettings().SetInt(key, 1);
  return true;
}

}  // namespace match
