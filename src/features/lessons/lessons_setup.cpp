#include "features/lessons/lessons_setup.h"

#include "features/lessons/hud/lesson_hud_view.h"
#include "features/lessons/model/arena_lessons_config_so.h"

namespace features {

void RegisterLessons() {
  engine::Register<LessonHudView, LessonChapterRowView>();
  engine::RegisterRecords<ArenaLessonsConfigSO>("lessons", "");
}

}  // namespace features
