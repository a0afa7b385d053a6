/*
 * Fits a spell's visual in among what stands on its tile. A visual is ordered either as a whole by
 * its plane or piece by piece by the names of its children; both ways count from the order of the
 * pawn's body there. Tint and ducking are independent of that order, and no state is kept here.
 */
#include "match/playback/spells/visual_placement.h"

#include "base/text.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_effects.h"

namespace match::playback {
namespace {

using content::SpellVisualPlane, engine::Inactive;

// Relative to the pawn of the tile; the first name that fits counts.
struct Piece {
  std::string_view name;
  int order;
};
// The name "insidegradient" contains "side", so it has to stand before it: otherwise such a piece
// would get 2 instead of -998 and cover the pawn.
constexpr Piece pieces[] = {{"insidegradient", -998}, {"front", 3}, {"side", 2}, {"tileindicator", -999}};
constexpr int backPiece = -997;

int OrderOfPiece(std::string_view name) {
  std::string lower = base::Lower(name);
  for (const Piece& piece : pieces)
    if (lower.find(piece.name) != lower.npos) return piece.order;
  return backPiece;
}

}  // namespace

int ComputeVisualSortingOrder(int pawnSortingOrder, SpellVisualPlane plane) {
  switch (plane) {
    case SpellVisualPlane::Foreground: return pawnSortingOrder + 100;
    case SpellVisualPlane::BehindPawn: return pawnSortingOrder - 1;
    case SpellVisualPlane::AboveEtat: return pawnSortingOrder + 160;
    default: return pawnSortingOrder - 100;
  }
}

void ApplyVisualTint(Object& visual, Color tint) {
  if (tint == Color{}) return;
  // Skeletons have their colour replaced, sprites have it multiplied, so a second call changes
  // only sprites: 0.5 on white gives 0.5, then 0.25.
  for (auto* skeleton : visual.AllInChildren<engine::SkeletonGraphic>(Inactive::Include)) skeleton->color = tint;
  for (auto* sprite : visual.AllInChildren<engine::SpriteRenderer>(Inactive::Include))
    sprite->color = sprite->color * tint;
}

// The board must be there, since its grid names the layer.
void ApplyPerChildPositionSorting(const Stage& stage, Object& visual, Position tile) {
  Name layer = stage.board()->grid().GetTileSortingLayerName();
  for (auto* graphic : visual.AllInChildren<engine::Graphic>(Inactive::Include)) {
    graphic->sortingLayer = layer;
    graphic->sortingOrder = stage.OrderAt(tile) + OrderOfPiece(graphic->object().Name());
  }
}

void DuckEffectsUnderVisual(const Stage& stage, SpellVisualPlane plane, Position tile, float seconds) {
  if (plane == SpellVisualPlane::Foreground && stage.board())
    stage.board()->effects().DuckEffectDisplaysAt(tile, seconds);
}

}  // namespace match::playback
