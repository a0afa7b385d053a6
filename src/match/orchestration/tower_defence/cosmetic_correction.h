#pragma once

#include "match/orchestration/match_session.h"

namespace match {

// Mascot and boat may have been put up before the match said whose they are.
void CorrectLocalCosmeticsDelayed(MatchSession& match);

}  // namespace match
