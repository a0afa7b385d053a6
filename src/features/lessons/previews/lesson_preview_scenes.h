#pragma once
// The drawn previews of the lessons.

#include <span>
#include <string>

#include "ui/loc/loc.h"

namespace features {

class LessonDiorama;

// A line of the narrator beside the preview of a lesson.
struct PreviewBeat {
  float At = 0;  // seconds into the loop
  std::string_view Key, Fr;
  int Chapter = 0;  // whose row lights up
  std::string_view Anim;

  std::string Text() const { return ui::Loc::TOr("lesson.preview." + std::string(Key), Fr); }
};

using PreviewBeats = std::span<const PreviewBeat>;

// Each picture follows from its time in the loop alone. A lesson without a scene of its own gets that of the states.
struct LessonPreviewScenes {
  static float Length(std::string_view lessonId);
  // A miniature has no pointer, keys, counters, panels or words.
  static void Draw(std::string_view lessonId, LessonDiorama& diorama, float t, bool mini);
  static PreviewBeats Beats(std::string_view lessonId);
};

}  // namespace features
