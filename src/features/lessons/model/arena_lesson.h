#pragma once
// A lesson that plays itself on a real board: its chapters, in order.

#include <functional>

#include "features/common.h"

namespace features {

class ArenaLessonRunner;
using LessonScript = std::function<Sequence(Ref<ArenaLessonRunner> tutor)>;

struct LessonChapter {
  std::string LessonId, Id, TitleFr;
  LessonScript Run;

  std::string Title() const;
};

class ArenaLesson {
 public:
  virtual ~ArenaLesson() = default;
  virtual std::string_view Id() const = 0;

  std::vector<LessonChapter> Chapters;

 protected:
  ArenaLesson() = default;
  void Chapter(std::string id, std::string titleFr, LessonScript run);
  template <class Lesson>
  void Chapter(std::string id, std::string titleFr, Sequence (Lesson::*run)(Ref<ArenaLessonRunner>)) {
    Chapter(std::move(id), std::move(titleFr), std::bind_front(run, static_cast<Lesson*>(this)));
  }
};

// The text of this key among those of a lesson: "title", "ch.move", "move.first".
std::string LessonKey(std::string_view lessonId, std::string_view key);

}  // namespace features
