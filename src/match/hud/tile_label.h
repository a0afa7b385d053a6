#pragma once

#include "match/common.h"

namespace match {

// A tile as players name it: "A10" is the top left one of ten rows.
inline std::string PositionToChessNotation(Position tile, int boardHeight) {
  return static_cast<char>('A' + tile.X) + std::to_string(boardHeight - tile.Y);
}

}  // namespace match
