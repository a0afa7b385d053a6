#pragma once

#include "core/model/puzzle_data.h"

// As small as a puzzle can be that is published.
inline core::PuzzleData SmallPuzzle(const std::string& id, const std::string& name) {
  return {.PuzzleId = id,
          .DisplayName = name,
          .GridWidth = 3,
          .GridHeight = 1,
          .Tiles = {3, core::TileType::Normal},
          .PlayerPawns = {{"sakor", {0, 0}}},
          .EnemyPawns = {{"king", {2, 0}}},
          .BestSolutionTurns = 3,
          .BestSolution = {{}, {}, {}}};
}
