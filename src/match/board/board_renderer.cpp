/*
 * Owns the helpers that draw a match and passes the work on to them. They are built together on
 * first use, and the accessors hand them out. `RenderBoard` clears and draws a whole `GameState`,
 * `ResetForResolution` drops only previews and plans, and `Late` keeps names, outlines and
 * overlaps following. Delayed spells and bomb marks are not part of `ClearBoard`; they are cleared
 * when the board is destroyed.
 */
#include "match/board/board_renderer.h"

#include "engine/graphics/sprite_renderer.h"
#include "engine/objects/world.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/contents/coordinate_overlay.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/contents/planned_views.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/overlaps.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_highlights.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/board/pawns/pawn_names.h"

namespace match {

FIELDS_OF(BoardRenderer, mapManager, cellSize, gridOffset, groundTilemap, groundTile, pawnPrefab, pawnIndicatorPrefab,
          auraSilverPrefab, auraGoldPrefab, etatInGamePrefab, zombieAuraVFXPrefab, indicatorInnerScales,
          zombieAuraOffset, zombieAuraSortingOffset, outlineColor, outlineScale, player1Color, player2Color,
          player3Color, player4Color, player1IndicatorColor, player2IndicatorColor, player3IndicatorColor,
          player4IndicatorColor, showPawnNames, pawnNameFont, pawnNameFontSize, pawnNameColor, pawnNameBaseY,
          pawnNameRaisedY, pawnNameSortingOffset, overflowCircleSprite, hourglassSprite, circleBadgeSprite,
          effectBadgeScale, effectBadgeTextScale, effectBadgeFontSize, energyPickupPrefab, coordOverlayBlackPrefab,
          coordOverlayWhitePrefab, evolveIcon, resurrectIcon)

struct BoardRenderer::Parts {
  // `_parts` is still empty while this runs. A helper that is given the board must not call the
  // board's accessors from its constructor, since `parts()` would then start building a second
  // set, without end.
  explicit Parts(BoardRenderer& board)
      : look(board),
        grid(look),
        sides(look),
        maker(board.object(), grid, sides, look),
        pawns(maker, sides),
        animations(pawns),
        effects(pawns, maker),
        highlights(board.object(), pawns, sides, look),
        names(pawns),
        overlaps(pawns, grid),
        tiles(board, grid),
        plans(pawns, maker, tiles, sides),
        auras(board, pawns, tiles),
        orbs(board.object(), pawns, grid, look),
        delayedSpells(board),
        bombMarks(board, grid, sides),
        icons(board.object(), pawns, grid),
        coordinates(board.object(), grid, look) {}

