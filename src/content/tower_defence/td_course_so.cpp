/*
 * Gives the shown texts of tower defence courses and levels, with the authored ones as the
 * fallback, and names difficulties by their enum values.
 */
#include "content/tower_defence/td_course_so.h"

#include "content/loc_keys.h"
#include "content/services.h"

namespace content {

FIELDS_OF(TDLevelSO, levelId, displayName, description, difficulty, isTutorial, introStep, mapData, previewSprite,
          playerPawns, playerStartEnergy, playerEnergyCostMultiplier, enemyPool, scriptedWaves, wavesInterval,
          startBudget, budgetIncrement, enemyBuffs, difficultyMaluses, winCondition, surviveTurns, bossPawnSO)

std::string TDCourseSO::LocalizedName() const { return Localized(LocKeys::TDCourseName(courseId.Text()), displayName); }
std::string TDLevelSO::LocalizedName() const { return Localized(LocKeys::TDLevelName(levelId.Text()), displayName); }
std::string TDLevelSO::LocalizedDescription() const {
  return Localized(LocKeys::TDLevelDescription(levelId.Text()), description);
}
std::string TDLevelSO::LocalizedMalus(int index) const {
  // Throws for an index outside the list; a negative one becomes huge in the cast and throws too.
  const std::string& label = difficultyMaluses.at(static_cast<std::size_t>(index)).label;
  // An empty label stays empty and is not looked up.
  return label.empty() ? label : Localized(LocKeys::TDLevelMalus(levelId.Text(), index), label);
}

std::string LocalizedDifficulty(TDDifficulty difficulty) {
  // A value above Impossible is shown as Impossible.
  TDDifficulty known = std::min(difficulty, TDDifficulty::Impossible);
  std::string name(base::NameOf(known));
  // The key holds the enum name in lower case, so renaming a difficulty changes its key as well as
  // its fallback text.
  return Localized("code.tdcourseselectpanel." + base::Lower(name), name);
}

}  // namespace content
