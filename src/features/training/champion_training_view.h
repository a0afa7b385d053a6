/*
 * Declares the window's view and the three pieces it is made of: the preview, the champion tile
 * and the puzzle row. The references are filled from the layouts through FIELDS, and many may stay
 * empty where a template lacks the part. Tiles, rows, tabs and pips are copies of the template
 * members, made while showing. The view holds no selection: it is passed in with each call, and
 * clicks go out as events.
 */
#pragma once
// The training's window: champions on the left, the puzzles of one in the middle, one puzzle on the right.

#include "engine/ui/fitter.h"
#include "engine/ui/scroll_view.h"
#include "features/community/board/puzzle_board_preview.h"
#include "features/training/champion_tutorial_catalog.h"
#include "features/training/training_rewards.h"
#include "ui/escape/escape_router.h"

namespace features {

// The right column of the training: the chosen puzzle, and the button that starts it.
class TrainingPreview : public Component {
 public:
  // Surrounds the picture; it is shown when there is a picture or a board.
  Ref<Object> illustrationHost;
  Ref<PuzzleBoardPreview> boardPreview;
  Ref<Picture> illustration;
  // Takes the picture's own proportions, so that it is not stretched.
  Ref<engine::AspectFitter> illustrationFitter;
  Ref<Text> tagText, puzzleTitleText, objectiveText, descriptionText, hintText, solveLabel;
  // Its minimum and preferred heights are overwritten whenever the title is fitted.
  Ref<engine::LayoutElement> puzzleTitleLayout;
  // Room given to a title that wraps; a value below 1 counts as 1.
  int puzzleTitleMaxLines = 2;
  Ref<engine::ScrollView> descriptionScroll;
  Ref<Button> solveButton;
  Ref<Object> solveGlow;
  FIELDS(TrainingPreview, illustrationHost, boardPreview, illustration, illustrationFitter, tagText, puzzleTitleText,
         objectiveText, descriptionText, hintText, solveLabel, puzzleTitleLayout, puzzleTitleMaxLines,
         descriptionScroll, solveButton, solveGlow)

  void Show(const TrainingEntry& entry, TrainingList list, int index);
  // Fits the title again when its width has changed since the last time.
  void Late() override;

 private:
  // Call it after ShowPicture, since both switch illustrationHost.
  void ShowBoard(const PuzzleSO* puzzle);
  void ShowPicture(Ref<Sprite> picture);
  void ShowSolveButton(bool unlocked, bool exists);
  void FitPuzzleTitle();

  // The title's width at the last fitting. No real width is -1, so the first Late fits it in any
  // case.
  float _titleFitWidth = -1;
};

// One champion in the grid. It keeps no state beyond its look, so Bind may be called at any time
// with new values.
struct ChampionTileView : Component {
  Ref<Button> button;
  Ref<Picture> progressFill, portrait;
  Ref<Object> portraitPlaceholder, selectedMarker, selectedGlow, crown, completeBadge, rewardBadge;
  Ref<Text> nameText;
  Color nameColor = ui::Rgb(0xC9CFE8), nameSelectedColor = ui::Rgb(0xF0CF7A);
  Color progressColor = ui::Rgb(0x45B4FF), progressCompleteColor = ui::Rgb(0xE3B560);
  FIELDS(ChampionTileView, button, progressFill, portrait, portraitPlaceholder, selectedMarker, selectedGlow, crown,
         completeBadge, rewardBadge, nameText, nameColor, nameSelectedColor, progressColor, progressCompleteColor)

  void Bind(const TrainingEntry& entry, bool isSelected, bool hasReward);
};

// One puzzle of the open tutorial: its number, its name and one of three state slots. Rows are
// made anew whenever the puzzles are shown, so no reference to one should be kept across calls.
struct PuzzleRowView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border;
  Ref<Object> selectedGlow, doneSlot, playableSlot, lockedSlot, selectedChevron;
  Ref<Text> numberText, nameText;
  Color backgroundColor = ui::Rgb(0x17234C), backgroundSelectedColor = ui::Rgb(0x1F2C5A);
  Color borderColor = ui::Rgb(0x34467E), borderSelectedColor = ui::Rgb(0xD9A53A);
  Color nameDoneColor = ui::Rgb(0xE3E7FA), namePlayableColor, nameLockedColor = ui::Rgb(0x6F78A8);
  FIELDS(PuzzleRowView, button, background, border, selectedGlow, doneSlot, playableSlot, lockedSlot, selectedChevron,
         numberText, nameText, backgroundColor, backgroundSelectedColor, borderColor, borderSelectedColor,
         nameDoneColor, namePlayableColor, nameLockedColor)

  void Bind(TrainingList list, int index, bool isSelected);
};

// Needs ShowGrid and ShowPuzzles to be called again after each change of choice, because it does
// not follow its own events.
class ChampionTrainingView : public ui::ClosableView {
 public:
  Ref<Button> menuButton;
  Ref<Object> championGrid;
  Ref<ChampionTileView> tileTemplate;
  // tabTemplate is the text itself, and the Button that makes a tab clickable has to sit on the
  // same object.
  Ref<Text> championNameText, tabTemplate, countText;
  Ref<Object> tabsHeading, tabsRow, tabSeparatorTemplate, pipsRow, pipDoneTemplate, pipTodoTemplate, puzzleList;
  Ref<PuzzleRowView> rowTemplate;
  Ref<TutoRewardBox> rewardBox;
  Ref<TrainingPreview> preview;
  Color tabActiveColor, tabInactiveColor = ui::Rgb(0xCDD2EB).WithAlpha(0.5f);
  float tabActiveSize = 34, tabInactiveSize = 28;
  FIELDS_AFTER(ui::ClosableView, ChampionTrainingView, menuButton, championGrid, tileTemplate, championNameText,
               tabTemplate, countText, tabsHeading, tabsRow, tabSeparatorTemplate, pipsRow, pipDoneTemplate,
               pipTodoTemplate, puzzleList, rowTemplate, rewardBox, preview, tabActiveColor, tabInactiveColor,
               tabActiveSize, tabInactiveSize)

  base::Event<int> entryClicked, tabClicked, puzzleClicked;

  // The entries must keep their order between calls, because kept tiles still report the indexes
  // they were made with.
  void ShowGrid(std::span<const TrainingEntry> entries, int selected, TrainingRewards& rewards);
  // tab is an index into the entry's lists and selected one into that list's puzzles, both from 0.
  void ShowPuzzles(const TrainingEntry& entry, int tab, int selected);

 private:
  void ShowTabs(const TrainingEntry& entry, int selected);
  void Report(Ref<Button> button, base::Event<int>& clicked, int index);
  Sequence BringIntoSight(Ref<PuzzleRowView> row);

  // The entry index behind each tile, in the order shown; comparing it with the new order decides
  // whether tiles are made again.
  std::vector<int> _order;
  // Runs parallel to _order: both are replaced together, and tile i belongs to entry _order[i].
  std::vector<Ref<ChampionTileView>> _tiles;
};

}  // namespace features