  // Members are built in this order, whatever the initializer list says, and destroyed in reverse.
  // Each may take references only to those above it: `pawns` needs `maker` and `sides`, `plans`
  // needs `tiles`, and `auras` needs both `pawns` and `tiles`. Moving one up can hand it something
  // not yet built.
  const BoardLook& look;
  BoardGrid grid;
  BoardSides sides;
  PawnMaker maker;
  BoardPawns pawns;
  PawnAnimations animations;
  PawnEffects effects;
  PawnHighlights highlights;
  PawnNames names;
  Overlaps overlaps;
  TileIndicators tiles;
  PlannedViews plans;
  AuraZones auras;
  EnergyOrbs orbs;
  DelayedSpellVisuals delayedSpells;
  BombMarks bombMarks;
  ActionPreviewIcons icons;
  CoordinateOverlay coordinates;
};

// Both are defined here, below `Parts`, because destroying the owned pointer needs the complete
// type.
BoardRenderer::BoardRenderer() = default;
BoardRenderer::~BoardRenderer() = default;

// Builds the set at the first call and returns the same one after that, so any accessor can be the
// first to be used.
BoardRenderer::Parts& BoardRenderer::parts() {
  if (!_parts) _parts = std::make_unique<Parts>(*this);
  return *_parts;
}

BoardGrid& BoardRenderer::grid() { return parts().grid; }
BoardSides& BoardRenderer::sides() { return parts().sides; }
PawnMaker& BoardRenderer::maker() { return parts().maker; }
BoardPawns& BoardRenderer::pawns() { return parts().pawns; }
PawnAnimations& BoardRenderer::animations() { return parts().animations; }
PawnEffects& BoardRenderer::effects() { return parts().effects; }
PawnHighlights& BoardRenderer::highlights() { return parts().highlights; }
PawnNames& BoardRenderer::names() { return parts().names; }
PlannedViews& BoardRenderer::plans() { return parts().plans; }
AuraZones& BoardRenderer::auras() { return parts().auras; }
TileIndicators& BoardRenderer::tiles() { return parts().tiles; }
EnergyOrbs& BoardRenderer::orbs() { return parts().orbs; }
DelayedSpellVisuals& BoardRenderer::delayedSpells() { return parts().delayedSpells; }
BombMarks& BoardRenderer::bombMarks() { return parts().bombMarks; }
ActionPreviewIcons& BoardRenderer::icons() { return parts().icons; }
CoordinateOverlay& BoardRenderer::coordinates() { return parts().coordinates; }

const MatchInfo& BoardRenderer::match() { return sides().match(); }

// The sides and the map manager each get the match, as the ground is drawn by the manager; a board
// without one skips that half.
void BoardRenderer::SetMatch(const MatchInfo& match) {
  sides().SetMatch(match);
  if (mapManager) mapManager->SetMatch(match);
}

// Clearing comes first, as the helpers then draw the state anew. With `skipGround` the old ground
// stays, because `ClearBoard` does not touch it. Pawns are drawn before the orbs and auras, which
// work with the pawns helper.
void BoardRenderer::RenderBoard(const GameState& state, bool skipGround) {
  ClearBoard();
  if (!skipGround) RenderGround(state);
  coordinates().Refresh();
  pawns().Render(state);
  orbs().Render(state);
  delayedSpells().RenderDelayedSpellVisuals(state);
  bombMarks().RenderBombMarks(state);
  auras().RefreshAuraZoneIndicators(state);
}

void BoardRenderer::RenderGround(const GameState& state) {
  // A map in force draws its own ground. The tiles below are only for a board without one, where
  // `GridToWorld` takes its square-cell path.
  if (mapManager && mapManager->CurrentMap()) return mapManager->GenerateMap();
  if (!groundTilemap || !groundTile) return;
  // `ClearBoard` leaves the ground alone, so old cells go here, or each render would stack another
  // layer.
  groundTilemap->ClearChildren();
  for (int x = 0; x < state.BoardWidth; ++x)
    for (int y = 0; y < state.BoardHeight; ++y) {
      Object& cell = groundTilemap->AddChild("Tile");
      cell.transform().SetPosition(grid().GridToWorld({x, y}));
      cell.Add<engine::SpriteRenderer>().sprite = groundTile;
    }
}

void BoardRenderer::ClearBoard() {
  // The highlights let go of their pawns before the pawns themselves are cleared.
  highlights().Forget();
  plans().Clear();
  pawns().Clear();
  orbs().Clear();
  icons().ClearAllActionPreviewIcons();
  auras().ClearAuraZoneIndicators();
}

// Pawns and orbs stay, unlike in `ClearBoard`. Only the action icons go and the plans are reset,
// while the orbs are put behind the pawns.
void BoardRenderer::ResetForResolution() {
  icons().ClearAllActionPreviewIcons();
  plans().ResetForResolution();
  orbs().SetOrbSortingBehindPawns(true);
}

void BoardRenderer::Late() {
  // The input may turn up later than the board, so it is looked for each frame until the names
  // follow one; after that the search stops.
  if (showPawnNames && !names().IsFollowing())
    if (auto* input = world().Find<PlanningInput>()) names().Follow(*input);
  highlights().FollowOutlined();
  // Overlaps have no accessor and are reached through `parts()`.
  parts().overlaps.Follow();
}

// These outlast single states, so they stand beside the board.
void BoardRenderer::Destroyed() {
  // A board that was never used has nothing to clear. Without this test the accessors below would
  // build the whole set during destruction.
  if (!_parts) return;
  delayedSpells().ClearAllDelayedSpellVisuals();
  bombMarks().ClearBombMarks();
}

}  // namespace match
