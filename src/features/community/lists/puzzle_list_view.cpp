/*
 * Supplies the colours, texts and scroll checks that puzzle lists share, and runs the search field
 * above them. Typing sets a deadline, Frame fires the search once it has passed, and submitting or
 * clearing searches at once. Those routes meet in Apply, which hands the text to the owner's
 * callback.
 */
#include "features/community/lists/puzzle_list_view.h"

#include "engine/objects/clock.h"
#include "features/community/puzzle_words.h"
#include "features/parts.h"
#include "features/social/social_ui.h"

namespace features {

PuzzleBoxColors PuzzleListView::TabColors(bool isSelected) const {
  if (isSelected) return {tabSelectedBackground, tabSelectedBorder, tabSelectedText};
  return {tabIdleBackground, tabIdleBorder, tabIdleText};
}

void PuzzleListView::PaintRow(Part row, bool isSelected) const {
  PuzzleSocialUtil::PaintBox(
      row, nullptr, {isSelected ? rowSelectedBackground : rowBackground, isSelected ? rowSelectedBorder : rowBorder});
}

Color PuzzleListView::TileColor(const core::PuzzleData& puzzle, core::Position tile) const {
  core::TileType type = TileAt(puzzle, tile);
  if (type == core::TileType::Hole) return cellHole;
  if (type == core::TileType::Energy) return cellEnergy;
  // Plain tiles alternate like a chessboard: (0,0) sums to 0 and is light, (1,0) sums to 1 and is
  // dark.
  return (tile.X + tile.Y) % 2 == 0 ? cellLight : cellDark;
}

std::string PuzzleListView::Highlight(std::string_view plain) const {
  return PuzzleWords::Highlight(base::Replace(plain, " ", "\u00A0"), highlightText);  // a number stays with its word
}

void PuzzleListView::ShowEmptyTexts(const std::string& title, const std::string& body) const {
  SetText(emptyTitleText, title);
  SetOrHide(emptyBodyText, body);
}

bool PuzzleListView::IsListLongerThanItsFrame() const {
  if (!listScroll || !listScroll->content) return false;
  // Without a viewport the scroll view's own object is the frame. The extra unit in the comparison
  // keeps a rounding difference from counting as overflow.
  const Object& frame = listScroll->viewport ? *listScroll->viewport : listScroll->object();
  return listScroll->content->transform().Size().y > frame.transform().Size().y + 1;
}

bool PuzzleListView::IsAtEndOfList() const {
  constexpr float nearTheEnd = 0.05f;
  // The vertical position falls to 0 at the bottom, so the last twentieth of the way already
  // counts as the end.
  return listScroll && listScroll->Position().y <= nearTheEnd;
}

void PuzzleListView::ShowBadge(Part badge, Ref<Text> label, int count) {
  SetActive(badge, count > 0);
  // 99 is still written out, 100 becomes "99+".
  SetText(label, count < 100 ? std::to_string(count) : "99+");
}

// --- the search ---

PuzzleSearchBox::PuzzleSearchBox(PuzzleListView& view, Search search) : _view(view), _search(std::move(search)) {
  WhenClicked(view.searchClearButton, view, [this] {
    // The field is emptied before Apply reads it. Apply also cancels any deadline that the change
    // has set.
    SetText(_view.searchField, "");
    Apply(false);
  });
  if (!view.searchField) return;
  view.WhileAlive(view.searchField->changed, [this](const std::string&) {
    // Each change moves the deadline, so the search waits for 0.35 seconds without typing.
    _searchAt = engine::Time().realTime + SearchDebounceSec;
    RefreshBorder();
  });
  view.WhileAlive(view.searchField->submitted, [this](const std::string&) { Apply(true); });
}

void PuzzleSearchBox::Frame() {
  if (_searchAt && engine::Time().realTime >= *_searchAt) Apply(true);
}

void PuzzleSearchBox::Apply(bool mayRetry) {
  // Cancelling comes first: a submitted text would otherwise be searched again when the old
  // deadline passed.
  Cancel();
  RefreshBorder();
  _search(SocialUi::Typed(_view.searchField), mayRetry);
}

void PuzzleSearchBox::RefreshBorder() {
  bool isActive = !SocialUi::Typed(_view.searchField).empty();
  SetActive(_view.searchClearButton, isActive);
  if (auto* box = _view.searchField ? _view.searchField->object().Get<engine::Panel>() : nullptr)
    box->borderColor = isActive ? _view.searchActiveBorder : _view.searchIdleBorder;
}

}  // namespace features
