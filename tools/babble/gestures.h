#pragma once
// From made-up words to what the mouth does, one thing after the other.

#include <array>

#include "../sounds/script.h"
#include "speaker.h"

namespace babble {

struct Mouth {
  std::array<float, 3> formants{500, 1500, 2500};  // hertz
  float voice = 0;                                 // levels
  float open = 1;                                  // 0: only a hum comes through
  float breath = 0, hiss = 0;
  float hissHertz = 3000;
};

struct Gesture {
  Mouth mouth;
  float seconds = 0;
  float from = 0, to = 0;  // semitones above the speaker's pitch
};

std::vector<Gesture> ReadGestures(const sounds::Line& line, const Speaker& speaker);  // behind its first word

}  // namespace babble
