#pragma once

#include "match/orchestration/match_session.h"

namespace match {

// Tower defence, alone or against others: the opponent is waves of enemies.
inline bool HasWaves(const MatchSession& match) { return match.IsTowerDefenseMode() || match.IsTDMultiplayerMode(); }

}  // namespace match
