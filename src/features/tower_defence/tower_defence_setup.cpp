/*
 * Hooks the tower defence courses into the engine and the menu: view types and the screen record
 * are registered, a popup slot is added, and the TDCourses destination gets its callbacks.
 */
#include "features/features_setup.h"

#include "features/tower_defence/courses.h"
#include "features/tower_defence/older/td_course_select_panel.h"
#include "features/tower_defence/td_course_panel.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {

void RegisterTowerDefence() {
  engine::Register<TDCourseView, TDLevelRowView, TDMalusLineView, TDPipView, TDRewardRowView, TDTierButtonView>();
  engine::Register<TDCourseSelectPanel, TDDifficultyButtonView, TDLevelButtonView>();
  engine::RegisterRecords<TDCourseScreenSO>("course screen", "");
  menu::MenuSlots::Add(menu::MenuSlot::Popup, "tower_defence/selector");
  // Opening, closing and the open check go to TDCoursePanel; only the older entry leads to
  // TDCourseSelectPanel.
  menu::Destinations::Fill(menu::Destination::TDCourses, {.open = &TDCoursePanel::TryShow,
                                                          .isOpen = &TDCoursePanel::IsOpenNow,
                                                          .older = &menu::ShowOlder<TDCourseSelectPanel>,
                                                          .close = &TDCoursePanel::Hide});
}

}  // namespace features
