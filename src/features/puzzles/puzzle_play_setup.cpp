/*
 * Registers the component types and records behind the puzzle panel, the sprint and the campaign,
 * and tells the menu how to open, query and close their screens. RegisterPuzzlePlay is the single
 * entry point and runs the three groups in turn. The sprint's entry also carries a plain
 * leaderboard panel as its older form, and both forms start a run through LoadSprint.
 */
#include "features/features_setup.h"

#include "engine/objects/component_type.h"
#include "features/puzzles/campaign/kill_the_king_panel.h"
#include "features/puzzles/campaign/kill_the_king_screen_so.h"
#include "features/puzzles/play/puzzle_bootstrapper.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "features/puzzles/sprint/sprint_ascension_hud.h"
#include "features/puzzles/sprint/sprint_ascension_panel.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/map_navigation_hub.h"

namespace features {

using menu::Destination, menu::Destinations;

static void RegisterPuzzlePanel() {
  engine::Register<PuzzleBootstrapper, PuzzleUI, PuzzleInfoLines, PuzzleEndPanels, PuzzleResultStars, PuzzleListWindow,
                   PuzzleListHudButton, PuzzlePanelCollapse, PuzzleSprintDisplay>();
  Destinations::Fill(Destination::Puzzles);
}

// Without a map hub the click does nothing.
static void LoadSprint() {
  if (auto* hub = menu::MapNavigationHub::Instance()) hub->LoadPuzzleSprint();
}

// Looks for a panel already in the world, inactive ones included, before spawning one, so that
// reopening the lobby reuses it. Returns false when the spawn yields nothing, which tells the
// caller that no lobby opened.
static bool OpenPlainSprintLobby() {
  auto* plain = engine::World::Current().Find<SprintLeaderboardPanel>(engine::Inactive::Include);
  if (!plain) plain = engine::Spawn<SprintLeaderboardPanel>("puzzles/sprint/leaderboard");
  if (!plain) return false;
  plain->WhileAlive(plain->StartSprintClicked, &LoadSprint, "start");
  plain->Open();
  return true;
}

static void RegisterSprint() {
  engine::Register<SprintAscensionHud, SprintAscensionHudView, SprintAscensionView, AscTowerView, AscRulesColumn,
                   AscRunColumn, AscRecordColumn, AscSkyView, AscPlotView, AscAstrolabeView, AscClimberView,
                   AscTileView, AscChipView, AscStatRowView, AscTooltipView>();
  engine::Register<SprintLobbyController, SprintLeaderboardPanel, SprintLeaderboardRow, SprintSequenceIcon>();
  engine::RegisterRecords<SprintAscensionScreenSO>("sprint screen", "");
  // The open callback is wrapped in a lambda because it has to pass LoadSprint along as the start
  // action; the others match as they are.
  Destinations::Fill(Destination::SprintLobby,
                     {.open = [] { return SprintAscensionPanel::TryShowLobbyFromMenu(&LoadSprint); },
                      .isOpen = &SprintAscensionPanel::IsOpen,
                      .older = &OpenPlainSprintLobby,
                      .close = &SprintAscensionPanel::Hide});
}

static void RegisterCampaign() {
  engine::Register<KillTheKingView, KtkSkyPath, KtkNodeView, KtkShootingStars, KtkLevelPane, KtkMedalRowView,
                   KtkTrackView, KtkTierView>();
  engine::RegisterRecords<KillTheKingScreenSO>("campaign screen", "");
  // Unlike the sprint, the campaign gives no older screen to turn to.
  Destinations::Fill(Destination::KillTheKing, {.open = &KillTheKingPanel::TryShowFromMenu,
                                                .isOpen = &KillTheKingPanel::IsOpen,
                                                .close = &KillTheKingPanel::Hide});
}

void RegisterPuzzlePlay() {
  RegisterPuzzlePanel();
  RegisterSprint();
  RegisterCampaign();
}

}  // namespace features
