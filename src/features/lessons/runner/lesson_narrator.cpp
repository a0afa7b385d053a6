#include "features/lessons/runner/lesson_narrator.h"

#include "engine/graphics/camera.h"
#include "features/lessons/model/arena_lesson.h"
#include "features/lessons/runner/lesson_bubble.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

Sequence LessonNarrator::Say(std::string key, std::string fr, Focus focus, std::string anim) {
  return Speak(key, Loc::TOr(LessonKey(_stage.lessonId, key), fr), std::move(focus), std::move(anim));
}

Sequence LessonNarrator::SayArgs(std::string key, std::string fr, Focus focus, std::vector<int> args) {
  std::vector<base::Argument> values(args.begin(), args.end());
  return Speak(key, Loc::TOr(LessonKey(_stage.lessonId, key), fr, ui::LocalizationManager::Arguments(values)),
               std::move(focus), explains);
}

Sequence LessonNarrator::Speak(std::string key, std::string text, Focus focus, std::string anim) {
  if (_stage.Quiet) co_return;
  co_await WaitCameraSettled();
  LessonBubble(_stage, focus).Show(text, anim, true);
  _next = false;
  _awaitedKey = key;
  co_await engine::Until([this] { return _next; });
  Hush();
  co_await engine::Seconds(0.1);
}

void LessonNarrator::Caption(std::string_view key, std::string_view fr, const Focus& focus, std::string_view anim) {
  if (_stage.Quiet) return;
  LessonBubble(_stage, focus).Show(Loc::TOr(LessonKey(_stage.lessonId, key), fr), anim, false);
}

void LessonNarrator::Hush() {
  _next = false;
  _awaitedKey.clear();
  LessonBubble::Hide(_stage);
}

// A bubble that is placed while the board still moves would jump from side to side.
Sequence LessonNarrator::WaitCameraSettled() {
  Ref<engine::Camera> camera = _stage.camera;
  double end = engine::Time().realTime + 1;
  for (int stillFrames = 0; camera && stillFrames < 3 && engine::Time().realTime < end;) {
    Vec2 place = camera->transform().Position().Flat();
    float size = camera->size;
    co_await engine::NextFrame();
    if (!camera) co_return;
    Vec2 moved = camera->transform().Position().Flat() - place;
    bool isStill = moved.x * moved.x + moved.y * moved.y <= 1e-6f && std::abs(camera->size - size) <= 1e-4f;
    stillFrames = isStill ? stillFrames + 1 : 0;
  }
}

}  // namespace features
