/*
 * Formats tiles and turns them by quarters inside a grid.
 */
#include "core/model/position.h"

namespace core {
namespace {
// The remainder of a negative number is negative in C++, hence the added 4: -1 becomes 3.
int QuarterTurns(int steps) { return (steps % 4 + 4) % 4; }
}  // namespace

std::string Position::ToString() const { return "(" + std::to_string(X) + ", " + std::to_string(Y) + ")"; }

Position Position::Rotate(Position position, int steps, int gridWidth, int gridHeight) {
  auto [x, y] = position;
  switch (QuarterTurns(steps)) {
    case 1: return {y, gridWidth - 1 - x};
    case 2: return {gridWidth - 1 - x, gridHeight - 1 - y};
    case 3: return {gridHeight - 1 - y, x};
    default: return position;
  }
}

Position Position::RotateInverse(Position position, int steps, int gridWidth, int gridHeight) {
  // On an 8 by 8 grid one step takes (1, 2) to (2, 6), and the three steps used here bring it
  // back.
  return Rotate(position, 4 - QuarterTurns(steps), gridWidth, gridHeight);
}

}  // namespace core
