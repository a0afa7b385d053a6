#include "features/lessons/model/arena_lesson.h"

#include "ui/loc/loc.h"

namespace features {

std::string LessonKey(std::string_view lessonId, std::string_view key) {
  return "lesson." + std::string(lessonId) + "." + std::string(key);
}

std::string LessonChapter::Title() const {
  return ui::Loc::TOr(LessonKey(LessonId, "ch." + Id), TitleFr);
}

void ArenaLesson::Chapter(std::string id, std::string titleFr, LessonScript run) {
  Chapters.push_back({std::string(Id()), std::move(id), std::move(titleFr), std::move(run)});
}

}  // namespace features
