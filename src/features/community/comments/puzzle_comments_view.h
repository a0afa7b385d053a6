/*
 * The view keeps references to the template's parts and paints what it is handed, while the window
 * class holds the puzzle, the comments and the current sort. The window works out a
 * PuzzleRatingSummary for RenderSummary and passes the index of the sort to PaintSorts. It then
 * clones rowTemplate once per comment and lets FillRow write into the clone.
 */
#pragma once
// The parts of the comments window, and how its summary and its rows are filled.

#include "engine/ui/scroll_view.h"
#include "features/community/puzzle_social_util.h"
#include "net/wire/puzzle_records.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

struct PuzzleCommentRowView : Component {
  // The window uses this as the vertical offset when it attaches a row's report button.
  static constexpr float ReportBottom = 10;

  Ref<Text> initialText, nameText, difficultyText, dateText, commentText;
  Ref<Object> starsRoot;
  std::vector<Ref<Picture>> starFills;
  Ref<engine::Panel> difficultyPill;
  FIELDS(PuzzleCommentRowView, initialText, nameText, starsRoot, starFills, difficultyPill, difficultyText, dateText,
         commentText)

  void LeaveRoomForReport(Vec2 buttonSize);
};

struct PuzzleRatingSummary {
  float interest = 0, difficulty = 0;  // of 100; 0: nobody has said
  // When worked out from comments, this is the larger of the two counts, as a comment may rate
  // only one side: 3 interest and 5 difficulty votes give 5.
  int votes = 0;
};

struct PuzzleCommentsView : ui::ClosableView {
  Ref<Object> puzzlePlate, listContent, emptyBox;
  Ref<Button> dimButton;
  Ref<Text> puzzleNameText, interestValueText, interestCaption, difficultyValueText, difficultyCaption;
  Ref<Text> countValueText, countCaption, emptyText;
  std::vector<Ref<Picture>> interestStarFills;
  std::vector<Ref<Graphic>> difficultySegments;
  // Button i selects the sort with value i, so the order must be recent, best, worst.
  std::vector<Ref<MyPuzzlesTabView>> sorts;
  Ref<engine::ScrollView> listScroll;
  Ref<PuzzleCommentRowView> rowTemplate;

  std::vector<Color> levelColors{ui::Rgb(0xF0CF7A), ui::Rgb(0xE8B052), ui::Rgb(0xFFB345), ui::Rgb(0xFF8A4A),
                                 ui::Rgb(0xF25252)};
  Color segmentOff = ui::Rgb(0x2A3668), noVoteText = ui::Rgb(0x8A93C0), interestValueColor = ui::Rgb(0xFFE29A);
  Color tabSelectedBackground = ui::Rgb(0x16205C), tabSelectedBorder = ui::Rgb(0xF0CF7A);
  Color tabSelectedText = ui::Rgb(0xF0CF7A), tabIdleBackground = ui::Rgb(0x2B2D42);
  Color tabIdleBorder = ui::Rgb(0x37427A), tabIdleText = ui::Rgb(0xD6DDF2);

  FIELDS_AFTER(ui::ClosableView, PuzzleCommentsView, puzzlePlate, puzzleNameText, dimButton, interestValueText,
               interestStarFills, interestCaption, difficultyValueText, difficultySegments, difficultyCaption,
               countValueText, countCaption, sorts, listScroll, listContent, rowTemplate, emptyBox, emptyText,
               levelColors, segmentOff, noVoteText, interestValueColor, tabSelectedBackground, tabSelectedBorder,
               tabSelectedText, tabIdleBackground, tabIdleBorder, tabIdleText)

  void RenderSummary(const PuzzleRatingSummary& summary, std::optional<int> comments) const;
  void PaintSorts(std::size_t current) const;
  // The author comes separately because the window puts a fallback name where the comment's
  // username is empty.
  void FillRow(PuzzleCommentRowView& row, const net::PuzzleCommentInfo& comment, const std::string& author) const;

 private:
  Color LevelColor(int level) const;
  void RenderInterest(const PuzzleRatingSummary& summary) const;
  void RenderDifficulty(const PuzzleRatingSummary& summary) const;
};

}  // namespace features
