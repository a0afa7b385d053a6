#pragma once
// Sets of tiles, and distances over the board.

#include <bitset>

#include "core/model/position.h"

namespace core {

inline constexpr int maxBoardSide = 32;  // states with larger boards are refused when read

// A bit for each tile that a board can have. Tiles off every board are never in it.
class TileMap {
 public:
  bool Has(Position tile) const { return IsOnBoard(tile) && _bits[Index(tile)]; }
  bool Add(Position tile) {  // false when it was already in, or never can be
    if (!IsOnBoard(tile) || _bits[Index(tile)]) return false;
    _bits[Index(tile)] = true;
    return true;
  }
  void Remove(Position tile) {
    if (IsOnBoard(tile)) _bits[Index(tile)] = false;
  }

  static bool IsOnBoard(Position tile) {
    return static_cast<unsigned>(tile.X) < maxBoardSide && static_cast<unsigned>(tile.Y) < maxBoardSide;
  }
  static std::size_t Index(Position tile) { return static_cast<std::size_t>(tile.Y * maxBoardSide + tile.X); }

 private:
  std::bitset<maxBoardSide * maxBoardSide> _bits;
};

// Tiles in the order in which they were added.
class TileSet {
 public:
  TileSet() = default;
  TileSet(std::initializer_list<Position> tiles) {
    for (Position tile : tiles) Add(tile);
  }

  bool Contains(Position tile) const {
    if (TileMap::IsOnBoard(tile)) return _map.Has(tile);
    return std::find(_tiles.begin(), _tiles.end(), tile) != _tiles.end();
  }
  // False when it was already in.
  bool Add(Position tile) {
    if (!_map.Add(tile) && Contains(tile)) return false;
    _tiles.push_back(tile);
    return true;
  }
  void Remove(Position tile) {
    if (!Contains(tile)) return;
    _map.Remove(tile);
    _tiles.erase(std::find(_tiles.begin(), _tiles.end(), tile));
  }

  std::size_t size() const { return _tiles.size(); }
  bool empty() const { return _tiles.empty(); }
  const Position* begin() const { return _tiles.begin(); }
  const Position* end() const { return _tiles.end(); }

 private:
  TileMap _map;
  base::SmallList<Position, 32> _tiles;
};

// How far every reached tile lies from a goal.
class TileDistances {
 public:
  TileDistances() { _distances.fill(unreached); }
  bool Has(Position tile) const { return TileMap::IsOnBoard(tile) && _distances[TileMap::Index(tile)] != unreached; }
  int operator[](Position tile) const { return Has(tile) ? _distances[TileMap::Index(tile)] : INT32_MAX; }
  void Set(Position tile, int distance) {
    if (TileMap::IsOnBoard(tile)) _distances[TileMap::Index(tile)] = static_cast<std::int16_t>(distance);
  }

 private:
  static constexpr std::int16_t unreached = -1;
  std::array<std::int16_t, maxBoardSide * maxBoardSide> _distances;
};

}  // namespace core
