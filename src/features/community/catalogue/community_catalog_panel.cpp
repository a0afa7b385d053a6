/*
 * Runs the catalogue window: it sends the player's searches, filters and scrolling to
 * CatalogPages, and draws the list, its state and the preview from what comes back. Built makes
 * the helpers once, and OpenFor then sets the host, listens for pages and asks for the first one.
 * Each accepted page passes through OnPage to RenderAll. The choice outlives a reload, so that a
 * player who returns finds his puzzle again, even if that takes several pages.
 */
#include "features/community/catalogue/community_catalog_panel.h"

#include "features/parts.h"
#include "features/social/moderation/report_target.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"

namespace features {
namespace {

using ui::Loc;
using Host = ICommunityCatalogHost;
using ListState = CatalogPages::ListState;

// Names the subscription made in OpenFor, so that Closed can drop just that one.
constexpr std::string_view pagesLink = "pages";

std::string LoadingText() { return Loc::TOr("communitypz.loading", "Chargement..."); }

}  // namespace

// A closed window needs nothing here, because OpenFor marks the list as wanted anew and asks for
// it.
void CommunityCatalogPanel::RefreshList() {
  if (IsOpen()) Instance().QueryFirst();
}

// Kept even while the window is closed, since OpenFor draws the badge from it. Negative counts
// become 0.
void CommunityCatalogPanel::SetNotificationCount(int count) {
  _notificationCount = std::max(count, 0);
  if (IsOpen()) Instance().RefreshBadge();
}

void CommunityCatalogPanel::Created() {
  _isSilent = true;
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &CommunityCatalogPanel::OnLanguageChanged);
}

// The helpers hold references to the view, the pages and the ratings, and OpenFor, Frame and
// Closed use them without a check, so they must be made here.
void CommunityCatalogPanel::Built() {
  SetActive(_view->rowTemplate, false);
  SetActive(_view->cellTemplate, false);
  _search.emplace(*_view, std::bind_front(&CommunityCatalogPanel::Search, this));
  _filters.emplace(*_view, _pages, [this] { QueryFirst(); });
  _preview.emplace(*_view, _ratings);
  WireButtons();
  if (_view->listScroll)
    WhileAlive(_view->listScroll->moved, [this](Vec2) {
      // May fire on many moves in a row; AskMore refuses while a page is under way or when there
      // is no cursor for another.
      if (_view->IsListLongerThanItsFrame() && _view->IsAtEndOfList()) QueryMore();
    });
}

void CommunityCatalogPanel::WireButtons() {
  // The host is looked up at the click and not at the wiring, so the buttons follow whichever host
  // OpenFor stored last.
  auto leadTo = [this](Ref<Button> button, void (Host::*deed)()) {
    WhenClicked(button, *this, [this, deed] {
      if (_host) (_host->*deed)();
    });
  };
  leadTo(_view->closeButton, &Host::CloseCatalog);
  leadTo(_view->myPuzzlesButton, &Host::OpenMyPuzzles);
  leadTo(_view->createButton, &Host::CreatePuzzle);
  WhenClicked(_view->loadMoreButton, *this, &CommunityCatalogPanel::QueryMore);
  WhenClicked(_view->playButton, *this, [this] { HandOver(&Host::PlayPuzzle); });
  WhenClicked(_view->commentsButton, *this, [this] { HandOver(&Host::OpenComments); });
}

void CommunityCatalogPanel::OpenFor(Host* host) {
  if (!Open()) return;
  // Set before the filters are refreshed, because Cast gets the pawns from the host.
  _host = host;
  WhileAlive(net::NetworkManager::Instance().puzzles.OnPublicPuzzlesReceived, &CommunityCatalogPanel::OnPage,
             pagesLink);
  _filters->Refresh(Cast().pawns);
  _search->RefreshBorder();
  RefreshBadge();
  _pages.Forget();
  // The length is noted before AskFirst empties the list. If the window is closed and opened again
  // before a list has come, the flag is still set and the earlier length stands: 75 is not
  // overwritten by 0.
  if (!std::exchange(_wasOpened, true)) _listedBefore = _pages.Puzzles().size();
  ui::AskServer(_view, [this] {
    if (_pages.AskMissing()) RenderAll();
  });
}

