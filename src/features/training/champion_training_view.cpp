/*
 * Fills the three columns of the training window from the entries, lists and rewards it is given.
 * The grid keeps its tiles while their order holds and binds them anew, whereas tabs, pips and
 * rows are rebuilt on each call. Clicks leave through the view's events as indexes, and the choice
 * itself is kept by the caller. The preview also watches its title's width, because layout can
 * change it after the text is set.
 */
#include "features/training/champion_training_view.h"

#include "base/maths.h"
#include "base/text.h"
#include "engine/graphics/screen.h"
#include "features/parts.h"
#include "features/puzzles/play/objective_text.h"
#include "ui/loc/loc.h"
#include "ui/style/ui_text_size.h"
#include "ui/widgets/screen_fit.h"

namespace features {

using ui::Loc, ui::LocFormat;

// Gives up to two lines, the objective and the turn limit, and an empty text if there is neither.
// A limit of 0 adds no line.
static std::string BuildObjective(const PuzzleSO& puzzle) {
  std::vector<std::string> lines;
  if (std::string parts = ObjectiveParts(puzzle); !parts.empty())
    lines.push_back(Loc::TOr("hud.puzzle.objective", "Objectif : {0}", parts));
  if (puzzle.turnLimit > 0) lines.push_back(LocFormat::Plural(puzzle.turnLimit, "champtraining.turn_limit"));
  return base::Join(lines, "\n");
}

static void SetOptionalText(Ref<Text> label, std::string text) {
  // The label is switched before the text is moved away in the next line. An empty text hides it,
  // so it takes no room.
  SetActive(label, !text.empty());
  SetText(label, LocFormat::KeepPunctuation(std::move(text)));
}

void TrainingPreview::Show(const TrainingEntry& entry, TrainingList list, int index) {
  // Null where the list has no puzzle at this index; the entry's illustration, blank texts and a
  // disabled button then stand in.
  const PuzzleSO* puzzle = list.At(index);
  ShowPicture(puzzle && puzzle->previewSprite ? engine::Load<Sprite>(puzzle->previewSprite.Text())
                                              : entry.Illustration());
  // Has to follow ShowPicture, which hides the host when there is no picture; the board switches
  // it on again.
  ShowBoard(puzzle);
  // Indexes start at 0 and the tag at 1: index 2 of 5 reads "PUZZLE 3 / 5".
  SetText(tagText, Loc::TOr("champtraining.puzzle_tag", "PUZZLE {0} / {1}", index + 1, list.Count()));
  SetText(puzzleTitleText, puzzle ? puzzle->LocalizedName() : "");
  SetOptionalText(objectiveText, puzzle ? BuildObjective(*puzzle) : "");
  SetOptionalText(descriptionText, puzzle ? puzzle->LocalizedDescription() : "");
  if (descriptionScroll) {
    // Stopped first, so that movement left from the former puzzle cannot carry the new description
    // away.
    descriptionScroll->Stop();
    descriptionScroll->SetPosition({0, 1});
  }
  // Needed here because Late reacts to a new width, not to a new title of the same width.
  FitPuzzleTitle();

  bool unlocked = list.IsUnlocked(index);
  SetOptionalText(hintText, unlocked ? ""
                                     : Loc::TOr("champtraining.locked_hint",
                                                "Résous d'abord le puzzle précédent "
                                                "pour débloquer celui-ci."));
  ShowSolveButton(unlocked, puzzle);
}

// The picture is for a puzzle that is missing, and for a template without a board.
void TrainingPreview::ShowBoard(const PuzzleSO* puzzle) {
  SetActive(boardPreview, puzzle);
  if (!puzzle || !boardPreview) return;
  SetActive(illustrationHost, true);
  boardPreview->Show(*puzzle);
}

void TrainingPreview::ShowPicture(Ref<Sprite> picture) {
  SetActive(illustrationHost, bool(picture));
  SetSprite(illustration, picture);
  // Width over height: 800 by 400 gives 2. The lower bound of 1 prevents a division by zero.
  if (picture && illustrationFitter) illustrationFitter->aspect = picture->size.x / std::max(picture->size.y, 1.0f);
}

void TrainingPreview::ShowSolveButton(bool unlocked, bool exists) {
  SetText(solveLabel, Loc::TOr("champtraining.solve", "RÉSOUDRE"));
  if (solveButton) solveButton->isInteractable = unlocked && exists;
  SetActive(solveGlow, unlocked);
}

void TrainingPreview::Late() {
  // The width may settle or change after Show. Comparing it with the last fitted one keeps the
  // measuring out of ordinary frames.
  if (puzzleTitleText && !base::Approximately(puzzleTitleText->transform().Size().x, _titleFitWidth)) FitPuzzleTitle();
}

// One line tall, or as many as it may have.
void TrainingPreview::FitPuzzleTitle() {
  if (!puzzleTitleText || !puzzleTitleLayout) return;
  _titleFitWidth = puzzleTitleText->transform().Size().x;
  // Without a real width yet, any title would seem to wrap; Late tries again once the width
  // changes.
  if (_titleFitWidth <= 1) return;
  auto heightOf = [&](int lines) {
    // "Ag" has a tall letter and one that goes below the line, so it stands for a full line. Two
    // lines are measured as "Ag" above "Ag", which counts the line spacing too.
    return puzzleTitleText->PreferredSize(base::Join(std::vector<std::string>(lines, "Ag"), "\n")).y;
  };
  bool wraps = puzzleTitleText->PreferredSize(_titleFitWidth).y > heightOf(1) * 1.5f;
  // A title that wraps gets the room of the maximum, even if it needs fewer lines. If two lines
  // measure 80, the height is 84.
  float height = std::ceil(heightOf(wraps ? std::max(puzzleTitleMaxLines, 1) : 1) + 4);
  // Both are set, so the layout neither squeezes the title nor plans for another height.
  puzzleTitleLayout->min.y = puzzleTitleLayout->preferred.y = height;
}

// Sets every changing part in both directions, because ShowGrid binds the same tile again and
// again.
void ChampionTileView::Bind(const TrainingEntry& entry, bool isSelected, bool hasReward) {
  float progress = entry.Progress();
  SetFill(progressFill, progress);
  SetColor(progressFill, progress >= 1 ? progressCompleteColor : progressColor);
  SetActive(progressFill, progress > 0);
  Ref<Sprite> face = entry.Portrait();
  SetSprite(portrait, face);
  SetActive(portrait, bool(face));
  SetActive(portraitPlaceholder, !face);
  SetActive(selectedMarker, isSelected);
  SetActive(selectedGlow, isSelected);
  SetActive(crown, entry.showCrown);
  // A waiting reward takes the place of the completion badge, so the two do not show together.
  SetActive(completeBadge, progress >= 1 && !hasReward);
  SetActive(rewardBadge, hasReward);
  SetText(nameText, entry.LocalizedName());
  SetColor(nameText, isSelected ? nameSelectedColor : nameColor);
}

void PuzzleRowView::Bind(TrainingList list, int index, bool isSelected) {
  bool done = list.IsDone(index), unlocked = list.IsUnlocked(index);
  SetColor(background, isSelected ? backgroundSelectedColor : backgroundColor);
  SetColor(border, isSelected ? borderSelectedColor : borderColor);
  SetActive(selectedGlow, isSelected);
  SetActive(selectedChevron, isSelected);
  SetActive(doneSlot, done);
  // Exactly one of the three slots shows. Done comes first, so a solved puzzle does not appear
  // locked even if the list says so; the name's colour follows the same order.
  SetActive(playableSlot, unlocked && !done);
  SetActive(lockedSlot, !unlocked && !done);
  SetText(numberText, std::to_string(index + 1));
  SetText(nameText, list.At(index) ? list.At(index)->LocalizedName() : "?");
  SetColor(nameText, done ? nameDoneColor : unlocked ? namePlayableColor : nameLockedColor);
}

void ChampionTrainingView::Report(Ref<Button> button, base::Event<int>& clicked, int index) {
  // The button owns the listener, so it goes when the button does. The event is held by reference
  // and must outlive the button, as the view's own events do; the index is copied.
  if (button) WhenClicked(button, *button, [&clicked, index] { clicked.Raise(index); });
}

// Each visit brings an answer for every champion, and a new tile would miss the click that is under way.
void ChampionTrainingView::ShowGrid(std::span<const TrainingEntry> entries, int selected, TrainingRewards& rewards) {
  if (!championGrid || !tileTemplate) return;
  // The order holds indexes into entries. With 2, 0, 1 the first tile shows entry 2, and its click
  // reports 2, not its place in the grid.
  if (std::vector<int> order = rewards.DisplayOrder(entries); order != _order) {
    championGrid->ClearChildren();
    _tiles.clear();
    _order = std::move(order);
    for (int index : _order) {
      _tiles.push_back(ShowCopy(tileTemplate, championGrid));
      Report(_tiles.back()->button, entryClicked, index);
    }
  }
  // Runs for kept tiles as well, so progress, selection and rewards stay current without new
  // objects.
  for (std::size_t i = 0; i < _tiles.size(); ++i) {
    const TrainingEntry& entry = entries[_order[i]];
    _tiles[i]->Bind(entry, _order[i] == selected, rewards.EntryHasPendingReward(entry));
  }
}

void ChampionTrainingView::ShowPuzzles(const TrainingEntry& entry, int tab, int selected) {
  TrainingList list{entry.List(tab)};
  SetText(championNameText, base::Upper(entry.LocalizedName()));
  ShowTabs(entry, tab);
  SetText(countText, list.list ? base::Format("{0} / {1}", list.DoneCount(), list.Count()) : "");
  // Both are emptied first, since the loop below adds a pip and a row for each puzzle.
  for (Ref<Object> parent : {pipsRow, puzzleList})
    if (parent) parent->ClearChildren();
  for (int i = 0; i < list.Count(); ++i) {
    ShowCopy(list.IsDone(i) ? pipDoneTemplate : pipTodoTemplate, pipsRow);
    // Tested after the pip is added, so a template without rows still shows the progress.
    if (!rowTemplate || !puzzleList) continue;
    PuzzleRowView& row = *ShowCopy(rowTemplate, puzzleList);
    row.Bind(list, i, i == selected);
    Report(row.button, puzzleClicked, i);
    if (i != selected) continue;
    Start(BringIntoSight(row));
    // The row holds the subscription, so clearing the list ends it and the captured reference is
    // not used afterwards. A changed screen can move the row out of sight.
    row.WhileAlive(engine::ScreenChanged(), [this, &row] { Start(BringIntoSight(row)); });
  }
}

// The row is taken as a Ref because the list may be rebuilt during the wait; the Ref is then empty
// and nothing scrolls.
Sequence ChampionTrainingView::BringIntoSight(Ref<PuzzleRowView> row) {
  co_await ui::ScreenFitted();  // the list has its size by then
  auto* scroll = row ? row->object().InParents<engine::ScrollView>() : nullptr;
  if (scroll) scroll->ScrollTo(row);
}

void ChampionTrainingView::ShowTabs(const TrainingEntry& entry, int selected) {
  if (!tabsRow || !tabTemplate) return;
  tabsRow->ClearChildren();
  for (int i = 0; i < entry.ListCount(); ++i) {
    TrainingList list{entry.List(i)};
    // A missing list gets no tab, but i still counts it, so a click reports the index that
    // entry.List expects.
    if (!list.list) continue;
    // A separator goes before each tab but the first.
    if (tabsRow->ChildCount() > 0) ShowCopy(tabSeparatorTemplate, tabsRow);
    Text& tab = *ShowCopy(tabTemplate, tabsRow);
    tab.text = base::Upper(list.list->LocalizedName());
    // The other tabs carry their own count in small type, as in "NAME 2 / 5"; the open one has its
    // count in countText.
    if (i != selected)
      tab.text = base::Format("{0} <size=70%>{1} / {2}</size>", tab.text, list.DoneCount(), list.Count());
    tab.color = i == selected ? tabActiveColor : tabInactiveColor;
    ui::UiTextSize::Set(tab, i == selected ? tabActiveSize : tabInactiveSize);
    Report(tab.object().Get<Button>(), tabClicked, i);
  }
  // Separators count as children as well: one tab makes 1, two tabs with a separator make 3.
  SetActive(tabsHeading, tabsRow->ChildCount() > 1);  // one alone is named like its champion
}

}  // namespace features
