/*
 * Plays a tower defence level to its end on an arena, then drives the stored progress through a
 * client whose server messages are written out by hand. In the second case, the handlers connected
 * at its start carry what the channel hears into the progress object. Its steps build on one
 * another, so their order matters.
 */
#include "content/catalogues.h"
#include "match/orchestration/arena.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "net/account/progress_channel.h"
#include "net/client.h"

using namespace match;

TEST_CASE("enemies march in waves until the king falls or the level is won") {
  Arena arena;
  arena.Run(0.1f);
  const TDCourseSO& course = *content::Get().FindCourse("desert");
  TowerDefenseFlow& towers = arena.game->towerDefense();
  towers.StartTDLevel(course, 99, TDDifficulty::Impossible);
  // Level 99 lies beyond the course, so the index is held at the last level, size - 1.
  CHECK(towers.CurrentTDLevelIndex == std::ssize(course.levels) - 1);
  CHECK(towers.CurrentTDDifficulty == TDDifficulty::Normal);  // it was never won
  CHECK(arena.game->CurrentState()->GetPlayerPawns("player2").empty());
  towers.SpawnInitialTDWave();
  CHECK_FALSE(arena.game->CurrentState()->GetPlayerPawns("player2").empty());
  // The limit of 60 turns makes a level that never ends fail below instead of hanging.
  for (int turn = 0; turn < 60 && !arena.isOver; ++turn) arena.PlayTurn();
  CHECK(arena.isOver);  // nobody defended
  CHECK(towers.LastTDOutcome == TDLevelOutcome::Lose);
}

TEST_CASE("won levels open the next difficulty, for their account only") {
  Client server;
  net::ProgressChannel& channel = server.network->progress;
  TDProgress progress(server.settings);
  channel.OnTDProgressReceived.Connect([&](const auto& known) { progress.AdoptTDProgress(known); });
  channel.OnTDLevelProgressUpdated.Connect(
      [&](auto& id, int stored) { progress.OnTDLevelProgressConfirmed(id, stored); });
  CHECK_FALSE(progress.IsTDDifficultyUnlocked("a", TDDifficulty::Hardcore));
  progress.SaveTDLevelCompleted("a", TDDifficulty::Normal);
  progress.SyncTDProgress("a", TDDifficulty::Normal);
  progress.SyncTDProgress("a", TDDifficulty::Enfer);
  CHECK(progress.IsTDDifficultyUnlocked("a", TDDifficulty::Hardcore));
  server.Hear(R"({"type": "tdProgressUpdated", "levelId": "a", "tdDifficulty": 1})");  // the harder win is on its way
  // Called to clear away earlier messages, so that the search below sees only what is sent after
  // coming back.
  server.Sent();
  server.ComeBack();
  CHECK(server.Sent().find("\"difficulty\":2") != std::string::npos);
  // This profile lacks level a, yet its win of 2 must survive beside b.
  server.Hear(R"({"type": "profileResult", "completedTDLevels": {"b": 0}})");
  CHECK(progress.GetTDLevelMaxDifficulty("a") == 2);

  server.signIn.user = "somebody";
  server.ComeBack();
  CHECK(server.Sent().find("submitTDLevelProgress") == std::string::npos);
  server.Hear(R"({"type": "profileResult", "completedTDLevels": {"b": 1}})");
  CHECK(progress.GetTDLevelMaxDifficulty("a") == -1);
  CHECK(progress.GetTDLevelMaxDifficulty("b") == 1);
}
