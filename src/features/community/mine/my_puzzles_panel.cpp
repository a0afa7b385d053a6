/*
 * Runs the window with the player's own puzzles. Pages gather in _pages, and RenderAll copies
 * those of the current tab into _visible; rows, selection and clicks work on that copy by index,
 * so a change of list or tab has to pass through RenderAll. Opening sets the host, connects the
 * page handler and then queries. Frame handles what depends on time: the search box, the wait for
 * the server and the delete confirmation. Deeds on a puzzle reach the host through HandOver.
 */
#include "features/community/mine/my_puzzles_panel.h"

#include "features/parts.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"

namespace features {
namespace {

using core::PuzzleData, core::PuzzleStatus, ui::Loc;
using Host = IMyPuzzlesHost;
using ListState = MyPuzzlesPages::ListState;
using StatusTab = MyPuzzlesPanel::StatusTab;

constexpr std::string_view pagesLink = "pages";

// An index past the last tab counts as Removed, so the cast can't yield a value outside the enum.
StatusTab TabAt(std::size_t index) { return std::min(static_cast<StatusTab>(index), StatusTab::Removed); }

bool InTab(const PuzzleData& puzzle, StatusTab tab) {
  switch (tab) {
    case StatusTab::Drafts: return puzzle.Status == PuzzleStatus::Draft;
    case StatusTab::Testing: return puzzle.Status == PuzzleStatus::Published;
    case StatusTab::Validated: return puzzle.Status == PuzzleStatus::Validated;
    // Compares by order: Hidden and whatever the enum puts after it land in this tab.
    case StatusTab::Removed: return puzzle.Status >= PuzzleStatus::Hidden;
    default: return true;
  }
}

}  // namespace

void MyPuzzlesPanel::RefreshList() {
  if (IsOpen()) Instance().Query(false);
}

void MyPuzzlesPanel::Reveal(const std::string& puzzleId) {
  // Only noted here; OnPage selects the puzzle once a list that is no longer being collected
  // contains it, and Closed forgets it.
  if (IsOpen()) Instance()._revealedId = puzzleId;
}

const PuzzleData* MyPuzzlesPanel::FindLoaded(std::string_view puzzleId) {
  return HasInstance() ? FindPuzzleIn(Instance()._pages.Puzzles(), puzzleId) : nullptr;
}

bool MyPuzzlesPanel::IsGone(std::string_view puzzleId) {
  // A missing puzzle proves something only when the list is whole and unfiltered. While pages are
  // awaited, a search is applied or the last query failed, the answer is false.
  return IsOpen() && Instance()._pages.HasAll() && !FindLoaded(puzzleId);
}

void MyPuzzlesPanel::SetNotificationCount(int count) {
  // Static, so the count is kept while the window is closed and OpenFor can show it later.
  _notificationCount = std::max(count, 0);
  if (IsOpen()) Instance().RefreshBadge();
}

void MyPuzzlesPanel::Created() {
  _isSilent = true;
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    if (IsOpen()) RenderAll();
  });
}

void MyPuzzlesPanel::Built() {
  SetActive(_view->rowTemplate, false);
  SetActive(_view->cellTemplate, false);
  // The three helpers take the view by reference, so they can't exist before it; rendering and
  // Frame use them without a check.
  _search.emplace(*_view, std::bind_front(&MyPuzzlesPanel::Search, this));
  _filler.emplace(*_view);
  _preview.emplace(*_view);
  WireButtons();
  if (_view->listScroll) WhileAlive(_view->listScroll->moved, [this](Vec2) { OnListScrolled(); });
}

