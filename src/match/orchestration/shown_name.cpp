/*
 * Translates the fixed names of local sides for display and passes other names through unchanged.
 */
#include "match/orchestration/shown_name.h"

#include "match/orchestration/match_session.h"
#include "ui/loc/loc.h"

namespace match {

std::string ShownName(const MatchSession& match, Name name) {
  // Has to come first: online, a player who is really called "Computer" keeps that name.
  if (match.IsOnlineMode()) return name.String();
  if (name == "Player") return ui::Loc::TOr("hud.side.player", "Joueur");
  if (name == "Computer" || name == "AI") return ui::Loc::TOr("hud.side.computer", "Ordinateur");
  if (name == "Learner") return ui::Loc::TOr("lesson.ui.you", "Toi");
  if (name == "Teacher") return ui::Loc::TOr("lesson.ui.them", "L'adversaire");
  return name.String();
}

}  // namespace match
