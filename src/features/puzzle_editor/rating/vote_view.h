/*
 * Holds the parts of a voting card and the two choices made on it, both kept as floats on the
 * shown scale. Configure takes the player's completion besides the puzzle and the turn count,
 * while ShowWaiting does without one. Vote and Assume are const, so reading the card's result
 * leaves the choices as they stand. VoteScale has static functions and no state, so its
 * conversions can be used without a card.
 */
#pragma once
// The card on which a solved puzzle gets its stars, its difficulty and a word for its author.

#include "features/puzzle_editor/rating/puzzle_rating.h"
#include "ui/style/rgb.h"

namespace features {

class PuzzleVoteView : public PuzzleRatingScreen {
 public:
  // A character outside the 16-bit range, such as an emoji, uses two of the 500, so neither a
  // count of bytes nor one of visible characters gives the same limit.
  static constexpr int PlayCommentMaxLength = 500;  // UTF-16 units, as the server counts

  Ref<Object> window, recordGroup, recordArrow, newRecordPill, interestGroup, difficultyGroup, commentGroup;
  Ref<Text> puzzleLineText, turnsText, recordText, recordNewText, statusText, interestValueText, interestHintText;
  Ref<Text> difficultyValueText, difficultyAverageText, commentsButtonText, commentCounter, skipLabel;
  std::vector<Ref<Picture>> starFills;
  std::vector<Ref<Button>> starHalfButtons, starFullButtons, difficultyButtons;
  std::vector<Ref<Graphic>> difficultySegments;
  std::vector<Ref<Text>> difficultyLevelLabels;
  // One colour per level, at indices 0 to 4. The -1 that DifficultyLevel gives when nothing is
  // chosen is no index into this list.
  std::vector<Color> difficultyColors{ui::Rgb(0xF0CF7A), ui::Rgb(0xE8B052), ui::Rgb(0xFFB345), ui::Rgb(0xFF8A4A),
                                      ui::Rgb(0xF25252)};
  Color segmentOff = ui::Rgb(0x1A2350);
  Ref<Group> submitGroup;
  FIELDS_AFTER(PuzzleRatingScreen, PuzzleVoteView, window, puzzleLineText, turnsText, recordGroup, recordText,
               recordArrow, recordNewText, newRecordPill, statusText, interestGroup, interestValueText,
               interestHintText, starFills, starHalfButtons, starFullButtons, difficultyGroup, difficultyValueText,
               difficultySegments, difficultyButtons, difficultyLevelLabels, difficultyAverageText, difficultyColors,
               segmentOff, commentGroup, commentsButtonText, commentCounter, skipLabel, submitGroup)

  void ShowWaiting(const core::PuzzleData& played, int turns) override;
  void Configure(const core::PuzzleData& played, int turns, const Completion& completion) override;
  // Empty when there is no vote to give, so test it before reading the value.
  std::optional<PuzzleVote> Vote() const override;
  Completion Assume(const core::PuzzleData& played) const override;

  void Created() override;

 private:
  void WireChoices(const std::vector<Ref<Button>>& buttons, float& choice, float first, float step);
  void ShowRecord(const core::PuzzleData& played, const Completion& completion);
  void ShowControls(bool areShown);
  void WriteHeading(const core::PuzzleData& played, int turns);
  void BeginWith(const Completion& before);  // the vote that was given earlier
  void WriteControls(const core::PuzzleData& played, const Completion& completion);
  void RefreshVoteValues();
  void RefreshStars();
  void RefreshDifficulty();
  void UpdateCommentCounter();
  Color LevelColor(int level) const;

  // Both start at 0, which means that nothing has been chosen yet.
  float _stars = 0, _difficulty = 0;
};

// Votes are shown in halves from 0.5 to 5, where 0 is no choice, and travel as 1 to 100.
struct VoteScale {
  // Ten half steps stand for a hundred scores, so once a score is rounded to a half, ToServerScale
  // can't be counted on to give back the number it came from.
  static float FromServerScale(int score);
  static int ToServerScale(float shown);
  static int DifficultyLevel(float shown);  // 0 to 4, or -1
  static std::string DifficultyLevelName(int level);
  static std::string InterestWord(float stars);
  static std::string FormatHalf(float shown);
};

}  // namespace features
