/*
 * Puts visuals of spells on tiles after a delay and takes them away when their duration is over.
 * Show and SpawnDelayImpactAroundVisuals start a sequence per visual or tile and return at once
 * with the time until the last one ends, so a caller can plan its own waiting. The sequences wait,
 * then meet in Spawn, which plays the sound, creates the object through the stage, tints it,
 * orders it and sets its end. They hold pointers to the visuals, which must stay valid until then.
 */
#include "match/playback/spells/visual_spawner.h"

#include "base/log.h"
#include "base/text.h"
#include "content/device/art.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_maker.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using content::SpellVisualPlane, engine::Inactive, engine::Seconds;

// Relative to the pawn of the tile; the first name that fits counts.
struct Piece {
  std::string_view name;
  int order;
};
// Entries are tried from left to right: "InsideGradientFront" gives -998 although "side" and
// "front" fit as well. A name that fits none gets -997, one above the gradient and still far
// behind the pawn.
constexpr Piece pieces[] = {{"insidegradient", -998}, {"front", 3}, {"side", 2}, {"tileindicator", -999}};
constexpr int backPiece = -997;

int OrderOfPiece(std::string_view name) {
  std::string lower = base::Lower(name);
  for (const Piece& piece : pieces)
    if (lower.find(piece.name) != lower.npos) return piece.order;
  return backPiece;
}

// For a visual of several pieces that stand before and behind the pawn of the tile: their names say where.
void ApplyPerChildPositionSorting(const Stage& stage, Object& visual, Position tile) {
  // Uses the board without asking, so Spawn makes sure of it before it comes here.
  Name layer = stage.board()->grid().GetTileSortingLayerName();
  for (auto* graphic : visual.AllInChildren<engine::Graphic>(Inactive::Include)) {
    graphic->sortingLayer = layer;
    graphic->sortingOrder = stage.OrderAt(tile) + OrderOfPiece(graphic->object().Name());
  }
}

// A visual in front of pawns hides their badges unless they step aside.
void DuckEffectsUnderVisual(const Stage& stage, SpellVisualPlane plane, Position tile, float seconds) {
  if (plane == SpellVisualPlane::Foreground && stage.board())
    stage.board()->effects().DuckEffectDisplaysAt(tile, seconds);
}

std::string TextOf(Vec3 place) { return base::Format("({0:0.00}, {1:0.00}, {2:0.00})", place.x, place.y, place.z); }

}  // namespace

Sequence VisualSpawner::SpawnVisualAtPosition(const Visual* visual, Position tile, FacingDirection facing,
                                              float timeOffset) {
  // With a delay of 0.5 and an offset of 0.2 there are 0.3 seconds left; an offset of 0.8 gives
  // zero, and the visual appears at once.
  float delay = std::max(visual->delay - timeOffset, 0.0f);
  base::LogInfo(base::Format("[SpawnVisual] phase={0}, facing={1}, grid={2}, delay={3}, duration={4}",
                             base::NameOf(visual->phase), base::NameOf(facing), tile.ToString(), delay,
                             visual->duration));
  if (delay > 0) co_await Seconds(delay);
  content::TemplateId source = visual->Get(facing);
  base::LogInfo(
      source ? base::Format("[SpawnVisual] Instantiating '{0}' (facing={1}) at worldPos={2}, grid={3}, duration={4}",
                            source.Text(), base::NameOf(facing), TextOf(_stage.PlaceOf(tile)), tile.ToString(),
                            visual->duration)
             : base::Format("[SpawnVisual] prefab is NULL for facing={0}", base::NameOf(facing)));
  Spawn(*visual, tile, facing, visual->perChildPositionSorting);
}

// The given delay replaces the visual's own, and the visual is ordered by its plane even if
// perChildPositionSorting is set.
Sequence VisualSpawner::SpawnVisualAfterDelay(const Visual* visual, Position tile, FacingDirection facing,
                                              float delay) {
  if (delay > 0) co_await Seconds(delay);
  Spawn(*visual, tile, facing, false);
}

