#pragma once
// The course of a tournament from its draw to its final ranking, without clocks or connections.

#include "server/tournaments/tournament.h"

namespace server {

void Draw(Tournament& tournament);  // seeds its entrants; it runs from then on

// Counts a game; without a winner it is played again. The match is done then, or waits for its next game.
void CountGame(Pairing& match, const UserId& winnerId, bool isForfeit);
void CountDoubleForfeit(Tournament& tournament, Pairing& match);  // both are out

// Draws all conclusions from the matches that are done, up to the end of the tournament. Gives the matches whose next
// game can begin.
std::vector<std::string> DrawConclusions(Tournament& tournament);

// Adds all matches of an elimination tree, with or without a second chance, behind those that there are. `seeded`: the
// best first; they get the byes.
void DrawBracket(Tournament& tournament, const std::vector<UserId>& seeded);

const Pairing* SourceOf(const Tournament& tournament, const std::string& origin);  // "W:U1-2"; none for ""
UserId WhoComesFrom(const Tournament& tournament, const std::string& origin);      // empty while that is open

}  // namespace server
