#include "match/orchestration/tower_defence/td_bootstrapper.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"

namespace match {

void TDBootstrapper::Started() {
  GameManager* game = GameManager::Instance();
  if (!game || HandOffs::PendingBootMode != GameMode::TowerDefense || game->CurrentState()) return;
  const TDCourseSO* chosen =
      TowerDefenseFlow::PendingTDCourse ? TowerDefenseFlow::PendingTDCourse : content::Get().FindCourse(course);
  if (!chosen) return base::LogError("[TD] There is no course to play");
  std::optional<int> index = std::exchange(TowerDefenseFlow::PendingTDLevelIndex, std::nullopt);
  game->towerDefense().StartTDLevel(*chosen, index.value_or(TDProgress().GetFirstUncompletedTDLevelIndex(*chosen)),
                                    TowerDefenseFlow::PendingTDDifficulty);
}

}  // namespace match
