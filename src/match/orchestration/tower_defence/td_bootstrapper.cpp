#include "match/orchestration/tower_defence/td_bootstrapper.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/solo/solo_match.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"

namespace match {

using base::Format, content::PawnSO;

// Enemies are not among the champions until a game has them.
static const PawnSO* FindPawn(Name id) {
  const auto& all = content::Get().pawnAssets;
  auto found = std::ranges::find(all, id, &PawnSO::pawnId);
  return found == all.end() ? nullptr : &*found;
}

static std::vector<content::Link<PawnSO>> FindPawns(const std::vector<Name>& ids) {
  std::vector<content::Link<PawnSO>> pawns;
  for (Name id : ids) pawns.emplace_back(FindPawn(id));
  return pawns;
}

void TowerDefenseBootstrapper::Begin() {
  const TDCourseSO* chosen = content::Get().FindCourse(course);
  if (!chosen || chosen->levels.empty()) return StartTowerDefense();
  TowerDefenseFlow& flow = GameManager::Instance().towerDefense();
  flow.StartTDLevel(*chosen, TDProgress().GetFirstUncompletedTDLevelIndex(*chosen), flow.CurrentTDDifficulty);
  base::LogInfo(Format("[TD] Parcours '{0}' resume at level {1}/{2}", chosen->courseId, flow.CurrentTDLevelIndex + 1,
                       flow.TDLevelCount()));
}

// --- a free game ---

void TowerDefenseBootstrapper::StartTowerDefense() {
  GameManager& game = GameManager::Instance();
  if (game.mapManager) game.mapManager->SelectMapForTDSolo();
  std::vector<core::Pawn> team = CreatePlayerTeam();
  std::size_t pawns = team.size();
  game.towerDefense().Forget();
  game.towerDefense().StartTowerDefense(std::move(team), FreeConfig());
  base::LogInfo(Format("TowerDefenseBootstrapper: TD started with {0} player pawns, {1} enemy types.", pawns,
                       tdEnemyPool.size()));
}

void TowerDefenseBootstrapper::Restart() {
  GameManager::Instance().solo().RestartGame();
  StartTowerDefense();
}

std::vector<core::Pawn> TowerDefenseBootstrapper::CreatePlayerTeam() const {
  return content::CreateTDTeam("player1", FindPawns(playerPawns), content::Get().pawns, SavedKingSkinId());
}

content::TDConfig TowerDefenseBootstrapper::FreeConfig() const {
  content::TDConfig config{.EnergyStart = energyStart, .WavesInterval = wavesInterval, .StartBudget = startBudget,
                           .BudgetIncrement = budgetIncrement};
  for (const Enemy& enemy : tdEnemyPool)
    config.EnemyPool.push_back({.pawnSO = FindPawn(enemy.pawnSO), .waveCost = enemy.waveCost, .unique = enemy.unique});
  for (const std::vector<Name>& wave : scriptedWaves) config.ScriptedWaves.push_back({FindPawns(wave)});
  return config;
}

}  // namespace match
