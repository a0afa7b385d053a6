/*
 * Holds the editor together. Activate wires the parts to the shared tools once and shows the home
 * list; from then on clicks, the parts' events and the lists lead to ShowFace, which saves, ends
 * any drag and switches the panels, the board and the match's HUD. ShowFace doesn't touch the
 * lists, so whoever opens a puzzle hides them first. The bootstrapper at the end spawns the editor
 * and activates it.
 */
#include "features/puzzle_editor/puzzle_editor_ui.h"

#include "content/catalogues.h"
#include "engine/objects/application.h"
#include "features/puzzle_editor/board/flat_grid.h"
#include "features/puzzle_editor/board/world_board.h"
#include "features/puzzle_editor/panels/editing_face.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "features/puzzle_editor/puzzle_saving.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/staged_match.h"
#include "match/tournament/tournament_client.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "ui/loc/localization_manager.h"

namespace features {

using match::GameManager;

FIELDS_OF(PuzzleEditorUI, backdrop, editorPanel, saving, worldBoard, gridContainer, testPlay, lists, testTileTheme,
          defaultGridSize)

PuzzleEditorUI::PuzzleEditorUI() : _session(content::Get().pawns) {}

// False during a test play too, because the Playing face switches the editing panel off.
bool PuzzleEditorUI::IsEditing() { return _instance && IsActive(_instance->editorPanel); }

void PuzzleEditorUI::AutoSaveNow() {
  if (_instance) _instance->saving->SaveNow();
}

void PuzzleEditorUI::Activate() {
  object().SetActive(true);
  // Must come before ShowHome: the lists reach the editor through Instance(), which is null until
  // the wiring sets it.
  EnsureWired();
  lists->ShowHome();
}

void PuzzleEditorUI::Disabled() {
  // An editor that was never activated is not _instance and has nothing to save, as its parts
  // haven't joined the session.
  if (_instance == this) saving->SaveNow();
}

void PuzzleEditorUI::Deactivate() {
  lists->HideAll();
  LeaveForLists();
}

// --- wiring -----------------------------------------------------------------------------------------------------

void PuzzleEditorUI::EnsureWired() {
  // A second Activate of the same editor stops here, else every handler would be subscribed twice.
  if (_instance == this) return;
  _instance = this;
  _session.draft.summons.isHidden = [](std::string_view pawnId) {
    return net::NetworkManager::Instance().champions.IsHidden(pawnId);
  };
  // Inactive parts are included, since panels that are switched off now still need the tools when
  // they are shown later.
  for (EditorPart* part : object().AllInChildren<EditorPart>(engine::Inactive::Include)) part->Join(_tools);
  WireButtons();
  WireTestPlay();
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _session.RefreshAll(); });
  WhileAlive(match::TournamentClient::OnLeavingForMatch, &AutoSaveNow);
  // The flag is ignored, so either value of it brings a save.
  WhileAlive(engine::Application().paused, [](bool) { AutoSaveNow(); });
  _session.SetTab(SidebarTab::Tiles);
}

void PuzzleEditorUI::WireButtons() {
  WhenClicked(editorPanel->saveButton, *saving, &PuzzleSaving::OnSaveClicked);
  WhenClicked(editorPanel->publishButton, *saving, &PuzzleSaving::OnPublishClicked);
  WhenClicked(editorPanel->testButton, *testPlay, &PuzzleTestPlay::OnTestClicked);
  WhenClicked(editorPanel->quitButton, *lists, &PuzzleListFaces::ShowBrowser);
  WhileAlive(saving->finished, [this] {
    if (!GameManager::Instance().IsPuzzleMode()) lists->ShowBrowser();  // a late reply doesn't break into a play
  });
}

