#pragma once
// Writes on each tile the name that the planned actions and the history give it.

#include "match/board/board_grid.h"

namespace match {

class BoardRenderer;

// A tile as players name it: (0, 0) of ten rows is "A10".
inline std::string PositionToChessNotation(Position tile, int boardHeight) {
  return static_cast<char>('A' + tile.X) + std::to_string(boardHeight - tile.Y);
}

class CoordinateOverlay {
 public:
  CoordinateOverlay(Object& board, const BoardGrid& grid, const BoardLook& look)
      : _board(board), _grid(grid), _look(look) {}

  bool CoordOverlayVisible() const { return _isVisible; }
  void ToggleCoordinateOverlay() { _isVisible ? HideCoordinateOverlay() : ShowCoordinateOverlay(); }
  void ShowCoordinateOverlay();
  void HideCoordinateOverlay();
  void Refresh();  // for another ground

 private:
  Object& _board;
  const BoardGrid& _grid;
  const BoardLook& _look;
  std::vector<Ref<Object>> _labels;
  bool _isVisible = false;
};

// Beside a button: names the tiles of the board, or stops doing so.
struct CoordOverlayButton : Component {
  Ref<BoardRenderer> boardRenderer;  // none: the first in the world
  Ref<Object> iconShow, iconHide;    // what a click will do
  FIELDS(CoordOverlayButton, (boardRenderer, engine::MayMiss), iconShow, iconHide)

  void Started() override;

 private:
  void ShowIcon();
};

}  // namespace match
