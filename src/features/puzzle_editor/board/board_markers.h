#pragma once
// Pale tiles on the board in the world: where there are holes, what the pointer is over, who is selected.

#include "content/maps/tile_theme.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/common.h"
#include "features/puzzle_editor/draft/puzzle_draft.h"

namespace match {
class MapManager;
}

namespace features {

class EditorBoardMarkers {
 public:
  using Tile = std::optional<core::Position>;

  void Rebuild(const PuzzleDraft& draft, match::MapManager& map, const content::TileTheme* theme);
  void Clear() { Destroy(_root); }
  void ShowHover(Tile tile, bool isDragging) const;
  void ShowSelection(Tile tile) const { PlaceMarker(_selected, tile); }

 private:
  void DimScenery() const;
  Ref<engine::SpriteRenderer> NewMarker(const std::string& name, Color color, int order) const;
  void PlaceMarker(Ref<engine::SpriteRenderer> marker, Tile tile) const;

  Ref<match::MapManager> _map;
  const content::TileTypeData* _look = nullptr;
  Ref<Object> _root;
  Ref<engine::SpriteRenderer> _hover, _selected;
};

}  // namespace features
