#include "features/tower_defence/tower_defence_setup.h"

#include "engine/objects/world.h"
#include "features/tower_defence/older/td_course_select_panel.h"
#include "features/tower_defence/td_course_panel.h"
#include "features/tower_defence/td_course_screen_so.h"
#include "features/tower_defence/td_course_view.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace features {

static bool OpenCourses() {
  if (TDCoursePanel::TryShow()) return true;
  auto* selector = engine::World::Current().Find<TDCourseSelectPanel>(engine::Inactive::Include);
  if (selector) selector->Show();
  return selector;
}

void RegisterTowerDefence() {
  engine::Register<TDCourseView, TDLevelRowView, TDMalusLineView, TDPipView, TDRewardRowView, TDTierButtonView>();
  engine::Register<TDCourseSelectPanel, TDDifficultyButtonView, TDLevelButtonView>();
  engine::RegisterRecords<TDCourseScreenSO>("course screen", "");
  menu::MenuSlots::Add(menu::MenuSlot::Popup, "tower_defence/selector");
  menu::Destinations::Fill(menu::Destination::TDCourses, {.open = &OpenCourses, .isOpen = &TDCoursePanel::IsOpenNow});
}

}  // namespace features
