#pragma once
// What the author has in hand, and what pressing, sweeping and dragging on a board do with it. The board in the world
// and the flat grid both speak to it in tiles.

#include "features/puzzle_editor/editor_session.h"

namespace features {

enum class DragKind { None, FromPalette, FromBoard, State };

class EditorTools {
 public:
  using Position = core::Position;

  explicit EditorTools(EditorSession& session) : session(session) {}

  EditorSession& session;

  // --- in hand ---
  std::optional<core::TileType> tileBrush = core::TileType::Normal;  // none: the eraser
  struct Placement {
    std::string pawnId;
    bool isPlayer = true;
    core::EvolutionLevel level = core::EvolutionLevel::Bronze;
  } placement;
  struct StateBrush {
    core::StatusEffectType type;
    int value = 1, duration = 1;
    bool isInfinite = false;
    int Turns() const { return isInfinite ? -1 : duration; }
  };
  std::optional<StateBrush> stateBrush;

  // --- on the board ---
  void OnTileClicked(Position tile);
  void OnTileDragEnter(Position tile);  // with the button held
  void OnTileHoverEnter(Position tile);
  void OnTileHoverExit();
  std::optional<Position> HoveredTile() const { return _hoveredTile; }
  base::Event<> hoverChanged;

  // --- drags ---
  struct Drag {
    DragKind kind = DragKind::None;
    std::string pawnId;
    bool isPlayer = true;
    core::EvolutionLevel level = core::EvolutionLevel::Bronze;
    core::StatusEffectType state = core::StatusEffectType::Shield;
    bool CarriesPawn() const { return kind == DragKind::FromPalette || kind == DragKind::FromBoard; }
  };
  const Drag& CurrentDrag() const { return _drag; }
  bool IsDragging() const { return _drag.kind != DragKind::None; }
  void OnPaletteDragBegin(const std::string& pawnId);
  void OnBoardDragBegin(Position tile);
  void OnStateDragBegin(core::StatusEffectType type);
  void OnDragEnded();  // drops on the hovered tile
  void CancelDrag() { Carry({}); }
  base::Event<> dragChanged;

 private:
  void PaintTile(Position tile);
  void TryPlacePawnAt(Position tile);
  void OnStatesTabTileClicked(PuzzlePawnSlot slot);
  void GiveState(PuzzlePawnSlot slot, const StateBrush& state);
  void Carry(Drag drag);

  Drag _drag;
  std::optional<Position> _hoveredTile;
  double _lastTileSfxAt = -1;
};

}  // namespace features
