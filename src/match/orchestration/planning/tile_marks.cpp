/*
 * Spawns marks on tiles and keeps each object together with its tile, so that the whole group can
 * be hidden, shown or destroyed at once. Add records only what the board really spawned, and the
 * other methods work on that list. Hiding a mark leaves its entry in place.
 */
#include "match/orchestration/planning/tile_marks.h"

#include <algorithm>

#include "match/board/board_renderer.h"
#include "match/board/contents/tile_indicators.h"
#include "match/orchestration/game_manager.h"

namespace match {

void TileMarks::Add(Position tile, const content::TileIndicator& indicator, const MarkPaint& paint) {
  GameManager& game = GameManager::Instance();
  if (!game.board) return;
  // Painting a copy keeps the caller's indicator unchanged. With the default boost of 1, a sorting
  // order of 5 becomes 6.
  content::TileIndicator painted = indicator;
  painted.sortingOrder += paint.boost;
  painted.color = content::TileIndicatorBank::Tinted(indicator.color, paint.tint);
  if (paint.sprite) painted.sprite = paint.sprite;
  if (Object* object = game.board->tiles().SpawnTileIndicator(tile, painted)) _marks.push_back({tile, object});
}

void TileMarks::Clear() {
  // The exchange empties the member before the first object is destroyed.
  for (const Mark& mark : std::exchange(_marks, {})) engine::Destroy(mark.object);
}

void TileMarks::SetVisible(bool visible) {
  for (const Mark& mark : _marks) engine::SetActive(mark.object, visible);
}

void TileMarks::Hide(Position tile) {
  for (const Mark& mark : _marks)
    if (mark.tile == tile) engine::SetActive(mark.object, false);
}

// Hidden marks count as well.
bool TileMarks::Has(Position tile) const { return std::ranges::find(_marks, tile, &Mark::tile) != _marks.end(); }

// A tile that carries two marks is listed twice.
std::vector<Position> TileMarks::Tiles() const {
  std::vector<Position> tiles;
  for (const Mark& mark : _marks) tiles.push_back(mark.tile);
  return tiles;
}

}  // namespace match
