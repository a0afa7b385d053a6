#include "match/hud/frame/goal_line.h"

#include "base/storage.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

// Puzzles, lessons and courses tell their goals by themselves.
bool IsContest(const GameManager& game) {
  bool isPlayed = game.CurrentState() && game.actionServer && !game.IsReplay && !game.DisableAI;
  return isPlayed && game.Kind().isContest;
}

}  // namespace

void GoalLine::Frame() {
  const GameManager& game = GameManager::Instance();
  bool isMine = IsContest(game) && game.IsTDMultiplayerMode() == isOfTowers;
  if (!isMine || game.CurrentState()->TurnNumber > 0) return SetActive(line, false);
  std::string_view knownKey = isOfTowers ? "quenvale.knows_goal.towers" : "quenvale.knows_goal.duel";
  bool isNews = !base::StoredSettings().Has(knownKey);
  if (isNews && game.TurnSubmitted) base::StoredSettings().SetInt(knownKey, 1);
  SetActive(line, isNews && !TurnAnnouncementController::IsHolding());
}

}  // namespace match
