#pragma once
// A spell without an authored scene is cast straight ahead: once into the void, once onto dummies.

#include "content/pawns/pawn_so.h"
#include "core/model/game_state.h"

namespace features {

struct PreviewLayout {
  core::Position caster, target;
  float halfWidth = 0, halfHeight = 0;  // in cells
  friend bool operator==(const PreviewLayout&, const PreviewLayout&) = default;
};

int AoeRadius(const core::Spell& spell);
PreviewLayout ComputePreviewLayout(const core::Spell& spell, int boardSize, int maxReach);
std::vector<core::Position> LayoutFocus(const PreviewLayout& layout, int boardSize);

// The caster is its first pawn.
core::GameState BuildPreviewState(const content::PawnSO& champion, const core::Spell& spell,
                                  const PreviewLayout& layout, const core::MapDefinition& map, bool withDummies);

}  // namespace features
