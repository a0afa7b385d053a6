// A lesson of the arena: "duel", from a chapter on ("duel 3"), or read up to a line of it ("duel 3 tie.pause").

#include "app/benches/pages.h"

#include <sstream>

#include "engine/objects/world.h"
#include "features/lessons/runner/arena_lesson_runner.h"

namespace app {

using features::ArenaLessonRunner;

static engine::Sequence ReadUpTo(ArenaLessonRunner& tutor, std::string line) {
  for (; tutor.AwaitedKey() != line; co_await engine::NextFrame()) tutor.Next();
}

void ShowLesson(engine::World&, const std::string& state) {
  std::string lessonId = "select", line;
  int chapter = 1;
  std::istringstream(state) >> lessonId >> chapter >> line;
  ArenaLessonRunner::DebugStartChapter = chapter - 1;
  ArenaLessonRunner::Launch(lessonId);
  if (ArenaLessonRunner* tutor = ArenaLessonRunner::Instance(); tutor && !line.empty())
    tutor->Start(ReadUpTo(*tutor, line));
}

}  // namespace app
