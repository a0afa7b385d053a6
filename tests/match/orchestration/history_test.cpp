/*
 * Plays turns on a full arena and shows them again in two ways: from the running match's own
 * history, and from a recorded payload that ReplaySession resolves into a state for each turn. The
 * replays object of the game manager puts such states on the board, either by playing a queued
 * turn or by jumping. The recorded cases start a solo match first, because its current state
 * serves as the start of the recording.
 */
#include "core/model/spell.h"
#include "match/orchestration/arena.h"
#include "match/orchestration/history/replay_session.h"
#include "match/orchestration/history/replays.h"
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
  // Index 99 lies beyond the events of this turn, so all of them are applied and the shark stands
  // where the live match has it.
  CHECK(TurnHistoryManager::ComputeStateBeforeEvent(turn, 99).RequirePawn("player1_shark_2").Position == shark());

  history.StartReplay(turn.TurnNumber, {0, 99});
  CHECK(arena.game->IsReplayingHistory());
  arena.Run(0.3f);
  history.CancelReplayWithLinger();
  // The replay lingers after the cancel: it still runs after 2 seconds and must have ended after
  // 3.5.
  arena.Run(2);
  CHECK(history.IsReplaying());
  arena.Run(1.5f);
  CHECK_FALSE(arena.game->IsReplayingHistory());
  CHECK(arena.game->CurrentState()->TurnNumber == turn.TurnNumber);
}

TEST_CASE("a recorded match comes out as it was played") {
  Arena arena;
  arena.StartSolo();
  net::ReplayPayload payload{.GameId = "g", .StartState = *arena.game->CurrentState()};
  Position from = payload.StartState.RequirePawn("player1_shark_2").Position, to{from.X, from.Y + 1};
  // Two turns, one with a single move and one without plans, so States[0] is the start and
  // States[1] already has the shark on its new tile.
  payload.Turns = {{{"player1", {{.PawnId = "player1_shark_2", .TargetPosition = to}}}}, {}};
  ReplaySession replay(payload);
  CHECK(replay.TurnCount() == 2);
  CHECK(replay.States[0].RequirePawn("player1_shark_2").Position == from);
  CHECK(replay.Final().RequirePawn("player1_shark_2").Position == to);
  CHECK(replay.ResultForDisplay(1).NewState.RequirePawn("player1_shark_2").Position == to);
}

TEST_CASE("in a recorded match a destroyed tile is gone from its turn on, and there again before it") {
  Arena arena;
  arena.StartSolo();
  // A copy, so moving the shark and changing its spells leaves the running match alone.
  GameState start = *arena.game->CurrentState();
  Position tile = start.Map->EnergySpawnLocations.at(0);
  core::Pawn& miner = start.RequirePawn("player1_shark_2");
  miner.Position = tile;
  // The caster stands on the energy tile and aims at itself, so the tile under it is the one
  // destroyed.
  core::Spell blast{.Id = "blast", .SelfTarget = true, .DestroysEnergyTiles = true};
  miner.Spells = {blast};
  ReplaySession replay(
      {.GameId = "g",
       .StartState = start,
       .Turns = {
           {{"player1",
             {{.Type = core::ActionType::CastSpell, .PawnId = miner.Id, .TargetPosition = tile, .SpellId = blast.Id}}}},
           {}}});
  Replays& replays = arena.game->replays();
  replays.StartReplay(replay.StateForDisplay(0), "player1");
  arena.Run(0.5f);
  REQUIRE(replays.ReplayReady());
  // Reads the current state afresh at each call, so the same question can be put after a played
  // turn and after a jump.
  auto stands = [&] { return std::ranges::count(arena.game->CurrentState()->Map->EnergySpawnLocations, tile) > 0; };
  CHECK(stands());
  replays.ReplayEnqueueTurn(replay.ResultForDisplay(1));
  arena.RunUntil([&] { return !replays.ReplayBusy(); });
  CHECK_FALSE(stands());
  replays.ReplayJumpTo(replay.StateForDisplay(0));
  CHECK(stands());
  // The jump to state 2 must carry the loss from turn 1, although that turn is not played again on
  // the way.
  replays.ReplayJumpTo(replay.StateForDisplay(2));
  CHECK_FALSE(stands());
}

TEST_CASE("a recorded match is watched turn by turn, and from any turn on") {
  Arena arena;
  arena.StartSolo();
  ReplaySession replay({.GameId = "g", .StartState = *arena.game->CurrentState(), .Turns = {{}, {}, {}}});
  Replays& replays = arena.game->replays();
  replays.StartReplay(replay.StateForDisplay(0), "player1");
  arena.Run(0.5f);
  REQUIRE(replays.ReplayReady());
  replays.ReplayEnqueueTurn(replay.ResultForDisplay(1));
  arena.RunUntil([&] { return !replays.ReplayBusy(); });
  CHECK(arena.game->CurrentState()->TurnNumber == replay.States[1].TurnNumber);
  // Goes from turn 1 straight to turn 3, so a jump does not need the turns between to be played.
  replays.ReplayJumpTo(replay.StateForDisplay(3));
  CHECK(arena.game->CurrentState()->TurnNumber == replay.States[3].TurnNumber);
  CHECK(arena.game->CurrentState()->Map);
}
