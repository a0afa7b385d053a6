#pragma once
// The kinds of a board's tiles, in rows. Files draw them, a text for each row from Y 0 on: "." ground, "#" hole,
// "~" energy, "K" and "P" where a king and pawns start, "k" and "p" for the other side.

#include <vector>

#include "core/model/map_definition.h"

namespace content {

struct TileRows : std::vector<core::TileType> {
  using vector::vector;
  TileRows(const std::vector<core::TileType>& tiles) : vector(tiles) {}
};

}  // namespace content

template <>
struct base::Describe<content::TileRows> {
  static const CustomOps ops;
  static constexpr Type Make() {
    return {.kind = Kind::Custom, .name = "tiles", .size = sizeof(content::TileRows),
            .assign = &detail::Assign<content::TileRows>, .equal = &detail::Same<content::TileRows>, .custom = &ops};
  }
};
