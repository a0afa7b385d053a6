#pragma once

#include "match/common.h"

namespace match {

// A tile as players name it: (0, 0) of ten rows is "A10".
inline std::string PositionToChessNotation(Position tile, int boardHeight) {
  return static_cast<char>('A' + tile.X) + std::to_string(boardHeight - tile.Y);
}

}  // namespace match
