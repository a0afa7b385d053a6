#pragma once
// Notes and chords by name. Notes count in semitones; 69 is the A of 440 hertz.

#include <optional>
#include <string_view>
#include <vector>

namespace sounds {

std::optional<float> ReadNote(std::string_view text);  // "C4", "f#5", "Bb3"
float Hertz(float note);

struct Chord {
  int root = 0;             // from C, 0 to 11
  int bass = 0;             // "D/F#" has another one
  std::vector<int> steps;   // above the root, the root included

  // The chord's note of this degree, from the octave that `octave` names upwards: 1 root, 3 third, 5 fifth, 7 seventh
  // or octave, 8 and up the same again; 0 is the bass.
  float Degree(int degree, int octave) const;
  // All its notes, each as near to `center` as its name allows: neighbours follow each other smoothly.
  std::vector<float> Around(float center) const;
};
std::optional<Chord> ReadChord(std::string_view text);  // "C", "F#m7", "Gsus4", "D/F#"

}  // namespace sounds
