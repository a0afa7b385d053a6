#include "features/puzzles/sprint/sprint_lobby_controller.h"

#include "base/log.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/sprint/sprint_ascension_panel.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "ui/widgets/scene_transition.h"

namespace features {

void LeaveForMainMenu() {
  match::GameManager::Instance().ReturnToMainMenu();
}

void SprintLobbyController::OpenForFirstTime() {
  ApplyLobbyEnvironment();
  SprintAscensionPanel::ConsumeSkipLobby() ? StartSprintNow() : ShowLeaderboard();
}

void SprintLobbyController::ApplyLobbyEnvironment() {
  if (auto* maps = world().Find<match::MapManager>())
    maps->SetEnvironmentOverride(content::MapEnvironment::Observatoire);
}

void SprintLobbyController::ShowLeaderboard() {
  auto start = [self = Ref<SprintLobbyController>(this)] {
    if (self) self->StartSprintNow();
  };
  if (SprintAscensionPanel::TryShowLobby(start, &LeaveForMainMenu)) return;
  if (!panel) return base::LogError("[SprintLobbyController] No SprintLeaderboardPanel assigned.");
  WhileAlive(panel->StartSprintClicked, start, "start");
  WhileAlive(panel->ClosedByUser, &LeaveForMainMenu, "close");
  panel->Open();
}

void SprintLobbyController::StartSprintNow() {
  StartSprintOf(sprintLists, sprintThemeOverride, sprintEnvironmentOverride);
}

}  // namespace features
