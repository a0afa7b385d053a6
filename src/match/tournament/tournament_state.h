#pragma once
// What the tournament client knows. Only the sources of this folder include this.

#include "match/tournament/held_messages.h"
#include "match/tournament/tournament_client.h"

namespace match {

struct TournamentState {
  static TournamentState& Get();

  TournamentClient::Summaries tournaments;
  TournamentClient::Lobby activeLobby, currentGameMatch, lobbyModeMatch;
  TournamentClient::Result lastResult;
  bool isCasterSpectating = false;
  std::string spectateGameId;
  HeldMessages held;
};

}  // namespace match
