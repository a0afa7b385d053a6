#pragma once
// The preview of the chosen lesson, its film or else its drawn scene, and what the narrator says to it.

#include "features/lessons/hall/arena_lessons_view.h"
#include "features/lessons/previews/lesson_preview_scenes.h"

namespace features {

class HallStage {
 public:
  HallStage(ArenaLessonsView& view, Ref<ArenaLessonsConfigSO> config) : _view(view), _config(config) {}

  void Build();
  void Show(std::string lessonId);
  void Animate();
  void SayAgain() { _lastBeat = nullptr; }  // in another language

  base::Event<int> chapterSpokenOf;

 private:
  void BuildScreen();
  bool CopyTutorialBubble();
  void BuildPlainBubble();
  void FollowBeats(float drawnTime);
  void Say(const PreviewBeat& beat);
  void SizeNarrator();

  ArenaLessonsView& _view;
  Ref<ArenaLessonsConfigSO> _config;
  Ref<LessonDiorama> _stage;
  Ref<engine::VideoPlayer> _player;
  std::unique_ptr<engine::Texture> _videoRt;
  Ref<Object> _tutoBubble;
  Ref<engine::SkeletonGraphic> _narrator;
  bool _narratorSized = false;
  int _narratorAge = 0;
  std::string _lessonId;
  double _t0 = 0;
  const PreviewBeat* _lastBeat = nullptr;
};

}  // namespace features
