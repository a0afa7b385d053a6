/*
 * Holds the chosen mode and the fixed player ids, from which Begin builds the teams.
 */
#pragma once
// Begins a match against the computer.

#include "content/pawns/starters.h"
#include "match/orchestration/match_bootstrapper.h"

namespace match {

struct GameBootstrapper : MatchBootstrapper {
  static constexpr auto& StarterPawnIds = content::StarterPawnIds;
  // Order matters: the first id gets the saved king skin. Four are enough for the largest mode.
  static constexpr std::string_view PlayerIds[] = {"player1", "player2", "player3", "player4"};

  core::GameMode gameMode = core::GameMode::Duel;
  FIELDS(GameBootstrapper, gameMode)

  GameMode Mode() const override { return GameMode::Solo; }
  void Begin() override { StartNewGame(); }
  void StartNewGame();
  void Restart();
  static int GetPlayerCount(core::GameMode mode);
  static std::vector<Pawn> CreateTeam(Name playerId);  // the king first
};

}  // namespace match
