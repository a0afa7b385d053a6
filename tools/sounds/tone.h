#pragma once
// What one note sounds like, whatever its pitch.

#include <vector>

#include "base/descriptor.h"

namespace sounds {

enum class Wave { Sine, Triangle, Saw, Square, Noise, String };
ENUM(Wave, Sine, Triangle, Saw, Square, Noise, String)

// Values that change while a note sounds are lists, walked through from its start to its end: 800>200.
using Curve = std::vector<float>;

struct Tone {
  Wave wave = Wave::Sine;
  Curve partials;         // of a sine, as pairs: times the pitch, level. High ones die sooner by `damp`
  float damp = 0.7f;
  Curve fm;               // a sine that bends the wave: times the pitch, then how far over time
  float width = 0.5f;     // of a square
  float spread = 0;       // cents between two copies, left and right
  float breath = 0;       // noise around the pitch

  Curve bend;             // semitones away from the note
  float vibrato = 0;      // cents
  float tremolo = 0;      // share of the level
  float rate = 5.5f;      // of both, times a second

  float attack = 0.003f;  // seconds up, then down by 60 dB towards `sustain`, and to nothing after the note's end
  float decay = 0.5f;
  float sustain = 0;      // share of the level
  float release = 0.08f;

  Curve bright;           // low pass, times the pitch
  Curve low, high, band;  // passes, hertz
  float peak = 0.7f;      // of these passes: 0.7 flat, 10 whistles
  float drive = 0;        // gentle overload

  float gain = 0;         // decibels
  float pan = 0;          // -1 left, 1 right
  float room = 0;         // share sent into the room
  FIELDS(Tone, wave, partials, damp, fm, width, spread, breath, bend, vibrato, tremolo, rate, attack, decay, sustain,
         release, bright, low, high, band, peak, drive, gain, pan, room)
};

// From 0, the start, to 1. Between positive values it moves by ratio, as ears hear it.
float At(const Curve& curve, float place, float otherwise = 0);

}  // namespace sounds
