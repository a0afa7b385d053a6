#pragma once
// A level as it is played at a difficulty, and when it is won.

#include "content/pawns/pawn_database.h"
#include "content/tower_defence/td_course_so.h"
#include "content/tower_defence/tower_defence_manager.h"

namespace content {

// Each difficulty opens when the one before it is won; `bestWon` is -1 where none is.
TDDifficulty HighestOpenDifficulty(int bestWon);
TDDifficulty ClampTDDifficulty(TDDifficulty wanted, int bestWon);

struct TDLevelSettings {
  TDConfig config;
  float energyCostMultiplier = 1;
  float waveBudgetMultiplier = 1;  // already in the budgets of `config`
};
TDLevelSettings SettingsOf(const TDLevelSO& level, TDDifficulty difficulty);

// The king and the champions, without places.
std::vector<core::Pawn> CreateTDTeam(base::Name playerId, std::span<const Link<PawnSO>> champions,
                                     const PawnDatabase& pawns, base::Name kingSkinId);
std::vector<core::Pawn> CreateTDPlayerTeam(const TDLevelSO& level, const PawnDatabase& pawns,
                                           float energyCostMultiplier, base::Name kingSkinId = {});
void ApplyEnergyCostMultiplier(core::Pawn& pawn, float multiplier);

// The defenders of "player1" on their tiles, and no enemy of "player2" yet.
core::GameState NewTDBoard(const MapData* map, std::vector<core::Pawn> team, std::string playerName, int energy);

enum class TDLevelOutcome { None, Win, Lose, Draw };
ENUM(TDLevelOutcome, None, Win, Lose, Draw)

bool CheckTDLevelWin(const TDLevelSO& level, const core::GameState& state, const TowerDefenseManager& manager);
TDLevelOutcome OutcomeOf(const TDLevelSO& level, const core::GameState& state, const TowerDefenseManager& manager);

}  // namespace content
