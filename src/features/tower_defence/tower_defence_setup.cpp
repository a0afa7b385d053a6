#include "features/tower_defence/tower_defence_setup.h"

#include "features/tower_defence/older/td_course_select_panel.h"
#include "features/tower_defence/td_course_panel.h"
#include "features/tower_defence/td_course_screen_so.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace features {

// The orchestrator keeps this device's wins in step with the account's, but only from the first match on.
static void CatchUpWithAccount() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!match::GameManager::Instance() && network.profile.Cached().IsLoaded)
    match::TDProgress().OnTDProgressReceived(network.progress.CachedCompletedTDLevels());
}

static bool OpenCourses() {
  CatchUpWithAccount();
  return TDCoursePanel::TryShow();
}

void RegisterTowerDefence() {
  engine::Register<TDCourseView, TDLevelRowView, TDMalusLineView, TDPipView, TDRewardRowView, TDTierButtonView>();
  engine::Register<TDCourseSelectPanel, TDDifficultyButtonView, TDLevelButtonView>();
  engine::RegisterRecords<TDCourseScreenSO>("course screen", "");
  menu::MenuSlots::Add(menu::MenuSlot::Popup, "tower_defence/selector");
  menu::Destinations::Fill(
      menu::Destination::TDCourses,
      {.open = &OpenCourses, .isOpen = &TDCoursePanel::IsOpenNow, .older = &menu::ShowOlder<TDCourseSelectPanel>});
}

}  // namespace features
