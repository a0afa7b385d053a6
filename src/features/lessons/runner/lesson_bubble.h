#pragma once
// Turns a focus into what the spotlight shows: its holes, its arrow, and the side of the narrator.

#include "features/lessons/runner/lesson_stage.h"

namespace features {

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
  void NoteForDevelopers(const Seat& seat) const;
  void KeepOffLessonHud() const;
  void FollowExtraHoles() const;
  void CutExtraHoles();
  bool PointAtSubject(std::string_view text, bool withContinue, Vec2 center) const;  // false: it is nowhere

  const LessonStage& _stage;
  Focus _focus;
  std::vector<Rect> _holes;
  std::vector<bool> _rings;
};

}  // namespace features
