/*
 * Shows a line naming the goal of the match until the player has once submitted a turn under that
 * goal, which the stored settings remember.
 */
#include "match/hud/frame/goal_line.h"

#include "base/storage.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/game_manager.h"

namespace match {

// Puzzles, lessons and courses tell their goals by themselves.
static bool TellsGoal(const GameManager& game) {
  bool isPlayed = game.CurrentState() && game.actionServer && !game.IsReplay && !game.DisableAI;
  return isPlayed && !game.Kind().goal.empty() && game.CurrentState()->TurnNumber < 1;
}

void GoalLine::Frame() {
  const GameManager& game = GameManager::Instance();
  if (!TellsGoal(game) || game.Kind().isTowerDefence != isOfTowers) return SetActive(line, false);
  // Must come before the settings are asked, because it builds the key for this goal.
  if (_goal != game.Kind().goal) Take(game.Kind().goal);
  bool isNews = !base::StoredSettings().Has(_knownKey);
  // Stored on submitting, not on showing: a player who leaves before that is told again.
  if (isNews && game.TurnSubmitted) base::StoredSettings().SetInt(_knownKey, 1);
  SetActive(line, isNews && !TurnAnnouncementController::IsHolding());
}

void GoalLine::Take(std::string_view goal) {
  _goal = goal;
  _knownKey = "quenvale.knows_goal." + _goal;
  if (text) text->SetKey("hud.goal." + _goal);
}

}  // namespace match
