#include "features/training/champion_training_view.h"

#include "base/text.h"
#include "features/parts.h"
#include "ui/style/ui_text_size.h"

namespace features {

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
  SetActive(playableSlot, unlocked && !done);
  SetActive(lockedSlot, !unlocked && !done);
  SetText(numberText, std::to_string(index + 1));
  SetText(nameText, list.At(index) ? list.At(index)->LocalizedName() : "?");
  SetColor(nameText, done ? nameDoneColor : unlocked ? namePlayableColor : nameLockedColor);
}

void ChampionTrainingView::Report(Ref<Button> button, base::Event<int>& clicked, int index) {
  if (button) WhenClicked(button, *button, [&clicked, index] { clicked.Raise(index); });
}

void ChampionTrainingView::ShowGrid(std::span<const TrainingEntry> entries, int selected, TrainingRewards& rewards) {
  if (!championGrid || !tileTemplate) return;
  championGrid->ClearChildren();
  for (int index : rewards.DisplayOrder(entries)) {
    ChampionTileView& tile = *ShowCopy(tileTemplate, championGrid);
    tile.Bind(entries[index], index == selected, rewards.EntryHasPendingReward(entries[index]));
    Report(tile.button, entryClicked, index);
  }
}

void ChampionTrainingView::ShowPuzzles(const TrainingEntry& entry, int tab, int selected) {
  TrainingList list{entry.List(tab)};
  SetText(championNameText, base::Upper(entry.LocalizedName()));
  ShowTabs(entry, tab);
  SetText(countText, list.list ? base::Format("{0} / {1}", list.DoneCount(), list.Count()) : "");
  for (Ref<Object> parent : {pipsRow, puzzleList})
    if (parent) parent->ClearChildren();
  for (int i = 0; i < list.Count(); ++i) {
    ShowCopy(list.IsDone(i) ? pipDoneTemplate : pipTodoTemplate, pipsRow);
    if (!rowTemplate || !puzzleList) continue;
    PuzzleRowView& row = *ShowCopy(rowTemplate, puzzleList);
    row.Bind(list, i, i == selected);
    Report(row.button, puzzleClicked, i);
  }
}

void ChampionTrainingView::ShowTabs(const TrainingEntry& entry, int selected) {
  if (!tabsRow || !tabTemplate) return;
  tabsRow->ClearChildren();
  for (int i = 0; i < entry.ListCount(); ++i) {
    TrainingList list{entry.List(i)};
    if (!list.list) continue;
    if (tabsRow->ChildCount() > 0) ShowCopy(tabSeparatorTemplate, tabsRow);
    Text& tab = *ShowCopy(tabTemplate, tabsRow);
    tab.text = base::Upper(list.list->LocalizedName());
    if (i != selected)
      tab.text = base::Format("{0} <size=70%>{1} / {2}</size>", tab.text, list.DoneCount(), list.Count());
    tab.color = i == selected ? tabActiveColor : tabInactiveColor;
    ui::UiTextSize::Set(tab, i == selected ? tabActiveSize : tabInactiveSize);
    Report(tab.object().Get<Button>(), tabClicked, i);
  }
  SetActive(tabsHeading, tabsRow->ChildCount() > 1);  // one alone is named like its champion
}

}  // namespace features
