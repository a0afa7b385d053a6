#pragma once
// Begins tower-defence versus against computer players when the scene "Game" was opened for it. Team, enemies and
// numbers stand in assets/content/versus.json.

#include "match/common.h"

namespace match {

struct TDMultiplayerBootstrapper : Component {
  std::int32_t playerCount = 2;
  FIELDS(TDMultiplayerBootstrapper, playerCount)

  void Started() override;
  void StartTDMultiplayer();
  void Restart();
  static std::vector<Pawn> CreatePlayerTeam(Name playerId);
};

}  // namespace match
