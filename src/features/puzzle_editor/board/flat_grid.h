/*
 * Declares a cell that turns pointer events into calls of the editor tools, and the grid that
 * spawns such cells from a template. A cell knows its place only by GridPosition, which the grid
 * sets before the first Refresh.
 */
#pragma once
// The puzzle as a grid of squares, for scenes that have no board in the world.

#include "engine/ui/panel.h"
#include "engine/ui/pointer_event.h"
#include "features/puzzle_editor/editor_part.h"

namespace features {

class PuzzleEditorTile : public EditorPart,
                         public engine::PressHandler,
                         public engine::HoverHandler,
                         public engine::DragHandler {
 public:
  // For pawns and their state icons while the session does not show pawns; the tile's own colour
  // is not dimmed.
  static constexpr float DimmedAlpha = 0.35f;

  Ref<Picture> background, pawnOverlay;
  Ref<Text> label, levelText;
  Ref<Object> selectionHighlight, effectRow;
  Ref<engine::Panel> teamBorder;
  Ref<Graphic> levelBadge;
  // Paired by index with effectIcons; the shorter list limits how many states can be seen.
  std::vector<Ref<Graphic>> effectBacks;
  std::vector<Ref<Picture>> effectIcons;
  FIELDS(PuzzleEditorTile, background, pawnOverlay, label, levelText, selectionHighlight, effectRow, teamBorder,
         levelBadge, effectBacks, effectIcons)

  core::Position GridPosition;

  void SetCellSize(float size);
  void Refresh() override;

  // Acts on the press, not on the release; cells entered afterwards with the button held are
  // reported by PointerEnter.
  void PointerDown(engine::PointerEvent&) override { tools().OnTileClicked(GridPosition); }
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent&) override;
  void BeginDrag(engine::PointerEvent&) override { tools().OnBoardDragBegin(GridPosition); }
  void EndDrag(engine::PointerEvent&) override { tools().OnDragEnded(); }

 private:
  void SetPawn(const core::PuzzlePawnData& pawn, bool isPlayer, float alpha);
  void SetLevel(int level, float alpha);
  void SetEffects(const core::PuzzlePawnData& pawn, bool isDimmed);
};

class EditorFlatGrid : public EditorPart {
 public:
  Ref<engine::Template> tilePrefab;
  // Read while building, so a new value shows only after the next BuildGrid.
  float cellSize = 50;
  Color gridLineColor{1, 1, 1, 0.25f};
  float gridLineThickness = 1;
  FIELDS(EditorFlatGrid, tilePrefab, cellSize, gridLineColor, gridLineThickness)

  void BuildGrid();

 private:
  void Wire() override;
  void BuildGridLines(Vec2 size);

  std::vector<Ref<PuzzleEditorTile>> _tileViews;
};

}  // namespace features
