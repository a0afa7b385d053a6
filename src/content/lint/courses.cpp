/*
 * Checks the levels of all courses one by one and files each fault under the field that is wrong.
 */
#include "content/lint/checks.h"

namespace content {
namespace {

void CheckLevel(const TDLevelSO& level, Faults& complain) {
  if (!level.mapData || level.mapData->GetTeamKingPos(0).IsNone()) complain(level, "has no map with a king", "mapData");
  if (level.playerPawns.empty()) complain(level, "leaves the king alone", "playerPawns");
  if (level.enemyPool.empty()) complain(level, "has no enemies to buy", "enemyPool");
  // Unequal in both bad cases: KillBoss without a boss pawn, and a boss pawn under another win
  // condition.
  if ((level.winCondition == TDWinCondition::KillBoss) != (level.bossPawnSO != nullptr))
    complain(level, "has a boss that decides nothing, or none to kill", "bossPawnSO");
  // One malus fewer than difficulties is wanted: 4 difficulties go with 3 maluses. Tutorials are
  // exempt.
  if (!level.isTutorial && level.difficultyMaluses.size() + 1 != static_cast<std::size_t>(level.DifficultyCount()))
    complain(level, "does not get harder with every difficulty", "difficultyMaluses");
}

}  // namespace

void CheckCourses(const Catalogues& all, Faults& complain) {
  for (const TDCourseSO& course : all.courses)
    for (const TDLevelSO& level : course.levels) CheckLevel(level, complain);
}

}  // namespace content
