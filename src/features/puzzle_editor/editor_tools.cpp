/*
 * Turns clicks, sweeps and drags on tiles into calls on the session, depending on the open tab and
 * what is in hand. A drag starts in one of the Begin methods, is stored by Carry, and takes effect
 * in OnDragEnded on the tile last reported as hovered. Hovering must therefore be reported during
 * drags too. Pawn and state edits go through the session, while painting goes straight to the
 * draft and raises tileChanged itself.
 */
#include "features/puzzle_editor/editor_tools.h"

#include "ui/sound/sound_manager.h"

namespace features {

using ui::SoundManager, ui::Sounds;

// --- on the board -----------------------------------------------------------------------------------------------

void EditorTools::OnTileClicked(Position tile) {
  // A pending move takes the click before any tab can, so it works from the States tab as well.
  if (session.isRepositioning) return session.MoveSelectedPawnTo(tile);
  PuzzlePawnSlot slot = session.draft.FindPawnAt(tile);
  switch (session.ActiveTab()) {
    case SidebarTab::General: return;
    case SidebarTab::Tiles: return PaintTile(tile);
    case SidebarTab::States: return OnStatesTabTileClicked(slot);
    case SidebarTab::Pawns:
      if (slot) return session.InspectPawn(slot);
      return session.draft.IsWalkable(tile) ? TryPlacePawnAt(tile) : session.Deselect();
  }
}

void EditorTools::OnTileDragEnter(Position tile) {
  if (session.ActiveTab() == SidebarTab::Tiles && !IsDragging()) PaintTile(tile);
}

void EditorTools::OnTileHoverEnter(Position tile) {
  _hoveredTile = tile;
  hoverChanged.Raise();
}

void EditorTools::OnTileHoverExit() {
  _hoveredTile.reset();
  hoverChanged.Raise();
}

void EditorTools::PaintTile(Position tile) {
  constexpr double soundsApart = 0.06;
  // A tile that the draft reports as unchanged causes neither sound nor event.
  if (!session.draft.PaintTile(tile, tileBrush)) return;
  // Limits only the sound, not the painting: tiles swept at 1.00, 1.03 and 1.07 seconds are all
  // painted, but only the first and last are heard.
  if (double now = engine::Time().realTime; now - _lastTileSfxAt >= soundsApart) {
    SoundManager::Sfx(tileBrush ? &Sounds::editorTilePlace : &Sounds::editorTileErase);
    _lastTileSfxAt = now;
  }
  session.tileChanged.Raise(tile);
}

// Does nothing, without a notice, when the pawn is not available to the chosen side's team.
void EditorTools::TryPlacePawnAt(Position tile) {
  const PuzzleDraft& draft = session.draft;
  if (draft.summons.IsPawnAvailable(placement.pawnId, draft.Team(placement.isPlayer)))
    session.PlacePawn(placement.pawnId, placement.isPlayer, placement.level, tile);
}

// A second press takes the state off again.
void EditorTools::OnStatesTabTileClicked(PuzzlePawnSlot slot) {
  if (!slot) return session.Deselect();
  if (!stateBrush) return session.InspectPawn(slot);
  core::PuzzlePawnData& pawn = *session.draft.PawnIn(slot);
  core::PuzzleStatusEffectData* worn = PuzzleDraft::FindState(pawn, stateBrush->type);
  if (!worn) return GiveState(slot, *stateBrush);
  session.SelectPawn(slot);
  // The distance from the first state is the index: the third one gives 2. SelectPawn has raised
  // `changed` by now, so listeners must not alter this pawn's states, or both pointers go stale.
  session.RemoveState(static_cast<int>(worn - pawn.StatusEffects.data()));
}

void EditorTools::GiveState(PuzzlePawnSlot slot, const StateBrush& state) {
  if (!slot) return;
  // ApplyState works on the selected pawn, so selecting comes first. When there is no room it
  // plays its own sound, hence this one only on success.
  session.SelectPawn(slot);
  if (session.ApplyState(state.type, state.value, state.Turns())) SoundManager::Sfx(&Sounds::editorStateAdd);
}

// --- drags ------------------------------------------------------------------------------------------------------

void EditorTools::Carry(Drag drag) {
  // Also serves CancelDrag, whose empty drag carries no pawn and so makes no pickup sound.
  _drag = std::move(drag);
  if (_drag.CarriesPawn()) SoundManager::Sfx(&Sounds::editorUnitPickup);
  dragChanged.Raise();
}

void EditorTools::OnPaletteDragBegin(const std::string& pawnId) {
  if (session.ActiveTab() == SidebarTab::Pawns) Carry({DragKind::FromPalette, pawnId, placement.isPlayer});
}

void EditorTools::OnBoardDragBegin(Position tile) {
  PuzzlePawnSlot slot = session.draft.FindPawnAt(tile);
  if (session.ActiveTab() != SidebarTab::Pawns || !slot) return;
  session.isRepositioning = false;
  // The drop moves the selected pawn, not the one named in the drag, so it has to be selected
  // here.
  session.SelectPawn(slot);
  const core::PuzzlePawnData& pawn = *session.GetSelectedPawn();
  Carry({DragKind::FromBoard, pawn.PawnId, slot.isPlayer, pawn.Level});
}

void EditorTools::OnStateDragBegin(core::StatusEffectType type) {
  if (session.ActiveTab() == SidebarTab::States) Carry({.kind = DragKind::State, .state = type});
}

void EditorTools::OnDragEnded() {
  // Copied first, because CancelDrag overwrites _drag. Listeners thus see the drag end before the
  // drop changes the puzzle.
  Drag dropped = _drag;
  CancelDrag();
  if (!_hoveredTile) return;
  switch (dropped.kind) {
    case DragKind::None: return;
    case DragKind::FromBoard: return session.MoveSelectedPawnTo(*_hoveredTile);
    // Only the type is carried, so a dropped state has the defaults: value 1 for 1 turn.
    case DragKind::State: return GiveState(session.draft.FindPawnAt(*_hoveredTile), {dropped.state});
    case DragKind::FromPalette:
      if (!session.draft.IsWalkable(*_hoveredTile)) return;
      // The dropped pawn stays in hand, so later clicks on free tiles place the same one.
      placement.pawnId = dropped.pawnId;
      return TryPlacePawnAt(*_hoveredTile);
  }
}

}  // namespace features
