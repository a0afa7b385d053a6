#pragma once
// Marks on single tiles of a board.

#include "content/board/tile_indicators.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/board_grid.h"

namespace match {

class TileIndicators {
 public:
  TileIndicators(Component& board, const BoardGrid& grid) : _board(board), _grid(grid) {}

  // None for a mark without a picture. It belongs to the caller.
  Object* SpawnTileIndicator(Position tile, const content::TileIndicator& indicator);
  void HighlightTile(Position tile, Color color, float seconds);  // fades

 private:
  Component& _board;
  const BoardGrid& _grid;
};

}  // namespace match
