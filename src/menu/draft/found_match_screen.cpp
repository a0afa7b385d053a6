/*
 * Converts both sides of a versus into the panel's own form, then waits until the panel on the
 * same object has played; without a panel the sequence ends at once.
 */
#include "menu/draft/found_match_screen.h"

#include "content/catalogues.h"
#include "match/intro/going_to_game_panel.h"

namespace menu {
namespace {

match::GoingToGamePanel::Side SideOf(const VersusSide& side) {
  // Without a king pawn in the catalogue the side goes out with a null skin.
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  return {side.name, side.kingSplash, king ? king->GetSkin(side.kingSkinId) : nullptr, side.stats};
}

}  // namespace

Sequence FoundMatchScreen::Play(Versus versus) {
  if (auto* panel = object().Get<match::GoingToGamePanel>())
    co_await panel->Play(SideOf(versus.local), SideOf(versus.opponent), versus.isTowerDefence, versus.opponentUserId,
                         versus.mode);
}

Group* FoundMatchScreen::Cover() {
  auto* panel = object().Get<match::GoingToGamePanel>();
  return panel ? panel->CanvasGroup() : nullptr;
}

}  // namespace menu
