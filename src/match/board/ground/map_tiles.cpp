/*
 * Builds the objects that show a map: background, tiles and decorations, all under one parent.
 * Tiles are found again by their names, which is how a destroyed energy tile gets its new look or
 * fades out. Such looks are recorded per tile and win over the map's own, so a rebuild keeps them.
 * Replace makes the change lasting, while FadeOut only plays it on the objects.
 */
#include "match/board/ground/map_tiles.h"

#include <algorithm>

#include "base/log.h"
#include "base/maths.h"
#include "content/device/art.h"
#include "engine/assets/template.h"
#include "engine/graphics/sprite_renderer.h"

namespace match {
namespace {

using content::MapDecoration, content::TileTypeData;
using engine::Graphic, engine::Inactive, engine::SpriteRenderer;

// Tiles get lattice orders from 3 times the map's width upwards, so this lies well behind them
// unless a look's own order is far below 0.
constexpr int backgroundOrder = -100;

// Build, FindTile and FadeOut must agree on this name, since it is the only link from a position
// to its object.
std::string NameOf(Position tile) { return "Tile_" + std::to_string(tile.X) + "_" + std::to_string(tile.Y); }

// The lattice puts the board's centre at minus this offset, so offsets that are meant from the
// centre start there.
Vec3 BelowCentre(Vec2 offset) { return offset - MapLattice::CenterVisualOffset; }

}  // namespace

Vec2 MapLattice::Point(float x, float y) const {
  if (!map || !map->theme) return {x, y};
  return map->theme->gridOrigin + map->theme->cellStepX * x + map->theme->cellStepY * y;
}

// A themed board is centred on a whole tile.
Vec2 MapLattice::Centre() const {
  int x = Width() - 1, y = Height() - 1;
  if (map && map->theme) return Point(static_cast<float>(x / 2), static_cast<float>(y / 2));
  return {static_cast<float>(x) / 2, static_cast<float>(y) / 2};
}

Vec2 MapLattice::Offset() const { return map ? Centre() + CenterVisualOffset + framingShift : Vec2{}; }

Vec2 MapLattice::PositionOf(int x, int y) const {
  return Point(static_cast<float>(x), static_cast<float>(y)) - Offset();
}

core::Position MapLattice::WorldToGrid(Vec2 place) const {
  place += Offset();
  if (map && map->theme) return map->theme->WorldToGrid(place);
  return {base::Round(place.x), base::Round(place.y)};
}

base::Rect MapLattice::Bounds() const {
  int right = Width() - 1, top = Height() - 1;
  Vec2 low = PositionOf(0, 0), high = low;
  for (Vec2 corner : {PositionOf(right, 0), PositionOf(0, top), PositionOf(right, top)}) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Needs a map and a parent. The place is kept, because later replacements are dressed with the
// same layer and base order. Tiles without a look get no object.
void MapTiles::Build(const Place& place) {
  _place = place;
  _place.parent->ClearChildren();
  AddBackground();
  for (int y = 0; y < _lattice.Height(); ++y)
    for (int x = 0; x < _lattice.Width(); ++x)
      if (const TileTypeData* look = LookOf({x, y})) Dress(_place.parent->AddChild(NameOf({x, y})), {x, y}, *look);
  for (std::size_t i = 0; i < _lattice.map->decorations.size(); ++i) AddDecoration(i);
}

// --- tiles ------------------------------------------------------------------------------------------------------

const TileTypeData* MapTiles::LookOf(Position tile) const {
  // A replacement is asked before the map's validity check, so it shows even on a tile that the
  // map calls invalid. If it has no sprite for this tile, the map's own look is used.
  const TileTypeData* replacement = FindReplacement(tile);
  if (replacement && replacement->GetSprite(tile.X, tile.Y)) return replacement;
  if (!_lattice.map->IsValidPosition(tile)) return nullptr;
  const TileTypeData* look = _lattice.map->GetVisualTileData(tile.X, tile.Y);
  return look && look->GetSprite(tile.X, tile.Y) ? look : nullptr;
}

int MapTiles::OrderOf(Position tile) const {
  if (!_lattice.map) return 0;
  const TileTypeData* look = LookOf(tile);
  // The same sum that Dress gives the renderer; the two must stay alike. On a 10 x 10 map, tile
  // (2, 9) has the lattice order 3 * (2 + 10) = 36 and tile (2, 8), a row further down, 3 * (2 +
  // 20) = 66, so the latter stands in front.
  return (look ? look->sortingOrder : 0) + _place.baseSortingOrder + _lattice.OrderOf(tile.X, tile.Y);
}

Object* MapTiles::FindTile(Position tile) const { return _place.parent ? _place.parent->Find(NameOf(tile)) : nullptr; }

void MapTiles::Dress(Object& object, Position tile, const TileTypeData& look) const {
  object.transform().SetLocalPosition(_lattice.PositionOf(tile.X, tile.Y) + look.positionOffset);
  object.transform().SetLocalScale({look.sizeScale, 1});
  // Serves new objects and standing tiles alike: an existing renderer is used again. If the look
  // has no sprite, the renderer keeps the one it had, but colour and order still change.
  SpriteRenderer& renderer = object.GetOrAdd<SpriteRenderer>();
  if (content::SpriteId sprite = look.GetSprite(tile.X, tile.Y)) renderer.sprite = content::Load(sprite);
  renderer.color = look.tintColor;
  renderer.sortingLayer = _place.sortingLayer;
  renderer.sortingOrder = look.sortingOrder + _place.baseSortingOrder + _lattice.OrderOf(tile.X, tile.Y);
}

// --- around them ------------------------------------------------------------------------------------------------

void MapTiles::AddBackground() const {
  const content::MapData& map = *_lattice.map;
  Object* background =
      map.backgroundPrefab ? engine::Spawn(content::Load(map.backgroundPrefab), _place.parent) : nullptr;
  if (!background) return;
  background->Rename("Background");
  background->transform().SetLocalPosition(BelowCentre(map.backgroundOffset));
  background->transform().SetLocalScale(map.backgroundScale);
  // Inactive parts are included, so that they are sorted rightly if they are switched on later.
  for (Graphic* graphic : background->AllInChildren<Graphic>(Inactive::Include)) {
    graphic->sortingLayer = _place.sortingLayer;
    // This replaces the graphics' own orders, so all parts of the background share one.
    // Decorations add to theirs instead.
    graphic->sortingOrder = _place.baseSortingOrder + backgroundOrder;
  }
}

void MapTiles::AddDecoration(std::size_t index) const {
  // An entry with neither prefab nor sprite adds nothing. The index in the name keeps decorations
  // apart, and a prefab's own name is appended to it.
  const MapDecoration& decoration = _lattice.map->decorations[index];
  std::string name = "Decoration_" + std::to_string(index);
  Object* object = nullptr;
  if (decoration.IsPrefab()) {
    object = engine::Spawn(content::Load(decoration.prefab), _place.parent);
    if (object) object->Rename(name + "_" + std::string(object->Name()));
  } else if (decoration.sprite) {
    object = &_place.parent->AddChild(name);
    object->Add<SpriteRenderer>().sprite = content::Load(decoration.sprite);
  }
  if (!object) return;
  object->transform().SetLocalPosition(BelowCentre(decoration.positionOffset));
  object->transform().SetLocalScale({decoration.scale, 1});
  for (Graphic* graphic : object->AllInChildren<Graphic>(Inactive::Include)) {
    graphic->sortingLayer =
        decoration.sortingLayerName.empty() ? _place.sortingLayer : Name(decoration.sortingLayerName);
    // Added to the order that each graphic brings along, so the parts of a prefab keep their order
    // among themselves.
    graphic->sortingOrder += _place.baseSortingOrder + decoration.sortingOrder;
  }
}

// --- destroyed energy tiles -------------------------------------------------------------------------------------

const TileTypeData* MapTiles::FindReplacement(Position tile) const {
  auto found = std::ranges::find(_replaced, tile, &Replacement::tile);
  return found == _replaced.end() ? nullptr : found->look;
}

const TileTypeData* MapTiles::LookAfterDestruction(Position tile) const {
  if (!_lattice.map) return nullptr;
  const content::MapData& map = *_lattice.map;
  auto index =
      static_cast<std::size_t>(std::ranges::find(map.energySpawnPositions, tile) - map.energySpawnPositions.begin());
  // The two lists run in parallel but may differ in length. If the tile is the third spawn and
  // only two looks are given, index 2 is out of range and the theme's normal tile is used; the
  // same happens for an empty entry. A tile that is no energy spawn gets the index one past the
  // end and also ends there.
  if (index < map.energySpawnPositions.size() && index < map.destroyedEnergyTileVisuals.size())
    if (const TileTypeData* look = map.destroyedEnergyTileVisuals[index]) return look;
  return map.theme ? map.theme->GetNormalTile(0) : nullptr;
}

void MapTiles::Replace(Position tile) {
  const TileTypeData* look = LookAfterDestruction(tile);
  // Without a look nothing is recorded, and the tile stays as it is.
  if (!look) return;
  // Keeps one entry per tile, so FindReplacement can stop at the first. The entry is stored even
  // if no object stands there now; the next Build will use it.
  std::erase_if(_replaced, [tile](const Replacement& earlier) { return earlier.tile == tile; });
  _replaced.push_back({tile, look});
  if (Object* object = FindTile(tile)) Dress(*object, tile, *look);
}

Sequence MapTiles::FadeOut(Position tile, float seconds) const {
  std::string place =
      "[MapManager] AnimateEnergyTileDestruction(" + std::to_string(tile.X) + "," + std::to_string(tile.Y) + "): ";
  // A missing look doesn't stop the fade: the old tile then goes and leaves a gap. A missing tile
  // object does end it at once.
  const TileTypeData* look = LookAfterDestruction(tile);
  if (!look) base::LogInfo(place + "no destroyedVisual found, will fade without replacement");
  Ref<Object> old = FindTile(tile), replacement;
  if (!old) {
    base::LogInfo(place + "tile transform '" + NameOf(tile) + "' not found in tilesParent");
    co_return;
  }
  if (look && !look->GetSprite(tile.X, tile.Y)) {
    base::LogInfo(place + "replacementSprite is null from destroyedVisual");
  } else if (look) {
    // The new tile is laid down before the old one fades, so it shows through. Until the fade is
    // over it has a name of its own, and FindTile still finds the old tile.
    replacement = _place.parent->AddChild(NameOf(tile) + "_replacement");
    Dress(*replacement, tile, *look);
  }
  Ref<SpriteRenderer> fading = old->Get<SpriteRenderer>();
  co_await engine::Tween(seconds, [fading](float t) { engine::SetAlpha(fading, 1 - t); });
  engine::Destroy(old);
  // From here on FindTile finds the new tile under the usual name. The old one has been destroyed
  // first, so that the two don't compete for it.
  if (replacement) replacement->Rename(NameOf(tile));
}

}  // namespace match
