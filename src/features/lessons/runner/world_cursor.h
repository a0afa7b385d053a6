#pragma once
// The cursor of quiet runs. It stands in the world, since a recording sees nothing else.

#include "engine/graphics/sprite_renderer.h"
#include "features/lessons/runner/lesson_stage.h"

namespace features {

class LessonWorldCursor {
 public:
  LessonWorldCursor(LessonStage& stage, Component& runner) : _stage(stage), _runner(runner) {}

  Sequence MoveTo(Vec2 target, float seconds);
  void Ripple();
  void Hide();

 private:
  void EnsureWorldCursor();  // below the runner, so that it goes with it

  LessonStage& _stage;
  Component& _runner;
  Ref<Object> _cursor;
  Ref<engine::SpriteRenderer> _ripple;
  engine::SequenceHandle _spreading;
};

}  // namespace features
