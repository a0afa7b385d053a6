#pragma once
// Elimination trees, with or without a second chance.

#include "server/tournaments/tournament.h"

namespace server {

// Adds all matches of the tree behind those that there are. `seeded`: the best first; they get the byes.
void DrawBracket(Tournament& tournament, const std::vector<UserId>& seeded);

const Pairing* SourceOf(const Tournament& tournament, const std::string& origin);  // "W:U1-2"; none for ""
UserId WhoComesFrom(const Tournament& tournament, const std::string& origin);      // empty while that is open

}  // namespace server
