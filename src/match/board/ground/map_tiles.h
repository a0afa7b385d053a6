#pragma once
// The tiles of a map: where they lie, and the objects that show them with their background and decorations.

#include "content/maps/map_data.h"
#include "match/common.h"

namespace engine {
class Template;
}

namespace match {

// Where the tiles of a map lie, in the space of whatever shows them, and which of them stand in front.
struct MapLattice {
  const content::MapData* map = nullptr;  // none: 10 x 10 tiles, a unit apart
  base::Vec2 framingShift;                // brings the playable part of a small puzzle into the middle

  // The middle of the board lies this far below its centre, where the tiles' upper faces are.
  static constexpr base::Vec2 CenterVisualOffset{0, 0.525f};

  int Width() const { return map ? map->width : 10; }
  int Height() const { return map ? map->height : 10; }

  base::Vec2 PositionOf(int x, int y) const;
  core::Position WorldToGrid(base::Vec2 place) const;
  base::Rect Bounds() const;  // of the middles of all tiles

  // Rows further down stand in front, and within a row those further right. Two orders between neighbours are free.
  int OrderOf(int x, int y) const { return 3 * (x + Width() * (Height() - y)); }

  // On the theme's own lattice, between tiles too.
  base::Vec2 Point(float x, float y) const;
  base::Vec2 Centre() const;

 private:
  base::Vec2 Offset() const;
};

class MapTiles {
 public:
  // Where the objects go, and which orders they take.
  struct Place {
    Ref<Object> parent;
    Name sortingLayer;
    int baseSortingOrder = 0;
  };
  struct Replacement {
    Position tile;
    const content::TileTypeData* look;
  };
  explicit MapTiles(const MapLattice& lattice) : _lattice(lattice) {}

  void Build(const Place& place);  // anew, from the lattice's map

  // Tower defence: an energy tile gives way to another look, which stays until `Forget`. Nothing happens where a map
  // has none.
  void Replace(Position tile);
  bool IsReplaced(Position tile) const { return FindReplacement(tile) != nullptr; }
  void Forget() { _replaced.clear(); }
  const std::vector<Replacement>& Replacements() const { return _replaced; }

  // Fades the energy tile out over what replaces it. Whoever runs it calls `Replace` in the end.
  Sequence FadeOut(Position tile, float seconds) const;

  int OrderOf(Position tile) const;

 private:
  const content::TileTypeData* FindReplacement(Position tile) const;
  const content::TileTypeData* LookOf(Position tile) const;
  const content::TileTypeData* LookAfterDestruction(Position tile) const;
  Object* FindTile(Position tile) const;
  void Dress(Object& object, Position tile, const content::TileTypeData& look) const;
  void AddBackground() const;
  void AddDecoration(std::size_t index) const;

  const MapLattice& _lattice;
  Place _place;
  std::vector<Replacement> _replaced;
};

}  // namespace match
