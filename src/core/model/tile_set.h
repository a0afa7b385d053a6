#pragma once
// Tiles in the order in which they were added, with a bitmap over the board for the question "is it in?".

#include <bitset>

#include "core/model/position.h"

namespace core {

inline constexpr int maxBoardSide = 32;  // states with larger boards are refused when read

class TileSet {
 public:
  TileSet() = default;
  TileSet(std::initializer_list<Position> tiles) {
    for (Position tile : tiles) Add(tile);
  }

  bool Contains(Position tile) const {
    if (OnBoard(tile)) return _map[Index(tile)];
    return std::find(_tiles.begin(), _tiles.end(), tile) != _tiles.end();
  }
  // False when it was already in.
  bool Add(Position tile) {
    if (Contains(tile)) return false;
    if (OnBoard(tile)) _map.set(Index(tile));
    _tiles.push_back(tile);
    return true;
  }
  void Remove(Position tile) {
    if (!Contains(tile)) return;
    if (OnBoard(tile)) _map.reset(Index(tile));
    _tiles.erase(std::find(_tiles.begin(), _tiles.end(), tile));
  }

  std::size_t size() const { return _tiles.size(); }
  bool empty() const { return _tiles.empty(); }
  const Position* begin() const { return _tiles.begin(); }
  const Position* end() const { return _tiles.end(); }

  static bool OnBoard(Position tile) {
    return static_cast<unsigned>(tile.X) < maxBoardSide && static_cast<unsigned>(tile.Y) < maxBoardSide;
  }
  static std::size_t Index(Position tile) { return static_cast<std::size_t>(tile.Y * maxBoardSide + tile.X); }

 private:
  std::bitset<maxBoardSide * maxBoardSide> _map;
  base::SmallList<Position, 32> _tiles;
};

// How far every reached tile lies from a goal.
class TileDistances {
 public:
  TileDistances() { _distances.fill(unreached); }
  bool Has(Position tile) const { return TileSet::OnBoard(tile) && _distances[TileSet::Index(tile)] != unreached; }
  int operator[](Position tile) const { return Has(tile) ? _distances[TileSet::Index(tile)] : INT32_MAX; }
  void Set(Position tile, int distance) {
    if (TileSet::OnBoard(tile)) _distances[TileSet::Index(tile)] = static_cast<std::int16_t>(distance);
  }

 private:
  static constexpr std::int16_t unreached = -1;
  std::array<std::int16_t, maxBoardSide * maxBoardSide> _distances;
};

}  // namespace core
