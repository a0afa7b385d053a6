#pragma once
// The drawn previews of the lessons. Each picture follows from its time in the loop alone. A lesson without a scene of
// its own gets that of the states.

#include "features/lessons/previews/preview_beat.h"

namespace features {

class LessonDiorama;

struct LessonPreviewScenes {
  static float Length(std::string_view lessonId);
  // A miniature has no pointer, keys, counters, panels or words.
  static void Draw(std::string_view lessonId, LessonDiorama& diorama, float t, bool mini);
  static PreviewBeats Beats(std::string_view lessonId);
};

}  // namespace features
