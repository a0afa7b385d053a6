#pragma once
// What a solo game of tower defence sends against the player.

#include "content/pawns/pawn_so.h"

namespace content {

struct TDEnemyBuff {
  core::StatusEffectType type = core::StatusEffectType::Shield;
  int value = 0;  // a shield also protects at once
  int remainingTurns = -1;
  std::string targetPawnId;  // a part of the enemies' ids; all of them without one
  FIELDS(TDEnemyBuff, type, value, remainingTurns, targetPawnId)
};

struct TDPawnEntry {
  Link<PawnSO> pawnSO;
  int waveCost = 1;     // free enemies come in scripted waves only
  int incomeBonus = 1;  // for who sends it, between players
  bool unique = false;  // never two at a time
  FIELDS(TDPawnEntry, pawnSO, waveCost, incomeBonus, unique)
};

struct TDWaveOverride {
  std::vector<Link<PawnSO>> enemies;
  FIELDS(TDWaveOverride, enemies)
};

struct TDConfig {
  std::vector<TDPawnEntry> EnemyPool;         // what waves buy from
  std::vector<TDWaveOverride> ScriptedWaves;  // an empty one is bought like any other
  int EnergyStart = 0;                        // of the player
  int WavesInterval = 5;                      // turns
  int StartBudget = 3;
  int BudgetIncrement = 2;  // with every wave
  std::vector<TDEnemyBuff> EnemyBuffs;
  base::Name BossPawnId;
};

}  // namespace content
