#pragma once
// Plays single notes.

#include "mix.h"
#include "tone.h"

namespace sounds {

struct Note {
  float start = 0, length = 0.2f;  // seconds
  float pitch = 69;                // semitones
  float level = 1;
};

void Play(const Tone& tone, const Note& note, Mix& mix);

}  // namespace sounds