// Pages that arrive while the window is closed are not heard, which is why each opening asks anew.
void CommunityCatalogPanel::Closed() {
  _filters->CloseLists();
  _search->Cancel();
  Disconnect(pagesLink);
}

void CommunityCatalogPanel::OnLanguageChanged() {
  if (!IsOpen()) return;  // opening does it all
  _filters->Refresh(Cast().pawns);
  RenderAll();
}

void CommunityCatalogPanel::Frame() {
  if (!IsOpen()) return;
  _search->Frame();
  if (_pages.GiveUpAfter(CommunityPatience)) {
    // A farther page failed to come while the player's place was being looked for: the search for
    // it ends, and the choice is fitted to the pages that did come.
    if (!_pages.Puzzles().empty() && std::exchange(_wasOpened, false)) _choice.KeepWithin(_pages.Puzzles());
    RenderAll();
  }
  if (_preview->Board().TakeResize() && Selected()) _preview->Board().RenderBoard(*Selected(), Cast());
}

// --- the server ---

void CommunityCatalogPanel::Search(const std::string& text, bool mayRetry) {
  // The same text is not asked for twice, except as a retry after the server failed to answer.
  if (text == _pages.query.appliedSearch && !(mayRetry && _pages.State() == ListState::Error)) return;
  _pages.query.appliedSearch = text;
  QueryFirst();
}

void CommunityCatalogPanel::QueryFirst() {
  // A new query is no return to an earlier place, so OnPage must not go looking for the old choice
  // on farther pages.
  _wasOpened = false;
  _pages.AskFirst();
  RenderAll();
}

void CommunityCatalogPanel::QueryMore() {
  // The rows stay as they are until the page comes; only the button and its label change.
  if (_pages.AskMore()) RefreshListState();
}

void CommunityCatalogPanel::OnPage(const net::PuzzleListPage& page) {
  if (!_pages.Take(page)) return;
  if (!page.AppendToList) ScrollToTop(_view->listScroll);
  // Who comes back from a puzzle finds it where he left it, on whichever page.
  bool isFartherDown = _wasOpened && !Selected() && _pages.Puzzles().size() < _listedBefore;
  // With 75 listed before and pages of 25, a choice that is not found leads to a second and a
  // third page, and the search stops at 75 or when there is no more to ask for.
  if (isFartherDown && _pages.AskMore()) return RenderAll();
  // Only after that search, or a choice from a farther page would be judged against a list that
  // does not hold it yet.
  _choice.KeepWithin(_pages.Puzzles());
  RenderAll();
  if (std::exchange(_wasOpened, false)) _view->ScrollToChosen(_choice, _pages.Puzzles(), _rows);
}

// --- what is shown ---

void CommunityCatalogPanel::RenderAll() {
  // Comes first, because the rows and the preview show ratings drawn towards these means.
  _ratings.RecomputeMeans(_pages.Puzzles());
  RenderRows();
  RefreshListState();
  RenderSelection();
}

void CommunityCatalogPanel::RenderRows() {
  using enum CatalogQuery::SortTab;
  // Places are numbered in these two sorts only; in the others the rows get no rank and the column
  // title is hidden.
  bool isRanked = _pages.query.sort == Popular || _pages.query.sort == Hard;
  SetActive(_view->rankTitle, isRanked);
  _rows.Show(_pages.Puzzles().size(), _view->rowTemplate, _view->listContent, "Row",
             std::bind_front(&CommunityCatalogPanel::WireRow, this));
  CatalogRowFiller filler(*_view, _ratings, Cast());
  for (std::size_t i = 0; i < _rows.Count(); ++i)
    filler.FillRow(_rows[i], _pages.Puzzles()[i], isRanked ? std::optional(i + 1) : std::nullopt);
}

