/*
 * Puts marks on board tiles: lasting ones that the caller must destroy, highlights that fade and
 * remove themselves, and a component that makes a graphic pulse. Marks become children of the
 * board's object and are placed through the grid.
 */
#include "match/board/contents/tile_indicators.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "content/device/art.h"
#include "engine/objects/world.h"
#include "match/board/parts/generated_sprites.h"

namespace match {
namespace {

using engine::SpriteRenderer;

Sequence FadeAndDestroy(Ref<SpriteRenderer> mark, float seconds) {
  // Alpha begins at 0.5, the value HighlightTile sets, so the fade starts without a jump; halfway
  // it is 0.25.
  co_await engine::Tween(seconds, [mark](float t) { engine::SetAlpha(mark, 0.5f - 0.5f * t); });
  engine::Destroy(mark);
}

}  // namespace

Object* TileIndicators::SpawnTileIndicator(Position tile, const content::TileIndicator& indicator) {
  if (!indicator) return nullptr;
  Object& object = _board.object().AddChild("GhostIndicator");
  object.transform().SetPosition(_grid.GridToWorld(tile) + Vec3(indicator.offset));
  object.transform().SetLocalScale({indicator.scale, 1});
  SpriteRenderer& mark = object.Add<SpriteRenderer>();
  mark.sprite = content::Load(indicator.sprite);
  mark.color = indicator.color;
  mark.sortingOrder = indicator.sortingOrder;
  return &object;
}

void TileIndicators::HighlightTile(Position tile, Color color, float seconds) {
  Object& object = _board.object().AddChild("Highlight");
  object.transform().SetPosition(_grid.GridToWorld(tile));
  SpriteRenderer& mark = object.Add<SpriteRenderer>();
  mark.sprite = CircleSprite();
  mark.color = color.WithAlpha(0.5f);
  // One above the tile's own order, so that the tile doesn't cover it.
  mark.sortingOrder = _grid.GetTileSortingOrder(tile) + 1;
  _board.Start(FadeAndDestroy(mark, seconds));
}

void TilePulse::Created() {
  _graphic = object().Get<engine::Graphic>();
  // The scale at rest is kept because Frame multiplies it anew; scaling the current value would
  // grow without end.
  _scale = transform().LocalScale();
  _phase = base::SharedRandom().Between(0, 2 * std::numbers::pi_v<float>);
}

void TilePulse::Frame() {
  // Brings the sine from -1..1 to 0..1. At a sine of 0 the wave is 0.5, which with the default
  // limits gives an alpha of 0.83.
  auto wave = (static_cast<float>(std::sin(world().clock().time * speed + _phase)) + 1) / 2;
  engine::SetAlpha(_graphic, base::Lerp(minAlpha, maxAlpha, wave));
  if (scaleAmplitude != 0) transform().SetLocalScale(_scale * (1 + scaleAmplitude * wave));
}

}  // namespace match
