/*
 * Makes the editor's components and records known to the engine, then gives the menu its ways into
 * the editor: the destination that opens it, a question whether a puzzle is being edited, and a
 * way to have it saved. DeliverPuzzles stands apart from this and only reaches for the puzzle
 * post.
 */
#include "features/features_setup.h"
#include "features/puzzle_editor/board/flat_grid.h"
#include "features/puzzle_editor/board/world_board.h"
#include "features/puzzle_editor/editor_assets.h"
#include "features/puzzle_editor/older/notifications_panel.h"
#include "features/puzzle_editor/older/puzzle_browsers.h"
#include "features/puzzle_editor/older/rating_panel.h"
#include "features/puzzle_editor/panels/editing_face.h"
#include "features/puzzle_editor/panels/pawn_detail_panel.h"
#include "features/puzzle_editor/panels/pawn_palette.h"
#include "features/puzzle_editor/panels/pointer_followers.h"
#include "features/puzzle_editor/panels/rules_panel.h"
#include "features/puzzle_editor/panels/tile_brushes.h"
#include "features/puzzle_editor/play/play_huds.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "features/puzzle_editor/puzzle_saving.h"
#include "features/puzzle_editor/rating/vote_view.h"
#include "features/puzzle_editor/states/state_brush_view.h"
#include "features/puzzle_editor/states/state_card_view.h"
#include "features/puzzle_editor/states/state_picker_view.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/destinations.h"

namespace features {

void RegisterPuzzleEditor() {
  using engine::Register, engine::RegisterRecords;
  // The calls are grouped by the part of the editor the types serve: its shell, the board, the
  // rules, pawns, states, playing, and the lists with their notifications.
  Register<PuzzleEditorBootstrapper, PuzzleEditorUI, PuzzleListFaces, PuzzleSaving, PuzzlePublishOverlay>();
  Register<EditingFace, PuzzleEditorSidebarLayout, EditorStepper, EditorPointerFollowers>();
  Register<EditorWorldBoard, EditorFlatGrid, PuzzleEditorTile>();
  Register<PuzzleBoardBrushPanelView, PuzzleBoardTileCardView, OlderTileBrushes>();
  Register<PuzzleRulesPanelView, PuzzleRulesStepperRowView, OlderRuleFields>();
  Register<PawnPalette, PuzzleEditorPawnCard, PawnDetailPanel, PuzzleEditorEffectRow>();
  Register<PuzzleStateBrushView, PuzzleStateBrushItem, PuzzleStateBoardRowView, PuzzleStateSettingsView>();
  Register<PuzzleStateCardView, PuzzleStatePickerView, PuzzleStatePickerGroupView, PuzzleStatePickerItemView>();
  Register<PuzzleTestPlay, PuzzleOwnTestHudView, PuzzleCommunityHudView, OlderTestHud, PuzzlePlayPulse>();
  Register<PuzzleSolutionView, PuzzleRating, PuzzleVoteView, OlderRatingPanel>();
  Register<OwnPuzzleBrowser, PublicPuzzleBrowser, PuzzleBrowserEntry>();
  Register<PuzzleEditorNotificationsPanel, PuzzleNotificationRowUI, PlainNotificationRow>();
  RegisterRecords<PuzzleEditorBoardSO>("editor's board panels", "");
  RegisterRecords<PuzzleEditorStatesSO>("editor's state panels", "");
  RegisterRecords<PuzzlePlayScreenSO>("editor's play screens", "");

  menu::Destinations::Fill(menu::Destination::PuzzleEditor);
  // Both hooks are static functions, so the menu can call them at any time without holding an
  // editor. Before one has been activated, IsEditing answers false and AutoSaveNow does nothing.
  menu::LobbySurroundings::isEditorOpen = &PuzzleEditorUI::IsEditing;
  menu::LobbySurroundings::saveEditor = &PuzzleEditorUI::AutoSaveNow;
}

// The returned post is dropped; the call matters only for what reaching the instance sets going.
void DeliverPuzzles() { PuzzlePost::Instance(); }

}  // namespace features
