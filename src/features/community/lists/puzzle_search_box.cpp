/*
 * Turns edits of a search field into calls of the owner's search callback. Changes only push a
 * deadline forward, and the owner must call Frame regularly for it to take effect; submitting and
 * clearing go to Apply directly.
 */
#include "features/community/lists/puzzle_search_box.h"

#include "engine/objects/clock.h"
#include "features/social/social_ui.h"

namespace features {

PuzzleSearchBox::PuzzleSearchBox(PuzzleListView& view, Search search) : _view(view), _search(std::move(search)) {
  WhenClicked(view.searchClearButton, view, [this] {
    SetText(_view.searchField, "");
    Apply(false);
  });
  // Without a field there is nothing to listen to, but the clear button above stays wired.
  if (!view.searchField) return;
  view.WhileAlive(view.searchField->changed, [this](const std::string&) {
    _searchAt = engine::Time().realTime + SearchDebounceSec;
    RefreshBorder();
  });
  view.WhileAlive(view.searchField->submitted, [this](const std::string&) { Apply(true); });
}

void PuzzleSearchBox::Frame() {
  if (_searchAt && engine::Time().realTime >= *_searchAt) Apply(true);
}

void PuzzleSearchBox::Apply(bool mayRetry) {
  // Drops the pending deadline, so one text is not searched twice.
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
