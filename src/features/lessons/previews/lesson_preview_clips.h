#pragma once
// The small matches that are filmed as previews of the lessons, and what the narrator says to the films.

#include "features/lessons/model/arena_lesson.h"
#include "features/lessons/previews/lesson_preview_scenes.h"

namespace features {

struct PreviewCamera {
  std::function<void(bool on)> record;
  std::function<void()> poster;  // of this frame
};

struct LessonPreviewClips {
  // Nothing, and no captions, for a lesson without a clip.
  static Sequence Play(std::string_view lessonId, Ref<ArenaLessonRunner> tutor, PreviewCamera camera);
  static PreviewBeats Captions(std::string_view lessonId);
};

}  // namespace features
