/*
 * Makes the lessons known to the rest of the program: their component types, their configuration
 * records, and the hall as a menu destination and a tour window. Menu and tour share the same
 * functions to open, query and close it.
 */
#include "features/features_setup.h"

#include "features/lessons/hall/arena_lessons_panel.h"
#include "features/tutorials/onboarding/tour_windows.h"
#include "menu/shell/destinations.h"

namespace features {

using Hall = ArenaLessonsPanel;

static void CloseHall() {
  if (Hall::IsOpen()) Hall::Instance()->Close();
}

static Object* PartOfHall(std::string_view part) {
  // A closed hall has no parts to point at, so the answer is null.
  return Hall::IsOpen() ? Hall::Instance()->TutorialRect(part) : nullptr;
}

void RegisterLessons() {
  engine::Register<LessonHudView, LessonChapterRowView, ArenaLessonsView, LessonBannerView, LessonDiorama>();
  engine::RegisterRecords<ArenaLessonsConfigSO>("lessons", "");
  menu::Destinations::Fill(menu::Destination::ArenaLessons,
                           {.open = &Hall::TryShowFromMenu, .isOpen = &Hall::IsOpen, .close = &CloseHall});
  TourWindows::lessons = {&Hall::TryShowFromMenu, &Hall::IsOpen, &CloseHall, &PartOfHall};
}

}  // namespace features
