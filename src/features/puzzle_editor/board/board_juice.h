#pragma once
// Every edit draws the board anew. So that the author sees what it did, what differs from the last time moves: tiles
// drop and fall, pawns land and bounce.

#include <map>

#include "features/common.h"
#include "features/puzzle_editor/draft/puzzle_draft.h"

namespace match {
class BoardRenderer;
class MapManager;
}  // namespace match

namespace features {

class EditorBoardJuice {
 public:
  explicit EditorBoardJuice(Component& owner) : _owner(owner) {}  // of its sequences

  void BeforeMapReload(const core::PuzzleData& puzzle, match::MapManager& map);
  void AfterMapReload(const core::PuzzleData& puzzle, const match::MapManager& map);
  void AfterPawnRender(const core::PuzzleData& puzzle, const core::GameState& state, match::BoardRenderer& board);
  void Reset();  // the next time nothing moves

 private:
  using Slot = std::tuple<bool /*isPlayer*/, int, int>;
  struct Signature {
    std::string champion, levelAndStates;
  };
  bool CanCompare(const core::PuzzleData& puzzle) const;
  static std::map<Slot, Signature> SignaturesOf(const core::PuzzleData& puzzle);

  Component& _owner;
  std::vector<core::TileType> _previousTiles;
  int _previousWidth = 0;
  std::optional<std::map<Slot, Signature>> _previousPawns;
};

// The object that shows the tile at this index of the puzzle's list; none for a hole.
Object* EditorTileObject(const match::MapManager& map, std::size_t index);

}  // namespace features
