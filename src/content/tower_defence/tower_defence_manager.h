#pragma once
// Sends the waves of a solo game: buys or reads them, and puts the enemies on the board as far as there is room.
//
//   manager.SpawnInitialWave(state);
//   ... after every turn that did not end the game:
//   manager.OnTurnResolved(state);
//   manager.SpawnPending(state);

#include <deque>

#include "base/random.h"
#include "content/tower_defence/td_config.h"
#include "core/model/game_state.h"

namespace content {

class TowerDefenseManager {
 public:
  TowerDefenseManager(TDConfig config, base::Name enemyPlayerId, base::Random random = base::Random())
      : _config(std::move(config)), _enemyPlayerId(enemyPlayerId), _random(random) {}

  void SpawnInitialWave(core::GameState& state);
  void OnTurnResolved(const core::GameState& state);
  std::vector<core::Pawn> SpawnPending(core::GameState& state);  // those that found a place

  int CurrentWave = 0;  // the next one's number
  int TurnsSinceLastWave = 0;
  bool BossSpawned() const { return _hasBossSpawned; }

  int GetWaveBudget(int waveNumber) const { return _config.StartBudget + waveNumber * _config.BudgetIncrement; }
  std::vector<core::Pawn> GenerateWave(int waveNumber, const core::GameState& state);

  // The free starts of all teams but the player's, or without a map the last three rows.
  static std::vector<core::Position> GetAvailableSpawnPositions(const core::GameState& state);

 private:
  std::vector<core::Pawn> GenerateRandomWave(int waveNumber, const core::GameState& state);
  void StartNextWave(const core::GameState& state, std::string_view logPattern);
  core::Pawn MakeEnemy(const PawnSO& kind);
  void ApplyEnemyBuffs(core::Pawn& pawn) const;
  bool IsTaken(const PawnSO& kind, const core::GameState& state) const;  // one of a kind, and there is one

  TDConfig _config;
  base::Name _enemyPlayerId;
  base::Random _random;
  std::deque<core::Pawn> _queue;  // made, but without a place yet
  int _pawnCounter = 0;
  bool _hasBossSpawned = false;
};

}  // namespace content
