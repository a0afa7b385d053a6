/*
 * Passes a list of puzzles and a start index across a scene load through a single static slot.
 * PlayPuzzleList fills it when the board can't start the list at once, and TryConsume empties it.
 */
#include "features/puzzles/play/champion_training_launch.h"

#include "base/storage.h"
#include "engine/objects/scenes.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/game_scene.h"

namespace features {

void ChampionTrainingLaunch::Set(const content::PuzzleListSO* list, int index) {
  // Only the pointer is kept, so the list must outlive the scene change. A second Set replaces the
  // first.
  _list = list;
  _index = index;
}

bool ChampionTrainingLaunch::TryConsume(const content::PuzzleListSO*& list, int& index) {
  // Taking the values also resets the slot, so a later load can't play the same list again.
  list = std::exchange(_list, nullptr);
  index = std::exchange(_index, 0);
  return list && !list->puzzles.empty();
}

void PlayPuzzleList(const content::PuzzleListSO& list, int index) {
  match::GameManager& game = match::GameManager::Instance();
  if (game.IsPuzzleMode() && engine::ActiveScene() == "Game") return game.puzzles().StartPuzzleList(list, index);
  ChampionTrainingLaunch::Set(&list, index);
  base::Storage& settings = base::StoredSettings();
  // PuzzleBootstrapper reads these two settings; left in place, an older wish for a sprint or a
  // named list could still be acted on.
  settings.Remove(menu::MapNavigationHub::PREF_PUZZLE_SPRINT);
  settings.Remove(menu::MapNavigationHub::PREF_PUZZLE_LIST_ID);
  settings.Flush();
  menu::LoadGameAs(match::GameMode::Puzzle);
}

}  // namespace features
