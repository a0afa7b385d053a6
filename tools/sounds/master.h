#pragma once
// From a mix to a file: as loud as asked, never overloaded.

#include <string>

#include "mix.h"

namespace sounds {

struct Measure {
  float loudness = -99;  // LUFS: of a short sound its loudest moment, of music the whole
  float peak = 0;        // 1 is as much as a file holds
  float seconds = 0;
};
Measure MeasureSound(const Stereo& sound);

void BringTo(float loudness, Stereo& sound);
void TrimEnd(Stereo& sound);  // ends where nothing is heard any more
void WriteOgg(const Stereo& sound, const std::string& file);

}  // namespace sounds
