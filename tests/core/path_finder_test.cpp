/*
 * Checks the tiles, routes and distances PathFinder works out on small boards. Board turns drawn
 * rows into a GameState through the scenario reader, and Text runs tiles together into one string,
 * so a comparison covers their order too. The last test holds GetMoveTiles and CanMoveTo against
 * each other on random matches.
 */
#include <doctest/doctest.h>

#include "core/rules/path_finder.h"
#include "core/scenario/scenario.h"
#include "random_match.h"

using namespace core;

namespace {

GameState Board(std::string rows) { return ScenarioRun(ReadScenarios("=== board\n" + rows).at(0)).State(); }

std::string Text(const Tiles& tiles) {
  std::string text;
  for (Position tile : tiles) text += tile.ToString();
  return text;
}

}  // namespace

TEST_CASE("a pawn reaches the tiles within its mobility by ways round holes, never its own") {
  GameState open;
  // Four tiles lie one step away and eight lie two steps away; the start itself is left out.
  CHECK(PathFinder::GetReachableTiles(open, {5, 5}, 2).size() == 12);
  CHECK_FALSE(PathFinder::GetReachableTiles(open, {5, 5}, 2).Contains({5, 5}));
  CHECK(PathFinder::GetReachableTiles(open, {5, 5}, 0).empty());

  GameState walled = Board("| A # . |\n| . # . |\n| . . . |\n");
  // The way round the holes goes down the left side, along the bottom and up the right: six steps,
  // so five fall short.
  CHECK_FALSE(PathFinder::GetReachableTiles(walled, {0, 0}, 5).Contains({2, 0}));
  CHECK(PathFinder::GetReachableTiles(walled, {0, 0}, 6).Contains({2, 0}));
  // (1, 0) is a hole, so blocking (0, 1) closes the only way out.
  TileSet blocked{{0, 1}};
  CHECK(PathFinder::GetReachableTiles(walled, {0, 0}, 6, &blocked).empty());
}

TEST_CASE("a pawn may jump to its own bomb marks, however far") {
  GameState state = Board(
      "| A b . . # . |\nA Mobility=1\n  jump MovesToBombMarks=true\n"
      "state BombMarks=A:3,0;A:3,0;A:0,0;A:4,0;b:5,0\n");
  Pawn& pawn = state.Pawns[0];
  // A's double mark at (3, 0) counts once. Its marks on its own tile and on the hole at (4, 0)
  // drop out, and so does b's mark at (5, 0).
  CHECK(Text(PathFinder::GetBombMarkMoveTiles(state, pawn)) == "(3, 0)");
  CHECK(PathFinder::IsBombMarkMove(state, pawn, {3, 0}));
  TileSet tiles = PathFinder::GetMoveTiles(state, pawn);
  // Mobility=1 gives (1, 0), although b stands there; the mark adds (3, 0).
  CHECK(Text({tiles.begin(), tiles.end()}) == "(1, 0)(3, 0)");
  pawn.StatusEffects = {{.Type = StatusEffectType::Stun}};
  CHECK(PathFinder::GetMoveTiles(state, pawn).empty());
}

TEST_CASE("routes: down, up, right, left on ties; none without a way; straight ones ignore the ground") {
  GameState state = Board("| . . . |\n| . # . |\n| . . . |\n");
  // Both ways round the hole take four steps; down is tried before right.
  CHECK(Text(*PathFinder::FindBfsPath(state, {0, 0}, {2, 2})) == "(0, 0)(0, 1)(0, 2)(1, 2)(2, 2)");
  CHECK(Text(*PathFinder::FindBfsPath(state, {1, 1}, {1, 1})) == "(1, 1)");
  CHECK_FALSE(PathFinder::FindBfsPath(Board("| . # . |\n"), {0, 0}, {2, 0}));
  // All steps along x come first, then those along y.
  CHECK(Text(PathFinder::BuildStraightPath({2, 5}, {4, 3})) == "(2, 5)(3, 5)(4, 5)(4, 4)(4, 3)");
}

TEST_CASE("leaps have a shortest and a longest length") {
  GameState state;
  TileDistances leaps = PathFinder::GetLeapBfsDistances(state, {5, 5}, 2, 3);
  CHECK(leaps[{5, 7}] == 1);
  // One step is shorter than the shortest leap, so it takes two, such as 3 down and 2 up.
  CHECK(leaps[{5, 6}] == 2);
  // Ten steps away: three leaps cover at most 9.
  CHECK(leaps[{0, 0}] == 4);
  CHECK_FALSE(leaps.Has({10, 5}));
  CHECK(PathFinder::GetLeapBfsDistances(state, {5, 5}, 0, 1'000'000'000).Has({9, 9}));
}

TEST_CASE("a pawn can move to exactly its move tiles") {
  for (unsigned seed = 1; seed <= 100; ++seed) {
    GameState state = RandomMatch(seed).State();
    for (const Pawn& pawn : state.Pawns) {
      TileSet tiles = PathFinder::GetMoveTiles(state, pawn);
      // Runs from -1 to Width() so that the ring of tiles just outside the board is asked about as
      // well.
      for (int x = -1; x <= state.Width(); ++x)
        for (int y = -1; y <= state.Height(); ++y)
          if (PathFinder::CanMoveTo(state, pawn, {x, y}) != tiles.Contains({x, y}))
            FAIL_CHECK(seed << ": " << pawn.Id.Text() << " to " << Position{x, y}.ToString());
    }
  }
}
