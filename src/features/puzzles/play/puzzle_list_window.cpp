#include "features/puzzles/play/puzzle_list_window.h"

#include "base/maths.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void PuzzleListWindow::Created() {
  engine::GroupOf(object()).alpha = 0;
  WhenClicked(buttonCloseListPuzzle, *this, &PuzzleListWindow::Hide);
}

void PuzzleListWindow::Show(std::span<const PuzzleListSO* const> lists) {
  if (!listPuzzleGrid || !listPuzzleGrid->Child(0)) return;
  SetActive(*this, true);
  listPuzzleGrid->ClearChildren(1);
  SetActive(listPuzzleGrid->Child(0), false);
  int best = match::PuzzleSprint::GetSprintBestScore();
  AddEntry("Sprint",
           best >= 1 ? Loc::T("code.puzzleui.puzzle_sprint_best_0", best) : Loc::T("code.puzzleui.puzzle_sprint"),
           [this] { sprintChosen.Raise(); });
  for (const PuzzleListSO* list : lists)
    AddEntry(list->listId.Text(), list->LocalizedName(), [this, list] { listChosen.Raise(*list); });
  _fade.Restart(*this, FadeModal(true));
}

void PuzzleListWindow::Hide() {
  _fade.Restart(*this, FadeModal(false));
}

void PuzzleListWindow::AddEntry(std::string_view name, std::string_view label, std::function<void()> choose) {
  Object* entry = match::ShownCopy(listPuzzleGrid->Child(0), listPuzzleGrid, name);
  SetText(entry->InChildren<Text>(), label);
  if (Button* button = entry->Get<Button>())
    WhenClicked(button, *button, [this, choose = std::move(choose)] {
      Hide();
      choose();
    });
}

Sequence PuzzleListWindow::FadeModal(bool isShown) {
  Group& group = engine::GroupOf(object());
  if (!isShown) group.isInteractable = group.blocksPointer = false;
  co_await match::RealTween(modalFadeDuration, [&group, from = group.alpha, isShown](float t) {
    group.alpha = base::Lerp(from, isShown ? 1.0f : 0.0f, t);
  });
  group.isInteractable = group.blocksPointer = isShown;
  SetActive(*this, isShown);
}

}  // namespace features
