#pragma once
// Speaks a lesson's lines in the spotlight's bubble. A key is one of the lesson's own: "move.first".

#include "features/lessons/runner/lesson_stage.h"

namespace features {

class LessonNarrator {
 public:
  // What the narrator does while he speaks.
  static constexpr const char *explains = "explication", *chats = "communication", *praises = "good";

  explicit LessonNarrator(LessonStage& stage) : _stage(stage) {}

  // These wait until the learner goes on.
  Sequence Say(std::string key, std::string fr, Focus focus = Focus::Free(), std::string anim = explains);
  Sequence SayArgs(std::string key, std::string fr, Focus focus, std::vector<int> args);
  bool IsWaiting() const { return !_awaitedKey.empty(); }
  const std::string& AwaitedKey() const { return _awaitedKey; }
  void Next() { _next = IsWaiting(); }

  void Caption(std::string_view key, std::string_view fr, const Focus& focus = Focus::Free(),
               std::string_view anim = chats);  // stays until the next line
  void Hush();

 private:
  Sequence Speak(std::string key, std::string text, Focus focus, std::string anim);
  Sequence WaitCameraSettled();

  LessonStage& _stage;
  std::string _awaitedKey;
  bool _next = false;
};

}  // namespace features
