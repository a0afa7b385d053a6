#pragma once
// Decides what puzzle mode plays where no window has: a sprint, the list that the menu named, or the scene's own.

#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/orchestration/match_bootstrapper.h"

namespace features {

struct NamedPuzzleList {
  std::string id;  // as the menu stores it
  base::Name list;
  int startIndex = 0;
  FIELDS(NamedPuzzleList, id, list, startIndex)
};

class PuzzleBootstrapper : public match::MatchBootstrapper {
 public:
  static constexpr int stepOrder = 10;  // behind those who listen to puzzles

  base::Name puzzle, puzzleList;
  int startIndex = 0;
  std::vector<NamedPuzzleList> namedLists;
  std::vector<base::Name> sprintLists;
  base::Name sprintThemeOverride;
  content::MapEnvironment sprintEnvironmentOverride = content::MapEnvironment::None;
  Ref<SprintLobbyController> sprintLobby;
  FIELDS(PuzzleBootstrapper, puzzle, puzzleList, startIndex, namedLists, sprintLists, sprintThemeOverride,
         sprintEnvironmentOverride, (sprintLobby, MayMiss))

  void Restart();
  OPERATIONS(PuzzleBootstrapper, Restart)

  match::GameMode Mode() const override { return match::GameMode::Puzzle; }
  void Begin() override;

 private:
  bool TryStartSprint();
  bool TryStartNamedList();
  void StartDefaults();
};

}  // namespace features
