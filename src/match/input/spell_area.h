#pragma once
// Where a spell strikes, drawn on the tiles: icons of what it does there, or tinted marks without them.

#include "core/planning/forecast.h"
#include "match/orchestration/planning/tile_marks.h"

namespace match {

class BoardGrid;

// Those that exist; a hole only if it is aimed at.
core::Tiles PreviewTiles(const core::Tiles& tiles, Position target, const GameState& state);

struct AimedSpell {
  const core::Spell& spell;
  const Pawn& caster;
  Position from, target;
  const core::ForeseenCast* foreseen = nullptr;  // what comes of it, if the rules were asked

  static AimedSpell In(const core::Forecast& forecast, const core::Spell& spell, const Pawn& caster, Position target);
};
struct AreaMark {
  Position tile;
  content::TileIndicator look;
};
std::vector<AreaMark> SpellAreaMarks(const AimedSpell& aimed, const GameState& state, const BoardGrid* grid);

// The marks' order counts from that of their kind.
void MarkSpellArea(TileMarks& marks, const AimedSpell& aimed, const GameState& state, int boost);

}  // namespace match