void PuzzleEditorUI::WireTestPlay() {
  WhileAlive(testPlay->began, [this] { ShowFace(Face::Playing); });
  WhileAlive(testPlay->returnedToEditing, [this] { ShowFace(Face::Editing); });
  // These three subscriptions last as long as the part that answers them, not as long as the
  // editor.
  saving->WhileAlive(testPlay->publishWanted, &PuzzleSaving::OnPublishClicked);
  lists->WhileAlive(testPlay->returnedToCatalog, &PuzzleListFaces::ShowPublicCatalog);
  lists->WhileAlive(testPlay->commentsWanted, &PuzzleListFaces::OpenComments);
}

// --- faces ------------------------------------------------------------------------------------------------------

void PuzzleEditorUI::ShowEditor(core::PuzzleData puzzle) {
  lists->HideAll();
  // A draft that the post holds under this id wins over the copy passed in, which may come from a
  // list loaded earlier.
  if (const core::PuzzleData* newer = PuzzlePost::Instance().FindDraft(puzzle.PuzzleId)) puzzle = *newer;
  _session.Open(std::move(puzzle));
  saving->Begin();
  if (editorPanel->UseBoardUi()) _session.SetTab(SidebarTab::Tiles);
  ShowFace(Face::Editing);
}

void PuzzleEditorUI::PlayPublicPuzzle(core::PuzzleData puzzle) {
  lists->HideAll();
  // On success the play's began event brings the Playing face. On failure no face changes, and
  // with the lists already hidden the catalogue has to be brought back.
  if (!testPlay->PlayPublicPuzzle(puzzle)) lists->ShowPublicCatalog();
}

void PuzzleEditorUI::QuitToMainMenu() { GameManager::Instance().ReturnToMainMenu(); }

void PuzzleEditorUI::ShowFace(Face face) {
  saving->SaveNow();
  _tools.CancelDrag();
  worldBoard->Exit();
  // Playing is always in the world, the lists never are, and editing is only if the world board
  // can be entered. If Enter returns false while editing, the backdrop and flat grid are shown,
  // the map's tiles are hidden, the board is cleared and the grid is built anew.
  bool isInWorld = face == Face::Playing || (face == Face::Editing && worldBoard->Enter());
  SetActive(editorPanel, face == Face::Editing);
  SetActive(backdrop, !isInWorld);
  SetActive(gridContainer, !isInWorld);
  SetGameHudHidden(face != Face::Playing);

  GameManager& game = GameManager::Instance();
  if (game.mapManager) SetActive(game.mapManager->tilesParent, isInWorld);
  if (game.board && !isInWorld) game.board->ClearBoard();
  if (face != Face::Editing) return;
  if (!isInWorld && gridContainer) gridContainer->BuildGrid();
  _session.RefreshAll();
}

void PuzzleEditorUI::SetGameHudHidden(bool hide) {
  if (!hide) {
    // The exchange empties the record, so the next hiding starts afresh and showing twice does
    // nothing more.
    for (Ref<Object> panel : std::exchange(_hiddenHud, {})) SetActive(panel, true);
    return;
  }
  for (const char* name : {"InGame", "PuzzleUI", "StartUIAnimation"})
    if (Object* panel = world().FindObject(std::string("Canvas/SafeArea/") + name)) {
      _hiddenHud.push_back(panel);
      panel->SetActive(false);
    }
}

// --- its start --------------------------------------------------------------------------------------------------

void PuzzleEditorBootstrapper::Created() {
  if (forceEditorOnPlay) GameManager::Instance().Choose(Mode());
}

void PuzzleEditorBootstrapper::Begin() {
  auto* editor = editorUI.empty() ? nullptr : engine::Spawn<PuzzleEditorUI>(editorUI);
  if (!editor) return base::LogError("PuzzleEditorBootstrapper: editorUI is not assigned!");
  GameManager& game = GameManager::Instance();
  game.staged().EnterPuzzleEditMode();
  if (game.mapManager) game.mapManager->SetEnvironmentOverride(content::MapEnvironment::Observatoire);
  editor->Activate();
}

}  // namespace features
