#pragma once
// The small cards at the edge of the board while a puzzle is played from the editor: one for its author, one for the
// community, and the older one for both. And the card that tells of a solution.

#include "core/model/puzzle_data.h"
#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

using PlayResult = std::optional<bool>;  // won or lost; none while it lasts

// Draws the eye to the button that begins anew, for as long as it is enabled.
class PuzzlePlayPulse : public Component {
 public:
  float amplitude = 0.1f, speed = 4.5f;
  Ref<Group> glow;
  FIELDS(PuzzlePlayPulse, amplitude, speed, (glow, MayMiss))

  void Enabled() override { Disabled(); }
  void Frame() override;
  void Disabled() override;

 private:
  float _t = 0;
};

class PuzzlePlayHud : public Component {
 public:
  Ref<Button> restartButton, quitButton;
  FIELDS(PuzzlePlayHud, restartButton, quitButton)

  virtual void Fill(const core::PuzzleData& puzzle, PlayResult result) = 0;
  void Frame() override;

 protected:
  virtual void ShowTurn() = 0;
  static int TurnsPlayed();
  PlayResult _result;

 private:
  int _shownTurn = -1;
};

class CompactPlayHud : public PuzzlePlayHud {
 public:
  Ref<Object> panel;
  Ref<Text> nameText, turnText;
  Ref<PuzzlePlayPulse> restartPulse;
  Color turnColor, lostColor = ui::Rgb(0xFF7A7A), wonColor = ui::Rgb(0xFFE29A);
  FIELDS_AFTER(PuzzlePlayHud, CompactPlayHud, panel, nameText, turnText, restartPulse, turnColor, lostColor, wonColor)

  void Fill(const core::PuzzleData& puzzle, PlayResult result) override;

 private:
  void ShowTurn() override;
};

struct PuzzleOwnTestHudView : CompactPlayHud {
  Ref<Text> infoText, solutionText;
  FIELDS_AFTER(CompactPlayHud, PuzzleOwnTestHudView, infoText, solutionText)

  void Fill(const core::PuzzleData& puzzle, PlayResult result) override;
};

class PuzzleCommunityHudView : public CompactPlayHud {
 public:
  Ref<Object> validatedPill, descriptionBox, recordGroup;
  Ref<Text> authorText, descriptionText, objectiveText, recordText, recordHolderText, commentsCountText;
  std::int32_t descriptionMaxLines = 3;
  Ref<Button> commentsButton;
  FIELDS_AFTER(CompactPlayHud, PuzzleCommunityHudView, validatedPill, descriptionBox, recordGroup, authorText,
               descriptionText, objectiveText, recordText, recordHolderText, commentsCountText, descriptionMaxLines,
               commentsButton)

  void Fill(const core::PuzzleData& puzzle, PlayResult result) override;

 private:
  void ShowRecord(const core::PuzzleData& puzzle);
  void ClampDescription();
};

class OlderTestHud : public PuzzlePlayHud {
 public:
  Ref<Text> testHUDTitleText, testHUDStatsText, returnLabel;
  FIELDS_AFTER(PuzzlePlayHud, OlderTestHud, testHUDTitleText, testHUDStatsText, returnLabel)

  void Fill(const core::PuzzleData& puzzle, PlayResult result) override;

 private:
  void ShowTurn() override;

  std::string _heading, _best;
};

// Tells the author that the puzzle has a solution now, or a better one.
struct PuzzleSolutionView : Component {
  Ref<Text> resolvedText, oldTurnsText, newTurnsText, keptText, readyText;
  Ref<Object> arrow, readyIcon;
  Ref<Button> retryButton, editButton, publishButton;
  FIELDS(PuzzleSolutionView, resolvedText, oldTurnsText, newTurnsText, keptText, readyText, arrow, readyIcon,
         retryButton, editButton, publishButton)

  void Show(const core::PuzzleData& puzzle, int turns, int previousBest);

 private:
  void Write(const core::PuzzleData& puzzle, int turns, int previousBest) const;
};

}  // namespace features
