#pragma once

#include <span>
#include <string>

#include "ui/loc/loc.h"

namespace features {

// A line of the narrator beside the preview of a lesson.
struct PreviewBeat {
  float At = 0;  // seconds into the loop
  std::string_view Key, Fr;
  int Chapter = 0;  // whose row lights up
  std::string_view Anim;

  std::string Text() const { return ui::Loc::TOr("lesson.preview." + std::string(Key), Fr); }
};

using PreviewBeats = std::span<const PreviewBeat>;

}  // namespace features
