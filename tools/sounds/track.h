#pragma once
// Music as text: parts, sections of bars, and the order of the sections. A track begins again without a gap.
//
//   track tempo 112 beats 4 loud -14 room 1.8
//   parts
//     lead   recorder octave 5 gain -3      a name, its instrument, and what differs from its usual tone
//     bass   cello octave 2
//   section A
//     chords D       | A7/C#                every bar is shared evenly by what stands in it
//     lead   d5 - f#5 a5 | (g5 f#5) e5 - .  "-" holds, "." rests, "( )" share one place
//     bass   0 . 5 .                        degrees of the chord, 0 its bass; few bars repeat
//   section B from A                        with other lines instead of some
//     lead   *                              "*" all notes of the chord, "x" the part's own note
//   order A A B                             "!" behind a note is louder, "?" softer, "'" an octave up, "," down

#include "band.h"
#include "mix.h"

namespace sounds {

Stereo RenderTrack(const std::vector<Block>& script, const Band& band);

}  // namespace sounds
