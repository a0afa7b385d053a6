#pragma once
// Tower-defence versus as it is authored, for games on the device and on the stand-in server alike.

#include "content/maps/map_data.h"
#include "content/tower_defence/td_config.h"
#include "core/model/sendable_enemy.h"

namespace content {

struct TDSendableEnemySO {
  Link<PawnSO> pawnSO;
  std::string displayName;  // none: the champion's
  int sendCost = 3;
  int incomeBonus = 1;
  int dispatchValue = 3;
  FIELDS(TDSendableEnemySO, pawnSO, displayName, sendCost, incomeBonus, dispatchValue)

  core::TDSendableEnemy ToModel() const;
};

struct TDVersusSO {
  Link<MapData> mapData;
  std::vector<Link<PawnSO>> playerPawns;  // beside the king
  std::vector<TDPawnEntry> tdEnemyPool;
  std::vector<TDSendableEnemySO> catalogOverride;  // in place of the pool
  int baseIncome = 5;
  int startingOrbs = 5;
  int killBonusEnergy = 1;
  int evolveCostMultiplier = 3;
  FIELDS(TDVersusSO, mapData, playerPawns, tdEnemyPool, catalogOverride, baseIncome, startingOrbs, killBonusEnergy,
         evolveCostMultiplier)

  std::vector<core::TDSendableEnemy> BuildEnemyCatalog() const;
};

}  // namespace content
