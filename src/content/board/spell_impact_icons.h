#pragma once
// While a spell is aimed: what will happen on each tile, as a small icon.

#include <functional>

#include "content/board/tile_indicators.h"
#include "core/model/game_state.h"

namespace core {
struct ForeseenCast;
}

namespace content {

struct SpellImpactTile {
  core::Position Tile;
  SpriteId Sprite;
  base::Color Color;
};

struct SpellImpactIcons {
  using ToWorld = std::function<base::Vec2(core::Position)>;

  // One icon a tile, in the order in which they were found. Nothing without a usable set of icons. `tiles` is the
  // spell's area; the state and `toWorld` may be missing. Where somebody is seen, the icon tells what the rules foresee
  // for him; elsewhere it tells what threatens whoever comes.
  static std::optional<std::vector<SpellImpactTile>> Build(const TileIndicatorBank* bank, const core::Spell* spell,
                                                           core::Position casterPosition, core::Position targetPosition,
                                                           const core::Tiles* tiles, const core::GameState* state,
                                                           base::Name casterPlayerId, const ToWorld& toWorld = nullptr,
                                                           const core::ForeseenCast* foreseen = nullptr);
};

}  // namespace content
