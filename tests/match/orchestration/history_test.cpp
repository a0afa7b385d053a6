#include "match/orchestration/arena.h"
#include "match/orchestration/history/turn_history_manager.h"

using namespace match;

TEST_CASE("events of earlier turns are shown again, and the match comes back") {
  Arena arena(Arena::Turns::Played);
  auto& history = arena.world.Create("History").Add<TurnHistoryManager>();
  arena.StartSolo();
  arena.game->DisableAI = true;
  auto shark = [&arena] { return arena.game->CurrentState()->RequirePawn("player1_shark_2").Position; };
  Position from = shark();
  arena.Plan({.PawnId = "player1_shark_2", .TargetPosition = {from.X, from.Y + 1}});
  arena.PlayTurn();
  REQUIRE(history.History().size() == 1);
  const TurnHistoryEntry& turn = history.History()[0];
  CHECK(turn.PreState.RequirePawn("player1_shark_2").Position == from);
  CHECK(TurnHistoryManager::ComputeStateBeforeEvent(turn, 99).RequirePawn("player1_shark_2").Position == shark());

  history.StartReplay(turn.TurnNumber, {0, 99});
  CHECK(arena.game->IsReplayingHistory());
  arena.Run(0.3f);
  history.CancelReplayWithLinger();
  arena.Run(2);
  CHECK(history.IsReplaying());
  arena.Run(1.5f);
  CHECK_FALSE(arena.game->IsReplayingHistory());
  CHECK(arena.game->CurrentState()->TurnNumber == turn.TurnNumber);
}
