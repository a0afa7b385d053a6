#pragma once
// What the hall tells of the chosen lesson: its words, its chapters, whether it can be watched.

#include "features/lessons/hall/arena_lessons_view.h"
#include "features/lessons/model/arena_lesson.h"

namespace features {

class HallInfo {
 public:
  explicit HallInfo(ArenaLessonsView& view) : _view(view) {}

  void Show(int index);
  void LightChapter(int chapter);

 private:
  void ShowWords(const ArenaLessonDef& lesson);
  void ShowChapters(const ArenaLessonDef& lesson);
  void ShowWatchButton(int index);

  ArenaLessonsView& _view;
  std::vector<Ref<LessonChapterRowView>> _chapterRows;
};

}  // namespace features
