#pragma once

#include "match/orchestration/match_session.h"

namespace match {

// Brings the board's ghosts and marks in line with the local player's plan. What is shown already stays untouched.
void ShowPlan(const MatchSession& match);

}  // namespace match
