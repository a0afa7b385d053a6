#pragma once
// What a game says of the tournament that it belongs to.

#include "match/common.h"

namespace match {

class MatchSession;

// Behind a player's name in a series: the games won so far, as rich text. Else empty.
std::string TournamentScoreSuffix(const GameState& state, Name playerId);

struct TournamentOutcome {
  std::string text;       // rich text; may be empty
  std::string menuLabel;  // empty: the button keeps its own
};
std::optional<TournamentOutcome> TournamentOutcomeOf(const MatchSession& match);  // none outside tournaments

// Whether the player is on the way to the next game's lobby. Else the main menu is going to open the tournament.
bool HandleTournamentMenuClick(const MatchSession& match);

std::string NameOfSide(const MatchSession& match, Name playerId);  // never empty

}  // namespace match
