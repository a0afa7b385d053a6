#pragma once
// What one champion sounds like, whatever it says.

#include "base/descriptor.h"

namespace babble {

struct Speaker {
  float pitch = 200;    // hertz
  float throat = 1;     // below 1 a larger body, above 1 a smaller one
  float pace = 0.11f;   // seconds of a short vowel
  float melody = 1;     // how far it goes up and down; 0 speaks on one note
  float bright = 1500;  // hertz, above which the voice fades
  float vibrato = 15;   // cents
  float rate = 6;       // of that, times a second
  float breath = 0.03f;
  float growl = 0;      // how much weaker every other wave is
  float room = 0.08f;   // share sent into the room
  FIELDS(Speaker, pitch, throat, pace, melody, bright, vibrato, rate, breath, growl, room)
};

}  // namespace babble
