#pragma once
// Writes on each tile the name that the planned actions and the history give it.

#include "match/board/board_grid.h"

namespace match {

class CoordinateOverlay {
 public:
  CoordinateOverlay(Object& board, const BoardGrid& grid, const BoardLook& look) : _board(board), _grid(grid), _look(look) {}

  bool CoordOverlayVisible() const { return _isVisible; }
  void ToggleCoordinateOverlay() { _isVisible ? HideCoordinateOverlay() : ShowCoordinateOverlay(); }
  void ShowCoordinateOverlay();
  void HideCoordinateOverlay();

 private:
  Object& _board;
  const BoardGrid& _grid;
  const BoardLook& _look;
  std::vector<Ref<Object>> _labels;
  bool _isVisible = false;
};

}  // namespace match
