/*
 * Builds the label from the current state in each frame, but sets the text only when _shown takes
 * a new turn, limit or phase.
 */
#include "match/hud/frame/turn_label.h"

#include <algorithm>

#include "engine/text/text.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

void TurnLabel::Frame() {
  GameManager& game = GameManager::Instance();
  const GameState* state = game.CurrentState();
  if (!state) return;
  int limit = game.flow ? game.flow->TurnLimit() : 0;
  // TurnNumber is one behind the turn being planned: 4 shows as 5. With puzzle play locked no
  // further turn follows, so 4 stays 4, and 0 still shows as 1.
  int turn = game.IsPuzzlePlayLocked ? std::max(1, state->TurnNumber) : state->TurnNumber + 1;  // it was the last one
  // A state keeps its phase until the turn has been played.
  bool isPlanning = state->Phase == core::GamePhase::Preparation && !game.IsResolving;
  if (!_shown.Take({turn, limit, isPlanning})) return;
  std::string phase = isPlanning ? Loc::T("code.gamehud.phase_de_pr_u00e9paration")
                                 : Loc::T("code.gamehud.phase_de_r_u00e9solution");
  // The phase takes precedence over the limit; a limit of 0 means that there is none to show.
  engine::SetText(object().Get<engine::Text>(), withPhase   ? Loc::T("code.gamehud.tour_0_1", turn, phase)
                                                : limit > 0 ? Loc::T("hud.turn_of", turn, limit)
                                                            : Loc::T("code.gamehud.tour_0", turn));
}

}  // namespace match
