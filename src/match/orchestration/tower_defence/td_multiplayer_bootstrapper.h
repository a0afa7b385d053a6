#pragma once
// Begins tower-defence versus against computer players when the scene "Game" was opened for it. Team, enemies and
// numbers stand in assets/content/versus.json.

#include "match/orchestration/match_bootstrapper.h"

namespace match {

struct TDMultiplayerBootstrapper : MatchBootstrapper {
  std::int32_t playerCount = 2;
  FIELDS(TDMultiplayerBootstrapper, playerCount)

  GameMode Mode() const override { return GameMode::TDMultiplayer; }
  void Begin() override { StartTDMultiplayer(); }
  void StartTDMultiplayer();
  void Restart();
  static std::vector<Pawn> CreatePlayerTeam(Name playerId);
};

}  // namespace match
