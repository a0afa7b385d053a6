/*
 * Picks what to play at the start of puzzle mode by trying sources in a fixed order: a sprint
 * asked for in the settings, a list named there, then the defaults set on the component. Each Try
 * method returns whether it has started something, and Begin stops at the first that has.
 * TryResumeList serves both the named and the default list.
 */
#include "features/puzzles/play/puzzle_bootstrapper.h"

#include "base/log.h"
#include "base/storage.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "menu/shell/map/map_navigation_hub.h"

namespace features {
namespace {

using match::GameManager, menu::MapNavigationHub;

// Flushes at once, so the removed setting is written out before play begins.
void ForgetSetting(std::string_view key) {
  base::StoredSettings().Remove(key);
  base::StoredSettings().Flush();
}

// At the first puzzle that is not solved yet.
bool TryResumeList(base::Name listId, int earliest) {
  const PuzzleListSO* list = content::Get().FindPuzzleList(listId);
  if (!list || list->puzzles.empty()) return false;
  // earliest is a lower limit: with the first open puzzle at 3 and earliest 5, play starts at 5;
  // with 7 and 5, at 7.
  int index = std::max(match::PuzzleFlow::GetFirstUncompletedIndex(*list), earliest);
  GameManager::Instance().puzzles().StartPuzzleList(*list, index);
  return true;
}

}  // namespace

void PuzzleBootstrapper::Begin() {
  if (!TryStartSprint() && !TryStartNamedList()) StartDefaults();
}

void PuzzleBootstrapper::Restart() { GameManager::Instance().puzzles().RestartPuzzle(); }

bool PuzzleBootstrapper::TryStartSprint() {
  if (base::StoredSettings().Int(MapNavigationHub::PREF_PUZZLE_SPRINT) != 1) return false;
  // Removed before anything opens, so one request starts at most one sprint, even when there is
  // nothing to start.
  ForgetSetting(MapNavigationHub::PREF_PUZZLE_SPRINT);
  if (sprintLobby) sprintLobby->OpenForFirstTime();
  else if (!sprintLists.empty()) StartSprintOf(sprintLists, sprintThemeOverride, sprintEnvironmentOverride);
  else
    base::LogWarning(
        "PuzzleBootstrapper: Sprint requested but no lobby controller and 'sprintLists' is empty; "
        "falling back to defaults.");
  // Must match the branches above: false only where the warning was logged, which lets Begin go on
  // to the next source.
  return sprintLobby || !sprintLists.empty();
}

bool PuzzleBootstrapper::TryStartNamedList() {
  std::string wanted = base::StoredSettings().Text(MapNavigationHub::PREF_PUZZLE_LIST_ID);
  if (wanted.empty()) return false;
  for (const NamedPuzzleList& named : namedLists) {
    // Ids match whatever their case. An entry whose list is missing or empty is passed over, so a
    // later entry with the same id still gets its turn.
    if (!base::EqualAnyCase(named.id, wanted) || !TryResumeList(named.list, named.startIndex)) continue;
    ForgetSetting(MapNavigationHub::PREF_PUZZLE_LIST_ID);
    return true;
  }
  base::LogWarning("PuzzleBootstrapper: '" + wanted + "' is not among the named lists; using the defaults.");
  return false;
}

void PuzzleBootstrapper::StartDefaults() {
  // The list wins over the single puzzle, which is loaded only if the list is missing or empty.
  if (TryResumeList(puzzleList, startIndex)) return;
  if (const PuzzleSO* single = content::Get().FindPuzzle(puzzle)) GameManager::Instance().puzzles().LoadPuzzle(*single);
  else base::LogWarning("PuzzleBootstrapper: No puzzle or puzzle list assigned, skipping.");
}

}  // namespace features
