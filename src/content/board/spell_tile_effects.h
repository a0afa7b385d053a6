/*
 * Sorts spells and status effects into five kinds of tile effect through static functions that
 * keep no state, so an answer depends only on the arguments. An optional result is empty where no
 * kind applies.
 */
#pragma once
// What a spell does on a tile, in one word.

#include <array>
#include <optional>

#include "core/model/position.h"
#include "core/model/spell.h"

namespace content {

enum class SpellTileEffect { Neutral, Damage, Control, Support, Displacement };
ENUM(SpellTileEffect, Neutral, Damage, Control, Support, Displacement)

struct SpellTileEffects {
  static std::optional<SpellTileEffect> FromEffect(core::OptionalEffect effect);
  static SpellTileEffect Classify(const core::Spell* spell, bool isCenterTile);
  static std::optional<SpellTileEffect> SummonAuraEffect(const core::Spell& spell);
  static std::array<core::Position, 8> SummonAuraTiles(core::Position centre);
};

}  // namespace content
