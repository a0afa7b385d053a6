/*
 * Runs the window in which a list is chosen, and the button that tells how far the played list has
 * come. The window rebuilds its entries at each Show from the grid's first child, fades through
 * one restartable sequence, and reports a click by an event once it has begun to hide. The button
 * writes name and progress, then reuses a growing pool of pips, laid out in one row or, where that
 * is too wide, in two.
 */
#include "features/puzzles/play/puzzle_list_window.h"

#include "base/maths.h"
#include "engine/ui/layout_group.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void PuzzleListWindow::Created() {
  // FadeModal starts from the alpha it finds, so the first opening needs a 0 here to rise from.
  engine::GroupOf(object()).alpha = 0;
  WhenClicked(buttonCloseListPuzzle, *this, &PuzzleListWindow::Hide);
}

void PuzzleListWindow::Show(std::span<const PuzzleListSO* const> lists) {
  if (!listPuzzleGrid || !listPuzzleGrid->Child(0)) return;
  SetActive(*this, true);
  // The first child stays, since AddEntry copies it; it is switched off so that the model itself
  // never shows as an entry.
  listPuzzleGrid->ClearChildren(1);
  SetActive(listPuzzleGrid->Child(0), false);
  int best = match::PuzzleSprint::GetSprintBestScore();
  AddEntry("Sprint",
           best >= 1 ? Loc::T("code.puzzleui.puzzle_sprint_best_0", best) : Loc::T("code.puzzleui.puzzle_sprint"),
           [this] { sprintChosen.Raise(); });
  // The entry holds a pointer to the list, not a copy, so the lists must outlive the entries.
  for (const PuzzleListSO* list : lists)
    AddEntry(list->listId.Text(), list->LocalizedName(), [this, list] { listChosen.Raise(*list); });
  _fade.Restart(*this, FadeModal(true));
}

void PuzzleListWindow::Hide() { _fade.Restart(*this, FadeModal(false)); }

void PuzzleListWindow::AddEntry(std::string_view name, std::string_view label, std::function<void()> choose) {
  Object* entry = match::ShownCopy(listPuzzleGrid->Child(0), listPuzzleGrid, name);
  SetText(entry->InChildren<Text>(), label);
  if (Button* button = entry->Get<Button>())
    WhenClicked(button, *button, [this, choose = std::move(choose)] {
      Hide();
      choose();
    });
}

// Input is cut before a fade out begins and given back only when a fade in has ended, so a closing
// window takes no second choice. Starting from the present alpha avoids a jump when one fade
// replaces another halfway. The object goes inactive last, or the fade out would not be seen.
Sequence PuzzleListWindow::FadeModal(bool isShown) {
  Group& group = engine::GroupOf(object());
  if (!isShown) group.isInteractable = group.blocksPointer = false;
  co_await match::RealTween(modalFadeDuration, [&group, from = group.alpha, isShown](float t) {
    group.alpha = base::Lerp(from, isShown ? 1.0f : 0.0f, t);
  });
  group.isInteractable = group.blocksPointer = isShown;
  SetActive(*this, isShown);
}

void PuzzleListHudButton::Show(const PuzzleListSO* list, int index) {
  SetActive(*this, true);
  int count = list ? static_cast<int>(list->puzzles.size()) : 0;
  SetText(kickerText, list ? list->LocalizedName() : Loc::T("hud.puzzlelist.kicker_default"));
  // The index is clamped before it is counted from 1: index 7 in a list of 5 reads as 5 of 5.
  SetText(valueText, count < 1 ? Loc::T("hud.puzzlelist.all")
                               : Loc::T("hud.puzzlelist.progress", std::clamp(index, 0, count - 1) + 1, count));
  // A missing list has a count of 0 and fails here, which the dereference below relies on.
  bool hasPips = pipsRoot && pipTemplate && count > 1 && count <= maxPips;
  SetActive(pipsRoot, hasPips);
  if (!hasPips) return;
  ShowPips(*list, index);
  LayoutPips(count);
}

void PuzzleListHudButton::ShowPips(const PuzzleListSO& list, int index) {
  SetActive(pipTemplate, false);
  // Pips are added but not removed; those beyond a shorter list are hidden and serve again for a
  // longer one.
  while (_pips.size() < list.puzzles.size())
    _pips.push_back(Clone(pipTemplate, pipsRoot, base::Format("Pip {0}", _pips.size() + 1))->Get<Graphic>());
  for (int i = 0; i < std::ssize(_pips); ++i) {
    bool isUsed = i < std::ssize(list.puzzles);
    SetActive(_pips[i], isUsed);
    // The current puzzle keeps its own colour even when it is solved already.
    if (isUsed) SetColor(_pips[i], i == index ? pipCurrent : IsSolved(list.puzzles[i]) ? pipDone : pipTodo);
  }
}

void PuzzleListHudButton::LayoutPips(int count) {
  auto* row = pipsRoot->Get<engine::Row>();
  float side = pipTemplate->transform().Size().x, gap = row ? row->spacing : 5;
  // There is one gap fewer than pips: 10 of side 12 with gap 5 need 17 * 10 - 5 = 165. The half
  // unit forgives rounding.
  bool fitsOneRow = (side + gap) * static_cast<float>(count) - gap <= pipsRoot->transform().Size().x + 0.5f;
  // In two rows the pips are placed by hand, so the row's own layout is switched off for that.
  if (row) row->SetEnabled(fitsOneRow);
  if (!fitsOneRow) return LayoutTwoRows(count, side, std::max(gap - 2, 2.0f));
  for (const Ref<Graphic>& pip : _pips) SetSize(pip, {side, side});
}

// Both end at the right edge.
void PuzzleListHudButton::LayoutTwoRows(int count, float side, float gap) {
  // An odd pip goes to the upper row: 9 make 5 above and 4 below.
  int perRow = (count + 1) / 2;
  // Solves for the side at which a full row just fills the width: 100 wide, gap 3 and 10 pips give
  // 103 / 10 - 3 = 7.3. Pips shrink to fit but don't grow beyond the template.
  float size = std::min(side, (pipsRoot->transform().Size().x + gap) / static_cast<float>(perRow) - gap);
  float step = size + gap;
  for (int i = 0; i < count; ++i) {
    bool isUpper = i < perRow;
    // How many pips stand to the right in the same row. Of 9, the pips at 4 and 8 get 0 and touch
    // the right edge, while the one at 5 gets 3.
    int following = (isUpper ? perRow : count) - 1 - i;
    engine::Transform& pip = _pips[i]->transform();
    pip.SetAnchors({1, 0.5f}, {1, 0.5f});
    pip.SetPivot({0.5f, 0.5f});
    pip.SetSize({size, size});
    pip.SetAnchoredPosition({-step * static_cast<float>(following) - size / 2, isUpper ? step / 2 : -step / 2});
  }
}

}  // namespace features
