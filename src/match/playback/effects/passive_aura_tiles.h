#pragma once

#include "core/model/spell.h"
#include "core/model/position.h"

namespace match {

// Where a passive spell reaches around its bearer, whose own tile is left out. Also tiles beyond the board.
std::vector<core::Position> GetPassiveAuraTiles(const core::Spell& spell, core::Position bearer);

}  // namespace match
