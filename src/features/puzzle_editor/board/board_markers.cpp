/*
 * Lays tinted sprites on the map: one for each tile that is not walkable, one for the hover and
 * one for the selection, with a dark veil beneath them. Rebuild destroys the previous root and
 * makes everything anew, so it has to run before ShowHover or ShowSelection has a marker to move.
 * Without a theme or a base sprite it stops after clearing.
 */
#include "features/puzzle_editor/board/board_markers.h"

#include "content/device/art.h"
#include "match/board/ground/map_manager.h"
#include "match/board/parts/generated_sprites.h"

namespace features {

using engine::SpriteRenderer;

namespace {

constexpr Color holeColor{0.6f, 0.75f, 1, 0.22f}, selectionColor{0.94f, 0.81f, 0.48f, 0.55f};
constexpr Color hoverColor{1, 0.85f, 0.45f, 0.35f}, dropColor{1, 0.84f, 0.3f, 0.8f};
constexpr Color veilColor{0.04f, 0.06f, 0.18f, 0.78f};
// The veil sorts below the hole markers, and these below the selection. The hover's value holds
// only until ShowHover gives it a tile.
constexpr int veilOrder = 0, holeOrder = 20, selectionOrder = 339, hoverOrder = 340;

// A tile's own picture would muddy the marker's gold, and lay its sides over the neighbours.
void ShowAsFace(SpriteRenderer& marker, const content::TileTheme& theme) {
  Ref<Sprite> face = engine::Load<Sprite>("editor/tile_face");
  if (!face) return;
  marker.sprite = face;
  // The two cell steps added together span a tile's diagonal, and the face is scaled to that
  // width: a span of 1.5 and a face 3 wide give 0.5.
  SetScale(marker, (theme.cellStepX + theme.cellStepY).Length() / face->WorldSize().x);
}

}  // namespace

void EditorBoardMarkers::Rebuild(const PuzzleDraft& draft, match::MapManager& map, const content::TileTheme* theme) {
  Clear();
  _map = map;
  _look = theme ? theme->GetNormalTile(0) : nullptr;
  if (!_look || !_look->baseSprite) return;
  _root = map.object().AddChild("EditorBoardMarkers");
  DimScenery();
  for (int y = 0; y < draft.data.GridHeight; ++y)
    for (int x = 0; x < draft.data.GridWidth; ++x)
      if (!draft.IsWalkable({x, y}))
        PlaceMarker(NewMarker(base::Format("Hole_{0}_{1}", x, y), holeColor, holeOrder), core::Position{x, y});
  _hover = NewMarker("Hover", hoverColor, hoverOrder);
  _selected = NewMarker("Selected", selectionColor, selectionOrder);
  for (Ref<SpriteRenderer> marker : {_hover, _selected}) ShowAsFace(*marker, *theme);
}

// The observatory's floor has the colour of its tiles: in full light, holes and ground could not be told apart.
void EditorBoardMarkers::DimScenery() const {
  constexpr float beyondAnyView = 200;
  Ref<SpriteRenderer> veil = NewMarker("Veil", veilColor, veilOrder);
  veil->sprite = match::CircleSprite();
  SetScale(veil, beyondAnyView);
  SetActive(veil, true);
}

Ref<SpriteRenderer> EditorBoardMarkers::NewMarker(const std::string& name, Color color, int order) const {
  auto& marker = _root->AddChild(name).Add<SpriteRenderer>();
  marker.sprite = content::Load(_look->baseSprite);
  marker.color = color;
  marker.sortingOrder = order;
  marker.transform().SetLocalScale({_look->sizeScale, 1});
  // Hidden until PlaceMarker gets a tile for it. The veil is never placed, so DimScenery has to
  // switch it on itself.
  marker.object().SetActive(false);
  return marker;
}

void EditorBoardMarkers::PlaceMarker(Ref<SpriteRenderer> marker, Tile tile) const {
  SetActive(marker, tile.has_value());
  if (!marker || !tile) return;
  marker->transform().SetLocalPosition(_map->GetTileWorldPosition(tile->X, tile->Y) + _look->positionOffset);
}

void EditorBoardMarkers::ShowHover(Tile tile, bool isDragging) const {
  PlaceMarker(_hover, tile);
  SetColor(_hover, isDragging ? dropColor : hoverColor);
  // One above the tile it covers, so the marker shows on that tile while tiles with a higher order
  // still overlap it.
  if (_hover && tile) _hover->sortingOrder = _map->GetTileSortingOrder(tile->X, tile->Y) + 1;
}

}  // namespace features
