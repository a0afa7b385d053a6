/*
 * Splits the sprint card in two: a view that writes given values into its parts, and a component
 * that listens to the game, decides when the card is shown and calls the view. The view knows
 * nothing of the sprint itself; the time, score and attempts reach it as arguments. Between events
 * and drawing stand the flags _failed and _isStale.
 */
#pragma once
// The card over the board during a sprint. When the run is over it hands it to the tower's window.

#include "engine/assets/template.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/puzzles/sprint/ascent.h"
#include "ui/style/rgb.h"

namespace features {

class SprintAscensionHudView : public Component {
 public:
  // The bar's fill is the remaining time divided by this, so 150 seconds fill half of it.
  static constexpr float FullBarSeconds = 300;

  Ref<Text> titleText, clockText, scoreText, metaText, objectiveText;
  Ref<Graphic> timeBarFill;
  Ref<Picture> objectiveIcon;
  Ref<Object> sequenceHost;
  Ref<Text> moreText;  // the host's first child: how many icons are left out
  Ref<engine::Template> sequenceIconPrefab;
  int maxSequenceIcons = 0;  // 0: all
  Ref<Object> failMessage;
  Ref<Text> failText, retryLabel;
  Ref<Button> retryButton;
  Ref<Graphic> retryBackground;
  std::vector<Ref<Graphic>> retryAccents;
  Color clockColor, pausedColor = ui::Rgb(0x7FE0FF), barColor = ui::Rgb(0xF1C84B);
  Color retryColor = ui::Rgb(0x16205C), retryAccentColor = ui::Rgb(0xF0CF7A);
  Color retryFailedColor = ui::Rgb(0xE8BE60), retryFailedAccentColor = ui::Rgb(0x1B1405);
  FIELDS(SprintAscensionHudView, titleText, clockText, scoreText, metaText, objectiveText, timeBarFill, objectiveIcon,
         sequenceHost, moreText, sequenceIconPrefab, maxSequenceIcons, failMessage, failText, retryLabel, retryButton,
         retryBackground, retryAccents, clockColor, pausedColor, barColor, retryColor, retryAccentColor,
         retryFailedColor, retryFailedAccentColor)

  using Attempts = std::span<const core::SprintPuzzleAttempt>;
  void ShowClock(float remaining, bool isPaused);
  void ShowRun(int score, Attempts attempts, const std::string& progress /*" (0/4) + …"*/, bool hasFailed);

 private:
  void ShowPuzzle(Attempts attempts, const std::string& progress);
  void RefreshSequence(Attempts attempts, bool hasFailed);

  // No second of a running clock is -1, so the first ShowClock writes the text.
  int _shownSecond = -1;
};

class SprintAscensionHud : public Component {
 public:
  // If the sprint started first, its starting event would be missed and the baseline would stay
  // empty.
  static constexpr int stepOrder = -10;  // it listens before the scene starts a sprint

  void Started() override;
  void Frame() override;

 private:
  void NotifySprintStarting();
  void SetFailed(bool hasFailed);
  bool Build();
  void Tick(float remaining, bool isPaused);
  void OnSprintComplete(int score);
  // Static, so that it can be handed to the panel as a plain function, without tying it to this
  // component.
  static void RestartSprint();

  Ref<SprintAscensionHudView> _view;
  // Holds the state before the run; its attempts and score are filled in on a copy at the end.
  FinishedSprint _baseline;
  // Stale from the outset, so the first frame that shows the card also fills it.
  bool _failed = false, _isStale = true;
  int _lastTickSecond = -1;
};

}  // namespace features
