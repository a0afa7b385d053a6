#pragma once
// What the puzzle's panel says: of the puzzle at hand, and of a sprint.

#include "core/model/server_records.h"
#include "engine/assets/template.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"

namespace net {
struct SprintResultEvent;
}

namespace features {

// What the panel says of the puzzle at hand: name, story, objective, turn, and what the medals ask for.
class PuzzleInfoLines : public Component {
 public:
  Ref<Text> titleText;
  Ref<Text> descriptionText;  // also takes the lines that have no text of their own
  Ref<Text> objectiveText, turnsText, medalsText;
  Ref<Object> goldFill, silverFill, bronzeFill;
  FIELDS(PuzzleInfoLines, titleText, descriptionText, objectiveText, turnsText, medalsText, goldFill, silverFill,
         bronzeFill)

  void ShowTitle(std::string_view title);
  void Describe(const PuzzleSO& puzzle, int turnsPlayed, int orbsCollected);
  void ShowOnly(std::string_view description);
  void UpdateStarFills(int stars);
  void HideDetails();  // all but title, objective and what the medals ask for
  void Hide();

 private:
  void WarnOfLastTurn(const PuzzleSO& puzzle, int turnsPlayed);

  bool _lastTurnWarned = false;
};

// One puzzle of a sprint: whether it is solved, how hard it is, how often it was tried.
struct SprintSequenceIcon : Component {
  Ref<Picture> icon;
  Ref<Graphic> background;
  Ref<Text> difficultyText;
  Ref<Sprite> successSprite, failSprite, playedSprite;
  Color successColor{0.94f, 0.81f, 0.48f, 1}, failColor{0.9f, 0.3f, 0.3f, 1};
  Color successIconColor, failIconColor{0, 0, 0, 1}, playedColor{0.62f, 0.67f, 0.87f, 1};
  FIELDS(SprintSequenceIcon, icon, background, difficultyText, successSprite, failSprite, playedSprite, successColor,
         failColor, successIconColor, failIconColor, playedColor)

  static Object* Add(Ref<engine::Template> model, Part host, const core::SprintPuzzleAttempt& attempt);
  void Bind(bool success, int difficulty, int attempts = 1);
  void ShowAsPlayed();  // nothing is decided yet
};

std::string SprintClockText(float remainingSeconds);  // "2:05"

// The puzzle's panel during a sprint: score, clock, an icon for each puzzle, and the result. The card of the tower
// takes its place where there is one.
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
