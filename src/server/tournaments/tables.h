#pragma once
// The formats in which nobody is out after a loss: Swiss rounds, and groups in which all meet.

#include "server/tournaments/tournament.h"

namespace server {

struct Tally {
  int wins = 0, losses = 0, gameDiff = 0;
};
Tally TallyOf(const Tournament& tournament, const UserId& userId, bool onlyTables = false);  // a bye is a win

std::vector<net::SwissStandingInfo> SwissStandings(const Tournament& tournament);  // the best first
void DrawSwissRound(Tournament& tournament);

std::vector<net::GroupStandingInfo> GroupStandings(const Tournament& tournament);  // by group and place
void DrawGroups(Tournament& tournament);
std::vector<UserId> QualifiedFromGroups(const Tournament& tournament);  // the winners first

}  // namespace server
