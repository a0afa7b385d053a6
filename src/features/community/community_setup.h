#pragma once

namespace features {

// The windows around players' puzzles. The editor opens them.
void RegisterCommunity();
void TrackPuzzleNotifications();  // from the start, for the pips of the menu

}  // namespace features
