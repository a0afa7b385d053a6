/*
 * Makes the ladder known to the engine and the menu: its components and records are registered,
 * the older panel gets a place among the popups, and the Ranking destination learns how to open
 * the ladder.
 */
#include "features/features_setup.h"

#include "features/ladder/ranking_panel.h"
#include "features/ladder/ranking_screen_panel.h"
#include "features/ladder/season_reward_popup.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
void RegisterLadder() {
  using engine::Register;
  Register<RankingScreenView, RankingRowView, RankingPodiumView, RankingSeasonColumn, RankingTierRowView,
           RankingRewardChipView>();
  Register<RankingPanel, RankingSeasonStrip, PlainSeasonRewardView>();
  engine::RegisterRecords<RankingScreenSO>("ladder screen", "");

  menu::MenuSlots::Add(menu::MenuSlot::Popup, "ladder/older_panel");
  menu::Destinations::Fill(menu::Destination::Ranking, {.open = &RankingScreenPanel::TryShow,
                                                        .isOpen = &RankingScreenPanel::IsOpenNow,
                                                        .older = &menu::ShowOlder<RankingPanel>});
}

void AwaitSeasonRewards() { SeasonRewardPopup::AutoCreate(); }

}  // namespace features
