#pragma once
// The courses of solo tower defence: levels in a row, each to be won at up to four difficulties.

#include "content/maps/map_data.h"
#include "content/tower_defence/td_config.h"

namespace content {

enum class TDWinCondition { SurviveNTurns, KillBoss };
ENUM(TDWinCondition, SurviveNTurns, KillBoss)

enum class TDDifficulty { Normal, Hardcore, Enfer, Impossible };
ENUM(TDDifficulty, Normal, Hardcore, Enfer, Impossible)

struct TDDifficultyMalus {
  std::string label;  // without one it is not told
  std::vector<TDEnemyBuff> enemyBuffs;
  float energyCostMultiplier = 1;  // of the player's revivals and evolutions
  float waveBudgetMultiplier = 1;
  int wavesIntervalDelta = 0;
  FIELDS(TDDifficultyMalus, label, enemyBuffs, energyCostMultiplier, waveBudgetMultiplier, wavesIntervalDelta)
};

struct TDLevelSO {
  base::Name levelId;
  std::string displayName;
  std::string description;
  int difficulty = 0;  // a rating for people
  bool isTutorial = false;
  base::Name introStep;  // of the tutorials, once the enemies stand there
  Link<MapData> mapData;
  SpriteId previewSprite;
  std::vector<Link<PawnSO>> playerPawns;  // beside the king
  int playerStartEnergy = 0;
  float playerEnergyCostMultiplier = 1;
  std::vector<TDPawnEntry> enemyPool;
  std::vector<TDWaveOverride> scriptedWaves;
  int wavesInterval = 5;
  int startBudget = 3;
  int budgetIncrement = 2;
  std::vector<TDEnemyBuff> enemyBuffs;
  std::vector<TDDifficultyMalus> difficultyMaluses;  // one for each difficulty above the first; they add up
  TDWinCondition winCondition = TDWinCondition::SurviveNTurns;
  int surviveTurns = 15;
  Link<PawnSO> bossPawnSO;

  static std::span<const base::Field> DescribedFields();

  std::string LocalizedName() const;
  std::string LocalizedDescription() const;
  std::string LocalizedMalus(int index) const;  // empty for one that is not told
  int DifficultyCount() const { return isTutorial ? 1 : 4; }
};

struct TDCourseSO {
  base::Name courseId;
  std::string displayName;
  std::vector<TDLevelSO> levels;
  FIELDS(TDCourseSO, courseId, displayName, levels)

  std::string LocalizedName() const;
};

std::string LocalizedDifficulty(TDDifficulty difficulty);

}  // namespace content
