/*
 * Checks the turning of the board that lets a player see it from their own side. Tiles are turned
 * in quarter steps from the server's frame into the view's, and plans go the opposite way before
 * they are sent. The same steps apply to facings, to a whole map and to the result of a turn,
 * whose events may be shared with other views and so must not be changed themselves.
 */
#include <doctest/doctest.h>

#include "core/model/turn_events.h"
#include "match/board/ground/position_mirror.h"

using namespace core;
using match::PositionMirror;

namespace {

// A mirror for a board of 10 by 10; the debug steps are added to the normal ones.
PositionMirror Turned(int steps, int debugSteps = 0) {
  return {.RotationSteps = steps, .DebugRotationOffset = debugSteps, .BoardWidth = 10, .BoardHeight = 10};
}

}  // namespace

TEST_CASE("tiles turn with the view, and back") {
  struct {
    int steps;
    // One step takes (x, y) to (y, 9 - x), so (2, 5) becomes (5, 7). Three steps give (9 - y, x),
    // which is (4, 2), and -1 is the same as 3. The tile (-1, -1) stands for no place and must
    // stay as it is.
    Position server, view;
  } cases[] = {{0, {2, 5}, {2, 5}}, {1, {2, 5}, {5, 7}},  {2, {0, 0}, {9, 9}},     {2, {3, 7}, {6, 2}},
               {3, {2, 5}, {4, 2}}, {-1, {2, 5}, {4, 2}}, {2, {-1, -1}, {-1, -1}}, {1, {-1, -1}, {-1, -1}}};
  for (auto [steps, server, view] : cases) {
    CAPTURE(steps);
    CHECK(Turned(steps).Apply(server) == view);
    CHECK(Turned(steps).ApplyInverse(view) == server);
  }
  // 2 + 2 steps are a full turn, which leaves nothing to do.
  CHECK_FALSE(Turned(2, 2).ShouldMirror());
}

TEST_CASE("facings turn on their own ring") {
  using enum FacingDirection;
  CHECK(Turned(1).MirrorFacing(North) == West);
  CHECK(Turned(2).MirrorFacing(East) == West);
  CHECK(Turned(3).MirrorFacing(North) == East);
  // A value outside the ring comes back unchanged.
  CHECK(Turned(2).MirrorFacing(static_cast<FacingDirection>(7)) == static_cast<FacingDirection>(7));
}

TEST_CASE("a map turns with its tiles, starts and energy") {
  MapDefinition map(3, 3);
  map.SetTile({0, 2}, TileType::Hole);
  map.SpawnPoints = {{.Position = {1, 0}, .IsKingSpawn = true}};
  map.EnergySpawnLocations = {{2, 2}};
  // The turn uses the map's own size: two steps take (x, y) to (2 - x, 2 - y). The hole moves from
  // (0, 2) to (2, 0), and its old place gets the ground from there.
  PositionMirror::RotateMapDefinitionInPlace(map, 2);
  CHECK(map.GetTile({2, 0}) == TileType::Hole);
  CHECK(map.IsWalkable({0, 2}));
  CHECK(map.SpawnPoints[0].Position == Position{1, 2});
  CHECK(map.EnergySpawnLocations[0] == Position{0, 0});
}

TEST_CASE("a turn's result turns whole: the new state and every tile that its events name") {
  TurnResult result;
  result.NewState.Pawns.push_back({.Id = "a", .Position = {1, 1}});
  result.NewState.Pawns.push_back({.Id = "hidden", .Position = Position::None});
  // Keeps the concrete type of the event, so that As can find it again below.
  auto add = [&]<class Event>(Event event) { result.Events.push_back(std::make_shared<Event>(event)); };
  MoveEvent move;
  move.From = {0, 0};
  move.To = {0, 1};
  move.Path = {{0, 0}, {0, 1}};
  SpellCastEvent cast;
  cast.TargetPosition = Position::None;
  cast.DashFromPosition = {2, 2};
  HookClashEvent clash;
  clash.From = {2, 3};
  clash.Direction = {1, 0};
  DuelEvent duel;
  duel.Position = {4, 4};
  EnemyReceivedEvent received;
  received.SpawnPosition = {3, 3};
  add(move), add(cast), add(clash), add(duel), add(received);
  // Copies the pointers, not the events. The last check reads through them, so turning has to put
  // changed copies into the result.
  TurnEvents shared = result.Events;  // by another player's view

  Turned(2).MirrorTurnResultInPlace(result);
  CHECK(result.NewState.Pawns[0].Position == Position{8, 8});
  CHECK(result.NewState.Pawns[1].Position == Position::None);
  CHECK(result.Events[0]->As<MoveEvent>()->Path == Tiles{{9, 9}, {9, 8}});
  CHECK(result.Events[1]->As<SpellCastEvent>()->TargetPosition == Position::None);
  CHECK(result.Events[1]->As<SpellCastEvent>()->DashFromPosition == Position{7, 7});
  CHECK(result.Events[2]->As<HookClashEvent>()->From == Position{7, 6});
  // A direction is turned without the board's offset: (1, 0) becomes (-1, 0), where a tile would
  // become (8, 9).
  CHECK(result.Events[2]->As<HookClashEvent>()->Direction == Position{-1, 0});
  CHECK(result.Events[3]->As<DuelEvent>()->Position == Position{5, 5});
  // Not set above, and left at (0, 0) instead of being turned to (9, 9).
  CHECK(result.Events[3]->As<DuelEvent>()->Pawn1Position == Position{0, 0});
  // This event keeps its tile as it came.
  CHECK(result.Events[4]->As<EnemyReceivedEvent>()->SpawnPosition == Position{3, 3});
  CHECK(shared[0]->As<MoveEvent>()->From == Position{0, 0});
}

TEST_CASE("plans go to the server in its frame and come back") {
  using enum ActionType;
  PlayerActions plan{.Actions = {{.Type = Move, .TargetPosition = {2, 5}},
                                 {.Type = Resurrect},
                                 {.Type = Evolve, .TargetPosition = {2, 5}}}};
  PlayerActions sent = plan;
  Turned(1).MirrorActionsInPlace(sent);
  // The inverse of one step: (2, 5) becomes (9 - 5, 2).
  CHECK(sent.Actions[0].TargetPosition == Position{4, 2});
  CHECK(sent.Actions[1].TargetPosition == Position::None);
  // The target of an evolution isn't turned, unlike that of a move.
  CHECK(sent.Actions[2].TargetPosition == Position{2, 5});
  Turned(1).UnmirrorActionsInPlace(sent);
  CHECK(sent.Actions[0].TargetPosition == plan.Actions[0].TargetPosition);
}
