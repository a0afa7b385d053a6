#pragma once
// Begins a match against the computer when the scene "Game" was opened without another one waiting.

#include "match/common.h"

namespace match {

struct GameBootstrapper : Component {
  static constexpr std::string_view StarterPawnIds[] = {"wakz", "narkuss", "shark", "tioo", "sakor"};
  static constexpr std::string_view PlayerIds[] = {"player1", "player2", "player3", "player4"};

  core::GameMode gameMode = core::GameMode::Duel;
  FIELDS(GameBootstrapper, gameMode)

  void Started() override;
  void StartNewGame();
  void Restart();
  static int GetPlayerCount(core::GameMode mode);
  static std::vector<Pawn> CreateTeam(Name playerId);  // the king first
};

}  // namespace match
