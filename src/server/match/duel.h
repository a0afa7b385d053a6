#pragma once
// All that is to be known of a running duel, and kept in case that the server ends before it.

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/model/action.h"
#include "core/model/turn_result.h"
#include "net/wire/lobby_records.h"
#include "net/wire/tournament_records.h"
#include "server/clock.h"
#include "server/match/bots.h"
#include "server/players/user.h"

namespace server {

struct Seat {
  UserId userId;  // the player's id in the state, of bots too
  std::optional<BotLevel> bot;
  Look look;
  net::PlayerStatsInfo stats;
  core::PlayerActions plan;
  bool hasWatched = false;  // the intro, or the last turn
  bool isReady = false;
  int speed = 0;            // at which turns are to be played; 0: not told
  FIELDS(Seat, userId, bot, look, stats, plan, hasWatched, isReady, speed)

  // While the server runs:
  std::int64_t awayUntil = 0;  // when a lost player forfeits
  Clock::Timer giveUp, silence, show;  // until the first has rung the others wait for a lost player
  bool isPlanForgotten = false;        // by a player who is back in tower defence, unless he says it again
  std::optional<core::PlayerActions> thought;  // of a bot that doesn't show it yet

  bool IsAway() const { return awayUntil > 0; }
};

Seat SeatOf(const User& user);

struct Outcome {
  UserId winnerId;     // empty for a draw
  UserId forfeiterId;  // mostly empty
};

struct TournamentGame {
  net::TournamentLobbyInfo lobby;  // as it stood when the game began
  UserId betterSeeded;             // wins where nothing else breaks a tie
  FIELDS(TournamentGame, lobby, betterSeeded)
};

using Plans = std::vector<core::PlayerActions>;  // of one turn

struct Duel {
  std::string id;
  std::int64_t seed = 0;
  std::int64_t startedAt = 0;
  bool vsBotOnDemand = false;
  std::vector<Seat> seats;  // in the order of the state's players
  core::GameState start, state;
  std::vector<Plans> turns;     // what was resolved; each is kept as a record of its own, since they have no last
  bool isClockRunning = false;  // of the turn
  std::optional<TournamentGame> tournament;
  std::optional<core::TiebreakInfo> tiebreak;  // once it is over
  FIELDS(Duel, id, seed, startedAt, vsBotOnDemand, seats, start, state, isClockRunning, tournament)
};

}  // namespace server
