/*
 * Starts the puzzle editor with a match: it can choose the editor's mode on creation, and on
 * beginning it spawns the editor, sets up the staged match and map, and activates it last.
 */
#include "features/puzzle_editor/puzzle_editor_bootstrapper.h"

#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/staged_match.h"

namespace features {

using match::GameManager;

void PuzzleEditorBootstrapper::Created() {
  if (forceEditorOnPlay) GameManager::Instance().Choose(Mode());
}

void PuzzleEditorBootstrapper::Begin() {
  // An empty path skips the spawn and ends in the same error as a failed one.
  auto* editor = editorUI.empty() ? nullptr : engine::Spawn<PuzzleEditorUI>(editorUI);
  if (!editor) return base::LogError("PuzzleEditorBootstrapper: editorUI is not assigned!");
  GameManager& game = GameManager::Instance();
  game.staged().EnterPuzzleEditMode();
  if (game.mapManager) game.mapManager->SetEnvironmentOverride(content::MapEnvironment::Observatoire);
  editor->Activate();
}

}  // namespace features