void MyPuzzlesPanel::WireButtons() {
  auto leadTo = [this](Ref<Button> button, void (Host::*deed)()) {
    WhenClicked(button, *this, [this, deed] {
      if (_host) (_host->*deed)();
    });
  };
  leadTo(_view->closeButton, &Host::CloseWindow);
  leadTo(_view->backButton, &Host::BackToCommunity);
  leadTo(_view->notificationsButton, &Host::OpenNotifications);
  WhenClicked(_view->createButton, *this, [this] {  // else the new one is hidden from him when he comes back
    if (_view->searchClearButton) _view->searchClearButton->Invoke();
  });
  leadTo(_view->createButton, &Host::CreatePuzzle);
  leadTo(_view->emptyCreateButton, &Host::CreatePuzzle);
  for (std::size_t i = 0; i < _view->tabs.size(); ++i)
    WhenClicked(PuzzleSocialUtil::ButtonOf(_view->tabs[i]), *this, [this, i] { SelectTab(TabAt(i)); });
  WhenClicked(_view->primaryButton, *this, [this] { HandOver(&Host::EditPuzzle, Selected()); });
  WhenClicked(_view->duplicateButton, *this, [this] { HandOver(&Host::DuplicatePuzzle, Selected()); });
}

void MyPuzzlesPanel::OpenFor(Host* host) {
  if (!Open()) return;
  // The host comes before the query, because rendering asks it for the pawns and the locks. The
  // page handler is connected before the query too, so that the answer finds it.
  _host = host;
  WhileAlive(net::NetworkManager::Instance().puzzles.OnMyPuzzlesReceived, &MyPuzzlesPanel::OnPage, pagesLink);
  _search->RefreshBorder();
  RefreshBadge();
  ui::AskServer(_view, [this] { Query(false); });
}

void MyPuzzlesPanel::Closed() {
  _search->Cancel();
  _confirmDeleteId.reset();
  _revealedId.clear();
  // With the flags down, Take refuses a page that still arrives. The loaded puzzles and the tab
  // stay, so the next opening can show the old list while a new one is collected.
  _pages.StopWaiting();
  Disconnect(pagesLink);
}

void MyPuzzlesPanel::Frame() {
  if (!IsOpen()) return;
  _search->Frame();
  if (_pages.GiveUpAfter(CommunityPatience)) RenderAll();
  // The confirmation has run out: the rows are filled again so that the button loses its
  // confirming look, and nothing else needs drawing.
  if (_confirmDeleteId && engine::Time().realTime > _confirmUntil) {
    _confirmDeleteId.reset();
    RenderRows();
  }
  if (_preview->Board().TakeResize() && Selected()) _preview->Board().RenderBoard(*Selected(), Cast());
}

// --- the server ---

void MyPuzzlesPanel::Search(const std::string& text, bool mayRetry) {
  // The same text is searched again only if the caller allows a retry and the last query failed or
  // found no connection. A new text empties the list at once, since the old puzzles don't answer
  // it.
  bool hasFailed = _pages.State() == ListState::Error || _pages.State() == ListState::Offline;
  if (text == _pages.appliedSearch && !(mayRetry && hasFailed)) return;
  _pages.appliedSearch = text;
  Query(true);
}

void MyPuzzlesPanel::Query(bool progressive) {
  _pages.Query(progressive);
  // A background query keeps the old puzzles, and with them the player's place in the list.
  if (_pages.Puzzles().empty()) ScrollToTop(_view->listScroll);
  RenderAll();
}

void MyPuzzlesPanel::OnPage(const net::PuzzleListPage& page) {
  if (!_pages.Take(page)) return;
  // While a background query is collecting, Puzzles() is still the old list, so the reveal waits
  // for the page that completes the new one.
  const PuzzleData* revealed = _pages.IsCollecting() ? nullptr : FindPuzzleIn(_pages.Puzzles(), _revealedId);
  if (revealed) {
    // The choice is looked up among the puzzles of the tab, so a puzzle outside it needs the tab
    // with everything. This comes before RenderAll, which builds _visible from _tab; scrolling
    // comes after it, when the rows are there.
    if (!InTab(*revealed, _tab)) _tab = StatusTab::All;
    _choice.Select(*revealed);
    _revealedId.clear();
  }
  RenderAll();
  if (revealed) _view->ScrollToChosen(_choice, _visible, _rows);
}

void MyPuzzlesPanel::OnListScrolled() {
  // During collection the cursor belongs to the new list, not to the one being scrolled. A list
  // that fits in its frame has no end to reach, so for it a scroll event is enough to ask for
  // more.
  if (_pages.IsCollecting() || (_view->IsListLongerThanItsFrame() && !_view->IsAtEndOfList())) return;
  if (_pages.RequestNextPage()) RefreshListState();
}

