#pragma once
// Decides what puzzle mode plays when the scene opens: what a window handed over, a sprint, the list that the menu
// named, or the scene's own.

#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"

namespace features {

struct NamedPuzzleList {
  std::string id;  // as the menu stores it
  base::Name list;
  int startIndex = 0;
  FIELDS(NamedPuzzleList, id, list, startIndex)
};

class PuzzleBootstrapper : public Component {
 public:
  static constexpr int stepOrder = 10;  // a scene that was opened for nothing in particular is a solo match by then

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

  void Started() override;

 private:
  bool TryStartHandedOver();
  bool TryStartSprint();
  bool TryStartNamedList();
  void StartDefaults();
};

}  // namespace features
