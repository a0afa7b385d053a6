#pragma once
// The puzzle editor of the scene "Game". It shows one of three faces: the lists of puzzles, a puzzle that is edited, or
// one that is played. The work is done by its parts, which all look at one session.

#include "features/common.h"
#include "features/puzzle_editor/editor_tools.h"
#include "match/orchestration/match_bootstrapper.h"

namespace features {

class EditingFace;
class EditorFlatGrid;
class EditorWorldBoard;
class PuzzleListFaces;
class PuzzleSaving;
class PuzzleTestPlay;

class PuzzleEditorUI : public Component {
 public:
  Ref<Object> backdrop;
  Ref<EditingFace> editorPanel;
  Ref<PuzzleSaving> saving;
  Ref<EditorWorldBoard> worldBoard;
  Ref<EditorFlatGrid> gridContainer;
  Ref<PuzzleTestPlay> testPlay;
  Ref<PuzzleListFaces> lists;
  base::Name testTileTheme;  // none: that of the scene's map
  std::int32_t defaultGridSize = 10;
  static std::span<const base::Field> DescribedFields();

  PuzzleEditorUI();
  static PuzzleEditorUI* Instance() { return _instance.Get(); }  // once it is activated
  static bool IsEditing();
  static void AutoSaveNow();  // before the player is taken elsewhere

  void Activate();
  void Deactivate();
  void ShowEditor(core::PuzzleData puzzle);
  void OnNewPuzzleClicked() { ShowEditor(PuzzleDraft::NewPuzzle(defaultGridSize)); }
  void PlayPublicPuzzle(core::PuzzleData puzzle);
  void LeaveForLists() { ShowFace(Face::Lists); }  // who calls it shows one
  void QuitToMainMenu();

  void Disabled() override;  // also with the scene, whoever leaves it

  EditorSession& session() { return _session; }
  EditorTools& tools() { return _tools; }

 private:
  enum class Face { Lists, Editing, Playing };
  void EnsureWired();
  void WireButtons();
  void WireTestPlay();
  void ShowFace(Face face);
  void SetGameHudHidden(bool hide);

  static inline Ref<PuzzleEditorUI> _instance;
  EditorSession _session;
  EditorTools _tools{_session};
  std::vector<Ref<Object>> _hiddenHud;
};

// Opens the editor when the scene "Game" was loaded for it. Other matches never pay for its panels.
class PuzzleEditorBootstrapper : public match::MatchBootstrapper {
 public:
  std::string editorUI;  // the path of its template
  bool forceEditorOnPlay = false;
  FIELDS(PuzzleEditorBootstrapper, editorUI, forceEditorOnPlay)

  match::GameMode Mode() const override { return match::GameMode::PuzzleEdit; }
  void Created() override;
  void Begin() override;
};

}  // namespace features
