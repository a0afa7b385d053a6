#pragma once
// A tile of the board.

#include <algorithm>
#include <cstdint>
#include <string>

#include "base/small_list.h"

namespace core {

struct Position {
  int X = 0;
  int Y = 0;
  FIELDS(Position, X, Y)

  // Off the board on purpose: an action without a target, a pawn hidden from the viewer.
  static const Position None;
  bool IsNone() const { return X < 0 || Y < 0; }

  int DistanceTo(Position other) const { return Bounded(Gap(X, other.X) + Gap(Y, other.Y)); }
  int ChebyshevDistance(Position other) const { return Bounded(std::max(Gap(X, other.X), Gap(Y, other.Y))); }
  std::string ToString() const;  // "(3, 7)"

  // Quarter turns inside a grid. Odd turns can only be undone on square grids.
  static Position Rotate(Position position, int steps, int gridWidth, int gridHeight);
  static Position RotateInverse(Position position, int steps, int gridWidth, int gridHeight);

  friend bool operator==(Position, Position) = default;
  friend Position operator+(Position a, Position b) { return {Wrap(a.X, b.X, 1), Wrap(a.Y, b.Y, 1)}; }
  friend Position operator-(Position a, Position b) { return {Wrap(a.X, b.X, -1), Wrap(a.Y, b.Y, -1)}; }

 private:
  static std::int64_t Gap(std::int64_t a, std::int64_t b) { return a < b ? b - a : a - b; }
  static int Bounded(std::int64_t distance) { return static_cast<int>(std::min<std::int64_t>(distance, INT32_MAX)); }
  static int Wrap(std::int64_t a, std::int64_t b, int sign) { return static_cast<int>(a + sign * b); }
};

inline constexpr Position Position::None{-1, -1};

// The neighbours of a tile in the order in which every search and rule visits them.
inline constexpr Position directions[4] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}};

// The tiles of a path or an area, in order.
using Tiles = base::SmallList<Position, 14>;

}  // namespace core
