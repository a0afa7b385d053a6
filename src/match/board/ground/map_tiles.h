#pragma once
// The objects that show a map: its tiles, its background and its decorations.

#include "match/board/ground/map_lattice.h"
#include "match/common.h"

namespace engine {
class Template;
}

namespace match {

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
