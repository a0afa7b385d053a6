#pragma once
// The whole program, with a learner who reads a lesson.

#include "app/running_game.h"
#include "features/lessons/runner/arena_lesson_runner.h"

struct InLesson : RunningGame {
  using Runner = features::ArenaLessonRunner;

  explicit InLesson(const Start& start = {}) : RunningGame(start) { step = 0.1; }
  ~InLesson() {
    Runner::JustCompletedLessonId.clear();
    Runner::OpenHallOnNextMenu = false;
  }

  void Open(std::string_view lessonId, int chapter = 1) {
    Runner::DebugStartChapter = chapter - 1;
    Runner::Launch(lessonId);
  }
  Runner& tutor() { return *Runner::Instance(); }

  // The key of the line that waits, once there is one; none when the lesson is over.
  std::string AwaitLine() {
    RunUntil([] { return !Runner::Instance() || Runner::Instance()->IsWaiting(); }, 60);
    return Runner::Instance() ? tutor().AwaitedKey() : "";
  }
  void GoOn() {
    tutor().Next();
    Run(step);
  }
  void ReadUpTo(std::string_view line) {
    for (std::string key = AwaitLine(); key != line; key = AwaitLine()) {
      REQUIRE_MESSAGE(!key.empty(), "the lesson ended before ", line);
      GoOn();
    }
  }
};
