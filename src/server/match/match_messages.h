#pragma once
// What players are told of a duel. Each sees it from the own seat.

#include "net/wire/server_message.h"
#include "server/match/duel.h"

namespace server {

std::vector<std::string> PlayerIdsOf(const std::vector<Seat>& seats);
std::vector<net::PlayerStatsInfo> StatsOf(const std::vector<Seat>& seats);
core::GameState ViewOf(const Duel& duel, const Seat& viewer, const Clock& clock);

// What every message that brings somebody into the match begins with; the looks are the keys beside it.
net::ServerMessage Beginning(std::string type, const Duel& duel, const Seat& viewer, const Clock& clock);
std::string Looks(const Duel& duel);

std::string StartKeys(const Duel& duel, const Seat& viewer, const Clock& clock);  // those, and the tournament's lobby
net::ServerMessage Resumption(const Duel& duel, const Seat& viewer, const Clock& clock);
net::ServerMessage AwayMessage(const Duel& duel, const Seat& lost, const Clock& clock);
net::ServerMessage TimerMessage(std::string type, const Duel& duel, const Clock& clock);
net::ServerMessage TimerMessage(std::string type, int turn, std::int64_t deadline, const Clock& clock);

}  // namespace server
