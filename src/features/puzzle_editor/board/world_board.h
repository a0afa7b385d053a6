#pragma once
// The puzzle on the game's own board: drawn anew after each edit, and the pointer on it told to the tools.

#include "content/maps/map_data.h"
#include "features/puzzle_editor/board/board_juice.h"
#include "features/puzzle_editor/board/board_markers.h"
#include "features/puzzle_editor/board/drag_preview.h"
#include "features/puzzle_editor/editor_part.h"

namespace match {
class CameraController;
}

namespace features {

class EditorWorldBoard : public EditorPart {
 public:
  static constexpr float WbDragThresholdPx = 10;

  Ref<Object> gridArea;  // what the panels leave free
  Ref<Object> pointerOverlay;
  Ref<Picture> dragGhost;
  float mouseYOffset = -0.68f;  // from the pointer to the tile that is meant
  FIELDS(EditorWorldBoard, gridArea, pointerOverlay, dragGhost, mouseYOffset)

  bool Enter();  // false where the scene has no board
  void Exit();   // map and pawns stay, for whoever comes next

  void Frame() override;

 private:
  using Tile = std::optional<core::Position>;

  void Wire() override;
  void Refresh() override { _isDirty = true; }
  bool IsAvailable();
  void HoldCamera(bool holds);

  void Rebuild();
  void LoadMap(const content::MapData& map);
  void RenderPawns(core::GameState state);
  void FrameBoard();

  void FollowPointer();
  Tile FollowFinger();  // the tile that it means
  void Hover(Tile tile);
  void Sweep(core::Position from, core::Position to);
  void Press(core::Position tile);
  bool MayDrag() const;
  void Hold();
  Tile PointedTile();
  Tile PawnAt(Vec2 point);

  Ref<match::MapManager> _map;
  Ref<match::BoardRenderer> _board;
  Ref<match::CameraController> _camera;
  bool _isActive = false, _isDirty = false;
  std::optional<Rect> _framedIn;
  std::unique_ptr<content::MapData> _loadedMap;  // the map manager only points to it
  bool _isMapOnBoard = false;

  EditorBoardMarkers _markers;
  EditorBoardJuice _juice{*this};
  EditorDragPreview _preview;

  struct HeldPress {
    Vec2 pixel;
    core::Position tile;
    bool isOnPawn = false, isDrag = false;
    bool isPending = false;  // of a finger that hasn't done anything yet
  };
  std::optional<HeldPress> _press;
};

}  // namespace features