// --- what is shown ---

void MyPuzzlesPanel::RenderAll() {
  // The order matters: the choice and the rows are taken from the new _visible, and
  // RenderSelection paints the rows that RenderRows has just made.
  _visible.clear();
  std::ranges::copy_if(_pages.Puzzles(), std::back_inserter(_visible),
                       [this](const PuzzleData& puzzle) { return InTab(puzzle, _tab); });
  _choice.KeepWithin(_visible);
  RefreshTabs();
  RenderRows();
  RefreshListState();
  RenderSelection();
}

void MyPuzzlesPanel::RefreshTabs() {
  // A dash stands for a count that nothing is known about yet. The numbers cover the loaded
  // puzzles only, so they can grow with each page.
  bool isKnown = _pages.State() == ListState::Ready || !_pages.Puzzles().empty();
  for (std::size_t i = 0; i < _view->tabs.size(); ++i) {
    bool isCurrent = TabAt(i) == _tab;
    auto count = std::ranges::count_if(_pages.Puzzles(), [i](const PuzzleData& one) { return InTab(one, TabAt(i)); });
    SetText(_view->tabs[i]->countText, isKnown ? std::to_string(count) : "-");
    PuzzleSocialUtil::PaintTab(_view->tabs[i], _view->TabColors(isCurrent),
                               isCurrent ? _view->tabCountSelectedText : _view->tabCountIdleText);
  }
}

void MyPuzzlesPanel::RenderRows() {
  // Needs a current _visible, which is read by row index. With no confirmation pending the
  // optional is empty and equals no id, so no row is confirming.
  _rows.Show(_visible.size(), _view->rowTemplate, _view->listContent, "Row",
             std::bind_front(&MyPuzzlesPanel::WireRow, this));
  for (std::size_t i = 0; i < _rows.Count(); ++i)
    _filler->FillRow(_rows[i], _visible[i], Cast(), _visible[i].PuzzleId == _confirmDeleteId);
}

void MyPuzzlesPanel::WireRow(MyPuzzlesRowView& row, std::size_t index) {
  // The handlers keep the index and look the puzzle up on the click, so a row that has been filled
  // with another puzzle acts on that one.
  WhenClicked(PuzzleSocialUtil::ButtonOf(row), *this, [this, index] { OnRowClicked(index); });
  WhenClicked(row.commentsButton, *this, [this, index] { HandOver(&Host::OpenComments, Visible(index)); });
  WhenClicked(row.duplicateButton, *this, [this, index] { HandOver(&Host::DuplicatePuzzle, Visible(index)); });
  WhenClicked(row.sideButton, *this, [this, index] { OnSideClicked(index); });
}

void MyPuzzlesPanel::RenderSelection() {
  for (std::size_t i = 0; i < _rows.Count(); ++i) _view->PaintRow(_rows[i], _choice.Is(_visible[i]));
  const PuzzleData* puzzle = Selected();
  SetActive(_view->previewContent, puzzle);
  if (puzzle)
    _preview->RenderPreview(*puzzle, Cast(), _host ? _host->IsLocked(*puzzle) : puzzle->Status != PuzzleStatus::Draft);
}

void MyPuzzlesPanel::RefreshListState() {
  // With 25 drafts loaded and the next page under way, the Testing tab is empty but may still
  // fill, so the empty box stays away until the loading ends.
  bool mayStillCome = _pages.State() == ListState::Ready && _pages.Loading() && !_pages.Puzzles().empty();
  SetActive(_view->emptyBox, _visible.empty() && !mayStillCome);
  for (Ref<Object> part : _view->filledOnly) SetActive(part, !_visible.empty() || mayStillCome);
  SetActive(_view->emptyCreateButton, ExplainEmptyList());
  // The footer speaks of pages being added below the shown rows; a background query gives no such
  // sign.
  SetActive(_view->listFooter, !_visible.empty() && _pages.Loading() && !_pages.IsCollecting());
  if (_view->listFooter) _view->listFooter->MoveLast();
}

