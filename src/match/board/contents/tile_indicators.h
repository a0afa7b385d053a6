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

// A mark or an icon that swells and fades. Each one does so at its own time.
struct TilePulse : Component {
  float speed = 2;
  float minAlpha = 0.66f, maxAlpha = 1;
  float scaleAmplitude = 0;  // how much larger it grows
  FIELDS(TilePulse, speed, minAlpha, maxAlpha, scaleAmplitude)

  void Created() override;
  void Frame() override;

 private:
  Ref<engine::Graphic> _graphic;
  Vec3 _scale;
  float _phase = 0;
};

}  // namespace match
