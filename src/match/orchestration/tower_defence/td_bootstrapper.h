#pragma once
// Begins a solo game of tower defence when the scene "Game" was opened for one: a level of a course, or without one a
// free game by the settings below.

#include "match/orchestration/match_bootstrapper.h"

namespace content {
struct TDConfig;
struct TDCourseSO;
}  // namespace content

namespace match {

class TowerDefenseBootstrapper : public MatchBootstrapper {
 public:
  struct Enemy {
    Name pawnSO;
    int waveCost = 1;
    bool unique = false;
    FIELDS(Enemy, pawnSO, waveCost, unique)
  };
  Name course;  // where the menus name none
  std::vector<Name> playerPawns;
  std::vector<Enemy> tdEnemyPool;
  std::vector<std::vector<Name>> scriptedWaves;
  int energyStart = 0, wavesInterval = 5, startBudget = 3, budgetIncrement = 2;
  FIELDS(TowerDefenseBootstrapper, course, playerPawns, tdEnemyPool, scriptedWaves, energyStart, wavesInterval,
         startBudget, budgetIncrement)

  void StartTowerDefense();  // a free game
  void Restart();
  OPERATIONS(TowerDefenseBootstrapper, StartTowerDefense, Restart)

  GameMode Mode() const override { return GameMode::TowerDefense; }
  void Begin() override;

 private:
  std::vector<core::Pawn> CreatePlayerTeam() const;
  content::TDConfig FreeConfig() const;
};

// Begins tower-defence versus against computer players when the scene "Game" was opened for it. Team, enemies and
// numbers stand in assets/content/versus.json.
struct TDMultiplayerBootstrapper : MatchBootstrapper {
  std::int32_t playerCount = 2;
  FIELDS(TDMultiplayerBootstrapper, playerCount)

  GameMode Mode() const override { return GameMode::TDMultiplayer; }
  void Begin() override { StartTDMultiplayer(); }
  void StartTDMultiplayer();
  void Restart();
  OPERATIONS(TDMultiplayerBootstrapper, StartTDMultiplayer, Restart)
  static std::vector<Pawn> CreatePlayerTeam(Name playerId);
};

}  // namespace match
