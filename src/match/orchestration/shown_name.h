#pragma once
// Matches played on this device call sides without a name "Player" and "Computer" in their state, in puzzles "AI", in
// lessons "Learner" and "Teacher".
// Players read them in their language, which may change during the match.

#include "match/common.h"

namespace match {

class MatchSession;

std::string ShownName(const MatchSession& match, Name name);

}  // namespace match
