#pragma once
// The scene of everything that happens on the board: puzzles, lessons and replays too.

#include "engine/objects/scenes.h"

namespace match {

constexpr std::string_view MatchSceneName = "Game";
inline bool InMatch() { return engine::ActiveScene() == MatchSceneName; }

}  // namespace match
