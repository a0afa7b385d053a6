#pragma once
// Who can play a duel: the computer's opponents, and players to measure them with.

#include <string>

#include "content/lint/trial_duel.h"

namespace arena {

// easy, normal, hard; skilled, careless (plans as if the other one slept), recipe (careless, but always moves his
// king), idle
content::Opponent MakePlayer(const std::string& kind, std::uint64_t seed);

// Whether anything comes to mind that is worth a turn: a level, an orb, a duel to win, a spell that reaches somebody.
bool CouldBeUseful(const core::GameState& state, const core::Pawn& pawn);

}  // namespace arena
