#pragma once
// The panel beside a puzzle. It follows the orchestrator, and its buttons ask the orchestrator; what it shows is the
// work of the components beside it.

#include "features/puzzles/play/puzzle_end_panels.h"
#include "features/puzzles/play/puzzle_list_window.h"
#include "features/puzzles/play/puzzle_panel_collapse.h"
#include "features/puzzles/play/puzzle_sprint_display.h"
#include "ui/sound/sound_manager.h"

namespace features {

class PuzzleUI : public Component {
 public:
  Ref<Object> puzzlePanel;
  float panelBaseHeight = 250;  // long texts make it taller
  Ref<Button> inGameRestartButton, navPreviousButton, navNextButton;
  Vec2 restartWidths;  // beside a way on of the same width, and alone; none: both keep theirs
  Ref<Object> speedButton;
  Ref<PuzzleListHudButton> listHudButton;
  Ref<PuzzleListWindow> listPuzzleModal;
  std::vector<base::Name> puzzleLists;  // what that window offers
  Ref<PuzzleInfoLines> lines;
  Ref<PuzzleEndPanels> endPanels;
  Ref<PuzzleSprintDisplay> sprintDisplay;
  Ref<PuzzlePanelCollapse> collapse;
  FIELDS(PuzzleUI, puzzlePanel, panelBaseHeight, inGameRestartButton, navPreviousButton, navNextButton, restartWidths,
         (speedButton, MayMiss), (listHudButton, MayMiss), listPuzzleModal, puzzleLists, lines, endPanels,
         sprintDisplay, collapse)

  // Who starts a puzzle with a sound of their own writes the frame's number here.
  static inline std::int64_t NavSoundFrame = -1;
  static void StartWithSound(ui::SoundPicker sound);  // in place of the click's, too
  static void RetrySprintPuzzle(bool hasFailed);

  void HideForLesson();
  void OnRestart();
  void OnNextPuzzle();
  void OnPreviousPuzzle();
  void ShowListModal();

  void Created() override;
  void Started() override;

 private:
  void WireButtons();
  void OnPuzzleStartedHandler();
  void BindForCurrentPuzzle();
  void ShowInGame();
  void Refresh();
  void WriteAnew();
  void UpdateNavButtons();
  void WidenNextButton();
  void UpdatePuzzlePanelHeight();
  void OnPuzzleComplete(bool success);
  std::function<void()> FromEndScreen(void (PuzzleUI::*action)());
  void OnSelectPuzzleList(const PuzzleListSO& list);

  void StartSprint();
  void ShowInGameSprint();
  void OnSprintAttemptsChanged();
  void OnSprintCompleteHandler(int finalScore);

  enum class Stage { None, Playing, Won, Lost, Sprint };
  Stage _stage = Stage::None;
};

}  // namespace features
