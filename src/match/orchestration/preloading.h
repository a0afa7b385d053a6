#pragma once

namespace match {

class MatchSession;

// Reads what the match that begins will show and play, so that its first turns don't stutter: the looks, voices and
// spells of its champions, what the board and the playback use, the game's sounds.
void PreloadMatch(const MatchSession& match);

}  // namespace match
