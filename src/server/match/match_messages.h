#pragma once
// What players are told of a duel. Each sees it from the own seat.

#include "net/wire/match_records.h"
#include "server/match/duel.h"

namespace server {

std::vector<std::string> PlayerIdsOf(const std::vector<Seat>& seats);
std::vector<net::PlayerStatsInfo> StatsOf(const std::vector<Seat>& seats);
core::GameState ViewOf(const Duel& duel, const Seat& viewer, const Clock& clock);

net::SidesOfMatch SidesOf(const Duel& duel);
net::GameStart Beginning(const Duel& duel, const Seat& viewer, const Clock& clock);
net::GameResume Resumption(const Duel& duel, const Seat& viewer, const Clock& clock);
net::OpponentDisconnected AwayMessage(const Duel& duel, const Seat& lost, const Clock& clock);
net::OfTimer TimerOf(const Duel& duel, const Clock& clock);

}  // namespace server
