#pragma once
// One line of music: what stands in its bars, and when.

#include "script.h"

namespace sounds {

struct Step {
  float start = 0, length = 0;  // bars
  std::string text;
};

struct Phrase {
  std::vector<Step> steps;
  int bars = 0;
};

Phrase ReadPhrase(const Line& line);  // behind its first word

}  // namespace sounds
