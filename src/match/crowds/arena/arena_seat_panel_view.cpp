/*
 * Shows the request to pick a seat while the spectator has none and hides it otherwise, with a
 * hint that depends on whether he points at a seat.
 */
#include "match/crowds/arena/arena_seat_panel_view.h"

#include "match/tournament/tournament_client.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

void ArenaSeatPanelView::Show(bool isSeated, bool pointsAtSeat) {
  // Without a panelRoot the component's own object is switched instead.
  engine::SetActive(panelRoot ? *panelRoot : object(), !isSeated);
  if (isSeated) return;
  if (TournamentClient::IsCasterSpectating()) engine::SetPosition(panelRoot, casterOffset);
  SetText(titleText, Loc::TOr("arena.seat.pick_title", "CHOISIS TA PLACE DANS L'ARÈNE"));
  SetText(hintText, pointsAtSeat
                        ? Loc::TOr("arena.seat.click_this", "Clique pour prendre cette place")
                        : Loc::TOr("arena.seat.click_hint", "Clique sur un ridoz des tribunes pour prendre sa place"));
  engine::SetActive(seatedRoot, false);
}

}  // namespace match
