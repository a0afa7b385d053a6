#include "content/catalogues.h"
#include "match/orchestration/arena.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "net/client.h"

using namespace match;

TEST_CASE("enemies march in waves until the king falls or the level is won") {
  Arena arena;
  arena.Run(0.1f);
  const TDCourseSO& course = *content::Get().FindCourse("desert");
  TowerDefenseFlow& towers = arena.game->towerDefense();
  towers.StartTDLevel(course, 99, TDDifficulty::Impossible);
  CHECK(towers.CurrentTDLevelIndex == std::ssize(course.levels) - 1);
  CHECK(towers.CurrentTDDifficulty == TDDifficulty::Normal);  // it was never won
  CHECK(arena.game->CurrentState()->GetPlayerPawns("player2").empty());
  towers.SpawnInitialTDWave();
  CHECK_FALSE(arena.game->CurrentState()->GetPlayerPawns("player2").empty());
  for (int turn = 0; turn < 60 && !arena.isOver; ++turn) arena.PlayTurn();
  CHECK(arena.isOver);  // nobody defended
  CHECK(towers.LastTDOutcome == TDLevelOutcome::Lose);
}

TEST_CASE("won levels open the next difficulty, for their account only") {
  std::filesystem::remove("/tmp/quenvale_towers_test.json");
  base::Storage settings("/tmp/quenvale_towers_test.json");
  Client server;
  TDProgress progress(settings);
  CHECK_FALSE(progress.IsTDDifficultyUnlocked("a", TDDifficulty::Hardcore));
  progress.SaveTDLevelCompleted("a", TDDifficulty::Normal);
  progress.SyncTDProgress("a", TDDifficulty::Normal);
  progress.SyncTDProgress("a", TDDifficulty::Enfer);
  CHECK(progress.IsTDDifficultyUnlocked("a", TDDifficulty::Hardcore));
  progress.OnTDLevelProgressConfirmed("a", 1);  // the harder win is still on its way
  server.Sent();
  progress.OnTDProgressReceived({{"b", 0}});
  CHECK(server.Sent().find("\"difficulty\":2") != std::string::npos);
  CHECK(progress.GetTDLevelMaxDifficulty("a") == 2);

  server.signIn.user = "somebody";
  progress.OnTDProgressReceived({{"b", 1}});
  CHECK(progress.GetTDLevelMaxDifficulty("a") == -1);
  CHECK(progress.GetTDLevelMaxDifficulty("b") == 1);
  CHECK(server.Sent().empty());
}
