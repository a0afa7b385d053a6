#include "features/puzzle_editor/puzzle_editor_bootstrapper.h"

#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/staged_match.h"

namespace features {

using match::GameMode, match::HandOffs;

void PuzzleEditorBootstrapper::Started() {
  if (forceEditorOnPlay) HandOffs::PendingBootMode = GameMode::PuzzleEdit;
  if (HandOffs::PendingBootMode != GameMode::PuzzleEdit) return;
  match::GameManager& game = match::GameManager::Instance();
  auto* editor = editorUI.empty() ? nullptr : engine::Spawn<PuzzleEditorUI>(editorUI);
  if (!editor) return base::LogError("PuzzleEditorBootstrapper: editorUI is not assigned!");
  game.staged().EnterPuzzleEditMode();
  if (game.mapManager) game.mapManager->SetEnvironmentOverride(content::MapEnvironment::Observatoire);
  editor->Activate();
  _hasOpened = true;
}

// A match of the server may load the scene anew: the editor must not open over it.
void PuzzleEditorBootstrapper::Destroyed() {
  if (_hasOpened && HandOffs::PendingBootMode == GameMode::PuzzleEdit) HandOffs::PendingBootMode.reset();
}

}  // namespace features
