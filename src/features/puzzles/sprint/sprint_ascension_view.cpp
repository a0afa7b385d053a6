/*
 * Draws the sprint's window from an Ascent, as a lobby or, once it holds a run, as an end screen.
 * Show sets the texts, switches the parts that differ, then has the tower and the columns draw
 * themselves. It also remembers two floors, which the pills wired in Created jump to.
 */
#include "features/puzzles/sprint/sprint_ascension_view.h"

#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void SprintAscensionView::Created() {
  constexpr int floorsAClick = 4;
  // The scroll handlers use the tower unchecked, so nothing is wired without one.
  if (!tower) return;
  WhenClicked(upButton, *this, [this] { tower->ScrollByFloors(floorsAClick); });
  WhenClicked(downButton, *this, [this] { tower->ScrollByFloors(-floorsAClick); });
  WhenClicked(startPill, *this, [this] { CenterOnFloor(0, true); });
  WhenClicked(mePill, *this, [this] { CenterOnFloor(_meFloor, true); });
  WhenClicked(topPill, *this, [this] { CenterOnFloor(_topFloor, true); });
}

void SprintAscensionView::CenterOnFloor(int floor, bool animate) {
  if (tower) tower->CenterOnFloor(floor, animate);
}

void SprintAscensionView::Show(const Ascent& ascent, bool isOnline) {
  bool isEnd = ascent.run.has_value();
  // Kept for the pills, whose handlers read these at the click.
  _meFloor = ascent.MeFloor();
  _topFloor = ascent.TopFloor();
  ShowTexts(isEnd);
  SetText(loadingText, isOnline ? Loc::TOr("sprintasc.loading", "Chargement du classement...")
                                : Loc::TOr("sprintasc.offline", "Hors ligne : le classement n'est pas disponible."));
  // Visible whenever offline; online only in the lobby while no board is known.
  SetActive(loadingText, !isOnline || (!isEnd && !ascent.standing.HasBoard));
  SetActive(menuButton, isEnd);
  SetActive(leftLobby, !isEnd);
  SetActive(leftEnd, isEnd);
  if (tower) tower->BuildTower(ascent);
  // Must follow the SetActive calls above, since only the column left active is filled.
  if (IsActive(leftLobby)) leftLobby->Show();
  if (IsActive(leftEnd)) leftEnd->Show(ascent);
  if (right) right->Show(ascent);
}

void SprintAscensionView::ShowTexts(bool isEnd) {
  SetText(titleText, Loc::TOr("sprintasc.title", "SPRINT DE PUZZLE"));
  SetText(subtitleText, isEnd ? Loc::TOr("sprintasc.subtitle_end", "L'Ascension · terminé")
                              : Loc::TOr("sprintasc.subtitle_lobby", "L'Ascension · 5 minutes"));
  SetText(startPillText, Loc::TOr("sprintasc.pill_start", "Voir le départ"));
  SetText(mePillText, isEnd ? Loc::TOr("sprintasc.pill_me_end", "Mon drapeau")
                            : Loc::TOr("sprintasc.pill_me", "Revenir à mon record"));
  SetText(topPillText, Loc::TOr("sprintasc.pill_top", "Voir le sommet"));
  SetText(goLabel, isEnd ? Loc::TOr("sprintasc.go_again", "REGRIMPER") : Loc::TOr("sprintasc.go", "GRIMPER"));
  SetText(menuLabel, Loc::TOr("sprintasc.back_menu", "Retour au menu"));
}

}  // namespace features
