#include "features/puzzles/puzzle_play_setup.h"

#include "engine/objects/component_type.h"
#include "features/puzzles/play/puzzle_bootstrapper.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"
#include "menu/shell/destinations.h"

namespace features {

using menu::Destination, menu::Destinations;

static void RegisterPuzzlePanel() {
  engine::Register<PuzzleBootstrapper, PuzzleUI, PuzzleInfoLines, PuzzleEndPanels, PuzzleResultStars, PuzzleListWindow,
                   PuzzleListHudButton, PuzzlePanelCollapse, PuzzleSprintDisplay>();
  Destinations::Fill(Destination::Puzzles);
}

static void RegisterSprint() {
  engine::Register<SprintLobbyController, SprintLeaderboardPanel, SprintLeaderboardRow, SprintSequenceIcon>();
  engine::RegisterRecords<SprintAscensionScreenSO>("sprint screen", "");
}

void RegisterPuzzlePlay() {
  RegisterPuzzlePanel();
  RegisterSprint();
}

}  // namespace features
