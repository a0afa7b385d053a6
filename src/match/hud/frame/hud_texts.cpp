/*
 * Two components look at the match each frame. One writes the turn number, and only when the turn,
 * the limit, the phase or the language has changed. The other shows the goal until a turn has been
 * submitted under it, and a key in the stored settings carries that over to later matches.
 */
#include "match/hud/frame/hud_texts.h"

#include "base/storage.h"
#include "engine/text/text.h"
#include "match/hud/game_hud.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

void TurnLabel::Frame() {
  GameManager& game = GameManager::Instance();
  const GameState* state = game.CurrentState();
  if (!state) return;
  int limit = game.flow ? game.flow->TurnLimit() : 0;
  int turn = game.ending().TurnOnShow();
  // A state keeps its phase until the turn has been played.
  bool isPlanning = state->Phase == core::GamePhase::Preparation && !game.IsResolving;
  // Take also remembers the new values, so once it returns true the text has to be written.
  if (!_shown.Take({turn, limit, isPlanning})) return;
  std::string phase =
      isPlanning ? Loc::T("code.gamehud.phase_de_pr_u00e9paration") : Loc::T("code.gamehud.phase_de_r_u00e9solution");
  // The phase wins over the limit; a limit of 0 or less leaves the turn number alone.
  engine::SetText(object().Get<engine::Text>(), withPhase   ? Loc::T("code.gamehud.tour_0_1", turn, phase)
                                                : limit > 0 ? Loc::T("hud.turn_of", turn, limit)
                                                            : Loc::T("code.gamehud.tour_0", turn));
}

// Puzzles, lessons and courses tell their goals by themselves, and who watches has none.
static bool TellsGoal(const GameManager& game) {
  bool isPlayed = game.CurrentState() && game.actionServer && !game.IsReplay && !game.DisableAI;
  if (game.IsLiveSpectator()) return false;
  return isPlayed && !game.Kind().goal.empty() && game.CurrentState()->TurnNumber < 1;
}

void GoalLine::Frame() {
  const GameManager& game = GameManager::Instance();
  if (!TellsGoal(game) || game.Kind().isTowerDefence != isOfTowers) return SetActive(line, false);
  if (_goal != game.Kind().goal) Take(game.Kind().goal);
  bool isNews = !base::StoredSettings().Has(_knownKey);
  // isNews was read before this, so the key counts from the next frame on.
  if (isNews && game.TurnSubmitted) base::StoredSettings().SetInt(_knownKey, 1);
  // Hides the line for as long as a pawn is selected but stores nothing, so it can come back
  // afterwards.
  bool isCovered = makesWay && GameHUD::Live() && GameHUD::Live()->focus.selectedPawnId;
  SetActive(line, isNews && !game.IsResolving && !TurnAnnouncementController::IsShowing() && !isCovered);
}

void GoalLine::Take(std::string_view goal) {
  _goal = goal;
  _knownKey = "quenvale.knows_goal." + _goal;
  if (text) text->SetKey("hud.goal." + _goal);
}

}  // namespace match
