#pragma once
// Speaks a lesson's lines in the spotlight's bubble. A key is one of the lesson's own: "move.first".

#include "features/lessons/runner/lesson_stage.h"

namespace features {

class LessonNarrator : public LessonStage {
 public:
  // What the narrator does while he speaks.
  static constexpr const char *explains = "explication", *chats = "communication", *praises = "good";

  // These wait until the learner goes on.
  Sequence Say(std::string key, std::string fr, Focus focus = Focus::Free(), std::string anim = explains);
  Sequence SayArgs(std::string key, std::string fr, Focus focus, std::vector<int> args);
  bool IsWaiting() const { return !_awaitedKey.empty(); }
  const std::string& AwaitedKey() const { return _awaitedKey; }
  void Next() { _next = IsWaiting(); }

  void Caption(std::string_view key, std::string_view fr, const Focus& focus = Focus::Free(),
               std::string_view anim = chats);  // stays until the next line
  void Hush();
  Sequence Repeat();  // the line in sight: in another language, or on a screen of another shape

 private:
  struct Line {
    std::function<std::string()> words;
    Focus focus;
    std::string anim;
    bool withContinue;
  };
  Sequence Speak(std::string key, Line line);
  void Show(Line line);
  Sequence WaitCameraSettled();

  std::optional<Line> _line;
  std::string _awaitedKey;
  bool _next = false;
};

// Turns a focus into what the spotlight shows: its holes, its arrow, and the side of the narrator.
class LessonBubble {
 public:
  static constexpr Vec2 PawnHoleSize{200, 250}, PawnHoleOffset{0, 35};
  static inline std::string DebugLastBubble;

  LessonBubble(const LessonStage& stage, Focus focus) : _stage(stage), _focus(std::move(focus)) {}
  void Show(std::string_view text, std::string_view anim, bool withContinue) const;
  static void Hide(const LessonStage& stage);

 private:
  struct PawnHole;
  struct Seat;
  Seat ChooseSeat() const;
  bool HasNarrowPlace() const;
  void NoteForDevelopers(const Seat& seat) const;
  void KeepOffPawns() const;
  void FollowExtraHoles() const;
  void CutExtraHoles();
  bool PointAtSubject(std::string_view text, bool withContinue, Vec2 center) const;  // false: it is nowhere

  const LessonStage& _stage;
  Focus _focus;
  std::vector<Rect> _holes;
  std::vector<bool> _rings;
};

}  // namespace features
