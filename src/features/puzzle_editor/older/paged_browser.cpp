/*
 * Does the paging, the delayed search and the row spawning that the concrete lists build on.
 * AskFirstPage resets the state and sends through the subclass's Ask; LoadMore sends again with
 * the cursor of the last page. The subclass receives the answer and must pass it to Take, which
 * refuses stale pages, before it draws from _cache. A non-empty _nextCursor means there is more,
 * and a set _loadMoreSentAt means a further page has been asked for.
 */
#include "features/puzzle_editor/older/paged_browser.h"

#include "engine/ui/layout.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {

using core::PuzzleData, engine::Time, ui::Loc;

// Null while offline, so callers test the result before they send.
net::PuzzleChannel* PagedPuzzleBrowser::Connected() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  return network.IsConnected() ? &network.puzzles : nullptr;
}

// Needs a living PuzzleEditorUI whose lists are set.
PuzzleListFaces& PagedPuzzleBrowser::Lists() { return *PuzzleEditorUI::Instance()->lists; }

PuzzleBrowserEntry::Action PagedPuzzleBrowser::Doing(void (PuzzleListFaces::*deed)(const PuzzleData&),
                                                     const PuzzleData& puzzle) {
  // The puzzle is captured by copy, so the action still holds it after _cache has been cleared or
  // has grown. The lists are looked up only at the click.
  return [deed, puzzle] { (Lists().*deed)(puzzle); };
}

void PagedPuzzleBrowser::Wire() {
  if (scroll)
    WhileAlive(scroll->moved, [this](Vec2) {
      if (IsScrolledToBottom()) LoadMore();
    });
  if (!searchInput) return;
  // Each change moves the deadline on: with changes at 10.0 s and 10.2 s, one reload comes in the
  // first frame from 10.55 s.
  WhileAlive(searchInput->changed,
             [this](const std::string&) { _searchDebounceAt = Time().realTime + SearchDebounceSec; });
  WhileAlive(searchInput->submitted, [this](const std::string&) { Reload(); });
}

void PagedPuzzleBrowser::Show() {
  object().SetActive(true);
  ui::AskServer(*this, [this] { Reload(); });
}

void PagedPuzzleBrowser::Frame() {
  if (!_searchDebounceAt || Time().realTime < *_searchDebounceAt) return;
  // Cleared before Reload, which may return early when offline; a deadline left standing would
  // call it again every frame.
  _searchDebounceAt.reset();
  Reload();
}

void PagedPuzzleBrowser::CloseOnEscape() {
  // Takes the same path as a click on the button, so the subclass's wiring decides where Escape
  // leads.
  if (backButton) backButton->Invoke();
}

// --- pages ------------------------------------------------------------------------------------------------------

void PagedPuzzleBrowser::AskFirstPage(net::PuzzleChannel& server) {
  SetText(statusText, Loc::T("common.loading"));
  _cache.clear();
  _nextCursor.clear();
  // With this mark gone, Take refuses an appended page of the former list that arrives late.
  _loadMoreSentAt.reset();
  _searchDebounceAt.reset();
  // Kept as a snapshot: further pages ask for this text even if the player has typed on, and Take
  // compares answers with it.
  _appliedSearch = Typed();
  Ask(server, {});
}

void PagedPuzzleBrowser::LoadMore() {
  if (!HasMore() || !CanSendLoadMore()) return;
  // Set before the label is written, because the label reads it to choose between loading and load
  // more.
  _loadMoreSentAt = Time().realTime;
  LabelLoadMoreButton();
  Ask(*Connected(), _nextCursor);
}

// One request at a time, but a lost answer doesn't block for good: after one sent at 100 s, the
// next may go from 108 s.
bool PagedPuzzleBrowser::CanSendLoadMore() const {
  return Connected() && (!_loadMoreSentAt || Time().realTime - *_loadMoreSentAt >= LoadMoreRetryAfterSec);
}

bool PagedPuzzleBrowser::Take(const net::PuzzleListPage& page) {
  // Drops the answer to an earlier search, such as a page for "cat" once "cats" has been asked. A
  // page that names no search can't be checked and goes on.
  if (page.AppliedSearch && page.AppliedSearch != _appliedSearch) return false;
  // A further page counts only while one is awaited. The first to arrive clears the mark, so a
  // second answer after a retry isn't added twice.
  if (page.AppendToList && !_loadMoreSentAt) return false;
  _loadMoreSentAt.reset();
  if (!page.AppendToList) _cache.clear();
  _cache.insert(_cache.end(), page.Puzzles.begin(), page.Puzzles.end());
  _nextCursor = net::OrEmpty(page.NextCursor);
  return true;
}

// --- rows -------------------------------------------------------------------------------------------------------

PuzzleBrowserEntry* PagedPuzzleBrowser::AddRow() {
  // Null without a prefab or without the entry component on it, so callers check before they fill
  // the row.
  return entryPrefab ? engine::Spawn(entryPrefab, listContainer)->Get<PuzzleBrowserEntry>() : nullptr;
}

void PagedPuzzleBrowser::EndList() {
  // Call this after the rows are spawned, so that the button is added behind them.
  if (HasMore()) {
    _loadMoreButton = engine::Spawn("puzzle_editor/older/load_more", listContainer);
    WhenClicked(_loadMoreButton->Get<Button>(), *this, &PagedPuzzleBrowser::LoadMore, "load more");
    LabelLoadMoreButton();
  }
  engine::RebuildLayout(listContainer);
}

void PagedPuzzleBrowser::LabelLoadMoreButton() {
  if (!_loadMoreButton) return;
  SetText(_loadMoreButton->InChildren<Text>(),
          _loadMoreSentAt ? Loc::T("common.loading") : Loc::T("code.puzzleeditorui.charger_plus"));
}

bool PagedPuzzleBrowser::IsScrolledToBottom() const {
  if (!scroll->content) return false;
  const Object& frame = scroll->viewport ? *scroll->viewport : scroll->object();
  float hidden = scroll->content->transform().Size().y - frame.transform().Size().y;
  // The share still to scroll times the hidden height gives the pixels left below: content 1000
  // and frame 600 at position 0.01 leave 4, which counts as the bottom. Content shorter than the
  // frame gives a negative height and counts too.
  return hidden * scroll->Position().y <= AutoLoadBottomSlackPx;
}

}  // namespace features