bool MyPuzzlesPanel::ExplainEmptyList() {
  auto say = [this](const std::string& title, const std::string& body = {}) {
    _view->ShowEmptyTexts(title, body);
    return false;
  };
  // The order decides between causes that can hold together: a failed search also has an empty
  // list, but the failure is the thing to tell. Only the last case returns true, when the query
  // succeeded, no search is applied and nothing was found; the create button appears for it alone.
  if (_pages.State() == ListState::Error)
    return say(Loc::TOr("mypz.empty.error_title", "Pas de réponse du serveur"),
               Loc::TOr("mypz.empty.error_body", "Vérifie ta connexion, puis relance la recherche."));
  if (_pages.State() == ListState::Offline)
    return say(Loc::TOr("mypz.empty.offline_title", "Pas connecté au serveur"),
               Loc::TOr("mypz.empty.offline_body", "Tes puzzles s'afficheront dès que la connexion sera revenue."));
  if (_pages.State() == ListState::Loading || (_pages.Loading() && _pages.Puzzles().empty()))
    return say(Loc::TOr("mypz.loading", "Chargement..."));
  if (!_pages.appliedSearch.empty())
    return say(Loc::TOr("mypz.empty.no_match_title", "Aucun résultat pour « {0} »", _pages.appliedSearch),
               Loc::TOr("mypz.empty.no_match_body", "Cherche un autre nom, ou colle l'ID d'un puzzle."));
  if (!_pages.Puzzles().empty())
    return say(Loc::TOr("mypz.empty.tab_title", "Rien dans cette catégorie"),
               Loc::TOr("mypz.empty.tab_body", "Tes autres puzzles sont dans l'onglet « Tous »."));
  say(Loc::TOr("mypz.empty.none_title", "Aucun puzzle créé pour le moment"),
      Loc::TOr("mypz.empty.none_body", "Monte ton premier défi : place les unités, trouve la solution, publie-le."));
  return true;
}

void MyPuzzlesPanel::RefreshBadge() {
  PuzzleListView::ShowBadge(_view->notificationsBadge, _view->notificationsBadgeText, _notificationCount);
}

// --- what the player does ---

void MyPuzzlesPanel::SelectTab(StatusTab tab) {
  if (std::exchange(_tab, tab) == tab) return;
  // The armed row may not be in the new tab, so its confirmation doesn't carry over.
  _confirmDeleteId.reset();
  ScrollToTop(_view->listScroll);
  RenderAll();
}

void MyPuzzlesPanel::OnRowClicked(std::size_t index) {
  if (!Visible(index)) return;
  PuzzleChoice::Click click = _choice.Take(_visible[index]);
  // Drawn before the hand-over, since the host may have the list reloaded.
  if (click.isAnother) RenderSelection();
  if (click.isDouble) HandOver(&Host::EditPuzzle, Visible(index));
}

// Hiding takes one click, deleting two.
void MyPuzzlesPanel::OnSideClicked(std::size_t index) {
  const PuzzleData* puzzle = Visible(index);
  if (!puzzle) return;
  double now = engine::Time().realTime;
  // The exchange disarms whatever was armed, so a click on another row moves the confirmation
  // there. With 3 seconds to confirm, a click at 10 arms until 13: a second at 12.5 deletes, one
  // at 13.5 arms again until 16.5.
  bool isConfirmed = std::exchange(_confirmDeleteId, std::nullopt) == puzzle->PuzzleId && now <= _confirmUntil;
  bool hides = MyPuzzlesRowFiller::CanHide(*puzzle);
  if (!hides && !isConfirmed) {
    _confirmDeleteId = puzzle->PuzzleId;
    _confirmUntil = now + DeleteConfirmSec;
  }
  RenderRows();
  if (hides || isConfirmed) HandOver(hides ? &Host::HidePuzzle : &Host::DeletePuzzle, puzzle);
}

// As a copy: the host may have the list loaded anew.
void MyPuzzlesPanel::HandOver(Deed deed, const PuzzleData* puzzle) {
  // Does nothing without a host or a puzzle, so callers can pass Selected() or Visible(index)
  // unchecked.
  if (_host && puzzle) (_host->*deed)(PuzzleData(*puzzle));
}

}  // namespace features
