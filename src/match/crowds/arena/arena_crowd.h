#pragma once
// How full the stands of a tournament game are: the greater the tournament and the later its round, the fuller. Each
// game differs a little, but is the same for all who see it.

#include "net/wire/tournament_records.h"

namespace match {

struct ArenaCrowd {
  using Lobby = const net::TournamentLobbyInfo*;  // may be none

  static float Progression(Lobby lobby);  // 0 to 1
  static float FillRatio(Lobby lobby, std::string_view gameId);
  static int SeatsToFill(Lobby lobby, std::string_view gameId, int seatCount);
  static std::int32_t Seed(std::string_view gameId);
  static float Rand01(std::string_view gameId);
};

}  // namespace match