Sequence VisualSpawner::SpawnDelayImpactAroundAtTile(const Visual* visual, Position tile, FacingDirection facing,
                                                     float delay) {
  if (delay > 0) co_await Seconds(delay);
  Spawn(*visual, tile, facing, visual->perChildPositionSorting);
}

void VisualSpawner::Spawn(const Visual& visual, Position tile, FacingDirection facing, bool sortsPieces) {
  // The sound comes before the object, so a visual that yields no object is still heard.
  ui::SoundManager::Instance().PlayVisualSound(visual);
  Object* shown = _stage.ReplayInstantiate(content::Load(visual.Get(facing)), _stage.PlaceOf(tile));
  if (!shown) return;
  ApplyVisualTint(*shown, visual.tint);
  // Without a board a visual of several pieces is ordered by its plane too, starting from the 1000
  // that OrderAt then gives.
  if (sortsPieces && _stage.board()) {
    ApplyPerChildPositionSorting(_stage, *shown, tile);
  } else {
    content::SpellVisualPlane plane = visual.GetPlane(facing);
    SetRenderersOrder(shown, ComputeVisualSortingOrder(_stage.OrderAt(tile), plane));
    DuckEffectsUnderVisual(_stage, plane, tile, visual.duration);
  }
  // Lets DestroyTimedObjects remove the visual early; otherwise it goes by itself when its
  // duration is over.
  _stage.TrackForCleanup(*shown);
  engine::DestroyAfter(shown, visual.duration);
}

float VisualSpawner::SpawnDelayImpactAroundVisuals(const Visual& visual, Position center, const core::Tiles& tiles,
                                                   FacingDirection facing, bool skipCenter) {
  float total = 0;
  for (Position tile : tiles) {
    if (skipCenter && tile == center) continue;
    // The centre and tiles at distance 1 start together, and each further ring waits one step
    // more. With delay 0.1, step 0.2 and distance 3 there are 2 rings, so 0.1 + 0.2 * 2 = 0.5
    // seconds. A negative step counts as zero, so far tiles don't come before near ones.
    int rings = std::max(0, center.DistanceTo(tile) - 1);
    float delay = visual.delay + std::max(0.0f, visual.distanceDelayStep) * static_cast<float>(rings);
    total = std::max(total, delay + visual.duration);
    _stage.Start(SpawnDelayImpactAroundAtTile(&visual, tile, facing, delay));
  }
  return total;
}

float VisualSpawner::Show(const content::SpellSO* spell, content::SpellPhase phase, Position tile,
                          FacingDirection facing) {
  float total = 0;
  // The visuals run side by side, so the longest decides: 0.2 + 1.0 and 0.5 + 0.6 give 1.2.
  // Without a visual for the phase the result is zero.
  for (const Visual* visual : VisualsOf(spell, phase)) {
    total = std::max(total, visual->delay + visual->duration);
    _stage.Start(SpawnVisualAtPosition(visual, tile, facing));
  }
  return total;
}

// The pointers lead into the spell's own list and keep its order; no spell gives an empty result.
std::vector<const content::SpellVisual*> VisualsOf(const content::SpellSO* spell, content::SpellPhase phase) {
  std::vector<const content::SpellVisual*> found;
  if (spell)
    for (const content::SpellVisual& visual : spell->visuals)
      if (visual.phase == phase) found.push_back(&visual);
  return found;
}

core::Tiles TilesAround(const content::SpellSO& spell, const core::Tiles& affected, Position target) {
  core::Tiles tiles;
  for (Position tile : affected)
    if (!spell.skipCenterInImpactAround || tile != target) tiles.push_back(tile);
  return tiles;
}

// For a pawn at 1000 this gives 1100 for Foreground, 1160 for AboveEtat, 999 for BehindPawn and
// 900 for the rest.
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
  for (auto* skeleton : visual.AllInChildren<engine::SkeletonGraphic>(Inactive::Include)) skeleton->color = tint;
  // Multiplying keeps the shades a sprite already has, whereas a skeleton's colour is overwritten.
  for (auto* sprite : visual.AllInChildren<engine::SpriteRenderer>(Inactive::Include))
    sprite->color = sprite->color * tint;
}

}  // namespace match::playback
