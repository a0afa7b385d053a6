#pragma once
// The puzzle's panel during a sprint: score, clock, an icon for each puzzle, and the result. The card of the tower
// takes its place where there is one.

#include "engine/ui/button.h"
#include "features/puzzles/play/puzzle_info_lines.h"
#include "features/puzzles/sprint/sprint_sequence_icon.h"

namespace net {
struct SprintResultEvent;
}

namespace features {

class PuzzleSprintDisplay : public Component {
 public:
  static constexpr float PuzzlePanelHeightStep = 50;
  static constexpr int SequencePerHeightStep = 10;

  Ref<PuzzleInfoLines> lines;
  Ref<Text> sprintTimerText;
  Ref<Button> sprintRestartButton, sprintShowLeaderboardButton;
  Ref<engine::Template> sprintSequenceIconPrefab;
  Ref<Object> sprintInGameSequenceContainer;
  FIELDS(PuzzleSprintDisplay, lines, sprintTimerText, sprintRestartButton, sprintShowLeaderboardButton,
         sprintSequenceIconPrefab, sprintInGameSequenceContainer)

  void ShowRun();
  void ShowFailure() { _sprintPuzzleFailed = true; }
  void ShowEnd(int finalScore, bool wasPlayed);
  void Hide();
  void RefreshInGameSequence();

  bool HasFailed() const { return _sprintPuzzleFailed; }
  float ExtraHeight() const;  // for the rows of icons

  void Started() override;

 private:
  Sequence RunClock();
  std::string SprintLine() const;
  void OnSprintResultSaved(const net::SprintResultEvent& result);
  void OnShowSprintLeaderboard();

  engine::SequenceHandle _clock;
  bool _sprintPuzzleFailed = false;
  std::optional<int> _sprintFinalScore;  // while the end is shown
};

}  // namespace features
