/*
 * Plays the preview of the chosen lesson and lets the narrator comment on it. Build prepares the
 * screen and one of two bubbles, and must come before Show, which picks film or drawn scene and
 * restarts the clock. Animate then draws, finds the beat that is due and says it when it changes.
 * Whether _stage is active tells the later steps which of the two is running.
 */
#include "features/lessons/hall/hall_stage.h"

#include "base/maths.h"
#include "engine/objects/clock.h"
#include "features/lessons/previews/lesson_preview_capture.h"
#include "features/lessons/previews/lesson_preview_clips.h"
#include "features/lessons/previews/lesson_preview_scenes.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"

namespace features {

void HallStage::Build() {
  if (!_view.stageFrame || !_view.stageFrame->IsActiveSelf() || !_view.stage) return;
  _stage = _view.dioramaHost;
  if (_stage) _stage->Init(_config);
  if (_view.video && _view.player) BuildScreen();
  if (!CopyTutorialBubble()) BuildPlainBubble();
}

void HallStage::BuildScreen() {
  _videoRt = std::make_unique<engine::Texture>(
      "lesson preview", engine::Image(LessonPreviewCapture::Width, LessonPreviewCapture::Height));
  _player = _view.player;
  // The player draws into the texture that the picture shows. HallStage owns it through _videoRt,
  // so it must outlive the use both make of it.
  _player->target = _view.video->texture = _videoRt.get();
}

// Returns false when the overlay, its prototype or the copy is missing, and Build then falls back
// on the plain bubble.
bool HallStage::CopyTutorialBubble() {
  Object* prototype = _config->tutorialOverlay ? _config->tutorialOverlay->Prototype() : nullptr;
  auto* overlay = prototype ? prototype->InChildren<TutorialOverlay>(engine::Inactive::Include) : nullptr;
  _tutoBubble = overlay ? overlay->CreateBubbleCopy(_view.stage) : nullptr;
  if (!_tutoBubble) return false;
  for (Graphic* graphic : _tutoBubble->AllInChildren<Graphic>(engine::Inactive::Include))
    graphic->isPointerTarget = false;
  _tutoBubble->Get<HintBubble>()->hintTextRidozMargin = 104;  // in so low a bubble he stands beside the line
  _tutoBubble->transform().SetAnchors({}, {});
  _tutoBubble->transform().SetPivot({});
  SetSize(_tutoBubble, _view.bubbleSize);
  SetScale(_tutoBubble, _view.bubbleScale);
  SetPosition(_tutoBubble, _view.bubblePosition);
  SetActive(_view.sayBubble, false);
  return true;
}

void HallStage::BuildPlainBubble() {
  SetActive(_view.sayBubble, true);
  if (!_config->narrator || !_view.narrator) return;
  _narrator = _view.narrator;
  _narrator->material = _config->skeletonGraphicMaterial;
  SetSkeletonData(_narrator, _config->narrator, {});
  SetActive(_narrator, true);
}

void HallStage::Show(std::string lessonId) {
  _lessonId = std::move(lessonId);
  _t0 = engine::Time().realTime;
  _lastBeat = nullptr;
  const ArenaLessonsConfigSO::LessonPreview* preview = _config->PreviewFor(_lessonId);
  if (_player) _player->clip = preview ? preview->clip : nullptr;
  // The drawn scene stands in when there is no player or when Play reports failure. The clip must
  // be set before this call.
  SetActive(_stage, !_player || !_player->Play());
  if (_player && !_player->IsPlaying()) _view.video->isVisible = false;  // else the next film takes its place
}

void HallStage::Animate() {
  double length = LessonPreviewScenes::Length(_lessonId);
  // The scene loops over its length: with a length of 12 seconds, 30 seconds after Show it is
  // drawn at 6.
  auto t = static_cast<float>(base::Repeat(engine::Time().realTime - _t0, length));
  if (IsActive(_stage)) LessonPreviewScenes::Draw(_lessonId, *_stage, t, false);
  if (_player && _player->IsPlaying() && _player->FrameNumber() >= 0) _view.video->isVisible = true;
  FollowBeats(t);
  if (_narrator && !_narratorSized) SizeNarrator();
}

void HallStage::FollowBeats(float drawnTime) {
  PreviewBeats captions = LessonPreviewClips::Captions(_lessonId);
  bool followsFilm = !IsActive(_stage) && _player && !captions.empty();
  PreviewBeats beats = followsFilm ? captions : LessonPreviewScenes::Beats(_lessonId);
  double t = followsFilm ? _player->Seconds() : drawnTime;
  // The last beat already reached wins, so beats must be in rising order and there must be at
  // least one. With beats at 0, 4 and 9, a time of 6 picks the second; before the first one's
  // time, the first is taken.
  const PreviewBeat* current = &beats.front();
  for (const PreviewBeat& beat : beats)
    if (beat.At <= t) current = &beat;
  // Beats are compared by address, so each is said once until another is due or _lastBeat is
  // cleared. This needs the same beats to stay in the same place from frame to frame.
  if (std::exchange(_lastBeat, current) != current) Say(*current);
}

void HallStage::Say(const PreviewBeat& beat) {
  if (_tutoBubble) TutorialOverlay::DressBubbleCopy(_tutoBubble, beat.Text(), TutorialRidozSide::Left, beat.Anim);
  else SetText(_view.sayText, beat.Text());
  // An animation that already plays is left alone, as starting it again would make it jump.
  if (_narrator && _narrator->Animation() != beat.Anim) engine::Play(_narrator, beat.Anim, true);
  chapterSpokenOf.Raise(beat.Chapter);
}

// The first three calls count as height 0, and from the fourth the pose is measured. A pose 300
// high gets scale 0.5. A height of 1 or less is tried again at the next Animate, which also keeps
// the division sound.
void HallStage::SizeNarrator() {
  constexpr int framesToSettle = 3;
  constexpr float wantedHeight = 150;
  float height = ++_narratorAge > framesToSettle ? _narrator->PoseBounds().height : 0;
  _narratorSized = height > 1;
  if (_narratorSized) SetScale(_narrator, wantedHeight / height);
}

}  // namespace features
