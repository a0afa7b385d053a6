#include "menu/draft/found_match_screen.h"

#include "content/catalogues.h"
#include "match/intro/going_to_game_panel.h"
#include "menu/shell/menu_slots.h"

namespace menu {
namespace {

match::GoingToGamePanel::Side SideOf(const VersusSide& side) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  return {side.name, side.kingSplash, king ? king->GetSkin(side.kingSkinId) : nullptr, side.stats};
}

}  // namespace

Sequence FoundMatchScreen::Play(Versus versus) {
  if (auto* panel = object().Get<match::GoingToGamePanel>())
    co_await panel->Play(SideOf(versus.local), SideOf(versus.opponent), versus.isTowerDefence, versus.opponentUserId);
}

void RegisterFoundMatch() {
  engine::Register<FoundMatchScreen>();
  MenuSlots::Add(MenuSlot::Draft, "menu/found_match");
}

}  // namespace menu
