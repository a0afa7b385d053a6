#pragma once

namespace match {

class MatchSession;

// Reads what the match that begins will show and play, so that its first turns don't stutter: the looks, voices and
// spells of its champions, what the board and the playback use, the game's sounds.
void PreloadMatch(const MatchSession& match);

// Once, at the start: what first shows in the midst of a turn has its shader by then.
void PrepareEffects();

}  // namespace match
