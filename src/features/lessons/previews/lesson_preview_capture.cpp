/*
 * Plays the clips one by one and renders the main camera into a texture of its own. RecordAll
 * waits for each Record, while GrabFrames runs beside them and raises pictures whenever the clip's
 * camera callbacks have asked for film or a poster.
 */
#include "features/lessons/previews/lesson_preview_capture.h"

#include "base/log.h"
#include "engine/graphics/camera.h"
#include "engine/objects/fixed_rate.h"
#include "engine/objects/world.h"
#include "features/lessons/previews/lesson_preview_clips.h"
#include "features/lessons/runner/arena_lesson_runner.h"

namespace features {

void LessonPreviewCapture::RunAll(std::vector<std::string> lessonIds) {
  // A call during a run is ignored, along with its lessons.
  if (std::exchange(_isRunning, true)) return;
  Object& object = engine::World::Current().Create("~LessonPreviewCapture");
  object.SurviveScenes();
  auto& capture = object.Add<LessonPreviewCapture>();
  capture.Start(capture.RecordAll(std::move(lessonIds)));
}

void LessonPreviewCapture::Destroyed() {
  if (_recording) engine::SetFixedFrameRate(0);
  _isRunning = false;
}

Sequence LessonPreviewCapture::RecordAll(std::vector<std::string> lessonIds) {
  Start(GrabFrames());
  for (const std::string& lessonId : lessonIds) co_await Record(lessonId);
  // Cleared before AllDone, so a listener may start the next run.
  _isRunning = false;
  AllDone.Raise();
  engine::Destroy(object());
}

Sequence LessonPreviewCapture::Record(std::string lessonId) {
  constexpr double patience = 180;
  _current = lessonId;
  // The callbacks may outlast this component, so they check it first.
  Ref<LessonPreviewCapture> self = *this;
  PreviewCamera camera;
  camera.record = [self](bool on) {
    if (self) self->SetRecording(on);
  };
  camera.poster = [self] {
    if (self) self->_posterPending = true;
  };
  ArenaLessonRunner::LaunchQuiet(
      [=](Ref<ArenaLessonRunner> tutor) { return LessonPreviewClips::Play(lessonId, tutor, camera); });
  // Real time, because clips change the game's speed.
  double end = engine::Time().realTime + patience;
  co_await engine::Until([end] { return ArenaLessonRunner::QuietDone() || engine::Time().realTime >= end; });
  if (!ArenaLessonRunner::QuietDone()) base::LogWarning("[LessonPreview] " + lessonId + " : scène jamais finie.");
  // Closes a clip that was broken off; after a regular end it changes nothing and raises nothing.
  SetRecording(false);
  co_await engine::NextFrame();
}

void LessonPreviewCapture::SetRecording(bool on) {
  if (std::exchange(_recording, on) == on) return;
  engine::SetFixedFrameRate(on ? Fps : 0);
  (on ? ClipStarted : ClipEnded).Raise(_current);
}

Sequence LessonPreviewCapture::GrabFrames() {
  for (;;) {
    co_await engine::AfterDraw();
    // If Grab fails, a pending poster waits for the next frame.
    if (!(_recording || _posterPending) || !Grab()) continue;
    if (_recording) FrameTaken.Raise(_tex);
    if (std::exchange(_posterPending, false)) Poster.Raise(_current, _tex);
  }
}

bool LessonPreviewCapture::Grab() {
  engine::Camera* camera = engine::Camera::Main(world());
  if (!camera) return false;
  camera->aspect = 0;
  // The camera's own target is lent out for this one render only.
  Ref<engine::RenderTexture> own = std::exchange(camera->target, &_rt);
  camera->Render();
  camera->target = own;
  std::optional<engine::Image> pixels = _rt.Pixels();
  if (pixels) _tex = std::move(*pixels);
  return pixels.has_value();
}

}  // namespace features