// Wires a row by its index, not its puzzle, so the row can show another puzzle later without new
// wiring. Both uses check the index, as the list may have become shorter since.
void CommunityCatalogPanel::WireRow(CommunityCatalogRowView& row, std::size_t index) {
  WhenClicked(PuzzleSocialUtil::ButtonOf(row), *this, [this, index] { OnRowClicked(index); });
  auto target = [this, index] {
    return index < _pages.Puzzles().size() ? ReportTargetOf(_pages.Puzzles()[index]) : ReportTarget{};
  };
  // Phones get no report button on the row.
  if (engine::IsPhone()) return;
  auto* report = ReportHoverButton::Attach(row, target, {1, 0.5f}, {1, 0.5f}, {-12, 0});
  if (report) report->StandInsteadOf(row.youPill);
}

void CommunityCatalogPanel::RenderSelection() {
  // Relies on rows and puzzles having the same count and order, so after a change of the list
  // RenderRows has to run first.
  for (std::size_t i = 0; i < _rows.Count(); ++i) _view->PaintRow(_rows[i], _choice.Is(_pages.Puzzles()[i]));
  _preview->RenderPreview(Selected(), Cast());
}

void CommunityCatalogPanel::RefreshListState() {
  bool isEmpty = _pages.Puzzles().empty();
  SetActive(_view->emptyBox, isEmpty);
  if (isEmpty) ExplainEmptyList();
  SetActive(_view->loadMoreButton, !isEmpty && _pages.HasMore());
  SetText(_view->loadMoreLabel,
          _pages.AwaitsMore() ? LoadingText() : Loc::TOr("communitypz.load_more", "Charger plus"));
  if (!_view->loadMoreButton) return;
  _view->loadMoreButton->isInteractable = !_pages.AwaitsMore();
  // Put last among its siblings on each refresh, as rows may have been added since.
  _view->loadMoreButton->object().MoveLast();
}

// The order of the cases matters: an error or a wait explains an empty list better than any filter
// does. AnyFilterActive leaves out hideSolved, so the text about solved puzzles appears only when
// that switch is the sole restriction; with a search as well, the player reads that nothing
// matches.
void CommunityCatalogPanel::ExplainEmptyList() {
  const CatalogQuery& query = _pages.query;
  if (_pages.State() == ListState::Error)
    _view->ShowEmptyTexts(
        Loc::TOr("communitypz.empty.error_title", "Pas de réponse du serveur"),
        Loc::TOr("communitypz.empty.error_body", "Vérifie ta connexion, puis change d'onglet pour réessayer."));
  else if (_pages.State() == ListState::Loading) _view->ShowEmptyTexts(LoadingText());
  else if (query.AnyFilterActive())
    _view->ShowEmptyTexts(
        Loc::TOr("communitypz.empty.no_match_title", "Aucun puzzle ne correspond"),
        Loc::TOr("communitypz.empty.no_match_body", "Essaie une autre recherche ou retire un filtre."));
  else if (query.hideSolved)
    _view->ShowEmptyTexts(
        Loc::TOr("communitypz.empty.all_solved_title", "Tout est résolu ici"),
        Loc::TOr("communitypz.empty.all_solved_body", "Désactive « Masquer les résolus » pour les revoir."));
  else
    _view->ShowEmptyTexts(Loc::TOr("communitypz.empty.none_title", "Aucun puzzle public pour l'instant"),
                          Loc::TOr("communitypz.empty.none_body", "Sois le premier : crée un puzzle et publie-le."));
}

void CommunityCatalogPanel::RefreshBadge() {
  PuzzleListView::ShowBadge(_view->myPuzzlesBadge, _view->myPuzzlesBadgeText, _notificationCount);
}

// --- what the player does ---

void CommunityCatalogPanel::OnRowClicked(std::size_t index) {
  if (index >= _pages.Puzzles().size()) return;
  PuzzleChoice::Click click = _choice.Take(_pages.Puzzles()[index]);
  // Before the double click is handled, so that the window already shows the puzzle that is handed
  // over.
  if (click.isAnother) RenderSelection();
  if (click.isDouble) HandOver(&Host::PlayPuzzle);
}

// As a copy: the host may have the list loaded anew.
void CommunityCatalogPanel::HandOver(void (Host::*deed)(const core::PuzzleData&)) {
  if (_host && Selected()) (_host->*deed)(core::PuzzleData(*Selected()));
}

}  // namespace features
