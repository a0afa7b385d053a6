#pragma once
// Completes states that come from the server: they may lack what every client has.

#include "match/orchestration/match_session.h"

namespace match {

void RestorePawnSpells(GameState& state);  // of pawns that came without any
void RestorePawnSkins(GameState& state, const MatchSession& match);

// For a state as the player sees it. One without a map gets the scene's; else the ground shows which of its energy
// tiles are destroyed.
void UseMapOfScene(GameState& state, const MatchSession& match);

// Each difference between what the client held and what the server says. After a turn there always are some.
void LogStateDrift(const GameState& local, const GameState& server);

}  // namespace match
