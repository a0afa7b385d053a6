/*
 * Implements the player's own list and the community's list on the shared paging. Both send a
 * request from Ask and let Take decide whether an answer still counts, but they draw differently.
 * The own list redraws everything from _cache, because it may have to filter by the typed text
 * itself. The community's list leaves all filtering to the server and adds just the rows of each
 * further page.
 */
#include "features/puzzle_editor/older/puzzle_browsers.h"

#include "content/pawns/pawn_database.h"
#include "features/community/catalogue/catalog_filters.h"
#include "features/parts.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/loc/loc.h"

namespace features {

using core::PuzzleData, ui::Loc;

// --- the player's own -------------------------------------------------------------------------------------------

void OwnPuzzleBrowser::Wire() {
  // The base wires the scrolling and the delayed reload; the handler for the search field below
  // only adds the filtering of what is cached.
  PagedPuzzleBrowser::Wire();
  WhenClicked(backButton, Lists(), &PuzzleListFaces::OnBrowserBackClicked);
  WhenClicked(newPuzzleButton, Lists(), &PuzzleListFaces::CreatePuzzle);
  WhenClicked(openPublicCatalogButton, Lists(), &PuzzleListFaces::ShowPublicCatalog);
  if (searchInput)
    WhileAlive(searchInput->changed, [this](const std::string&) {
      // Once the server filters, the cache already holds its matches, so there is nothing to sift
      // here until the reload answers.
      if (!_serverFiltersMySearch) RenderMyPuzzleList();
    });
  WhileAlive(net::NetworkManager::Instance().puzzles.OnMyPuzzlesReceived, &OwnPuzzleBrowser::OnMyPuzzlesReceived);
}

void OwnPuzzleBrowser::Reload() {
  // Returns before the flag below is set, so an offline list doesn't claim to be loading.
  if (!Connected()) return SetText(statusText, Loc::T("code.puzzleeditorui.pas_connecte_au_serveur"));
  _myListInFlight = true;
  AskFirstPage(*Connected());
}

void OwnPuzzleBrowser::Ask(net::PuzzleChannel& server, const net::Text& cursor) {
  server.SendGetMyPuzzles(PuzzlePageSize, cursor, _appliedSearch);
}

void OwnPuzzleBrowser::OnMyPuzzlesReceived(const net::PuzzleListPage& page) {
  // Taken from each page, refused ones included: a page that carries an applied search, even an
  // empty one, means that the server filters.
  _serverFiltersMySearch = page.AppliedSearch.has_value();
  if (!Take(page)) return;
  // Only a first page ends the wait that Reload began; a further page has its own mark in the base
  // class.
  if (!page.AppendToList) _myListInFlight = false;
  RenderMyPuzzleList();
  if (!page.AppendToList) ScrollToTop(scroll);
}

// Touches the local copy alone, so that the row shows the new status without another request.
void OwnPuzzleBrowser::MarkHidden(const std::string& puzzleId) {
  for (PuzzleData& puzzle : _cache)
    if (puzzle.PuzzleId == puzzleId) puzzle.Status = core::PuzzleStatus::Hidden;
  RenderMyPuzzleList();
}

// Looks through the loaded pages only and gives nullptr otherwise. The result points into _cache,
// which the next page may move or clear.
const PuzzleData* OwnPuzzleBrowser::Find(const std::string& puzzleId) const {
  auto found = std::ranges::find(_cache, puzzleId, &PuzzleData::PuzzleId);
  return found == _cache.end() ? nullptr : &*found;
}

void OwnPuzzleBrowser::RenderMyPuzzleList() {
  // A hidden list still fills its cache, which Find reads, but spawns no rows.
  if (!listContainer || !IsOn()) return;
  listContainer->ClearChildren();
  int shown = 0;
  for (const PuzzleData& puzzle : _cache) {
    if (!PassesSearch(puzzle)) continue;
    ++shown;
    if (PuzzleBrowserEntry* row = AddRow())
      row->SetupOwn(puzzle, {.onEdit = Doing(&PuzzleListFaces::EditPuzzle, puzzle),
                             .onDuplicate = Doing(&PuzzleListFaces::DuplicatePuzzle, puzzle),
                             .onDelete = Doing(&PuzzleListFaces::DeletePuzzle, puzzle),
                             .onHide = Doing(&PuzzleListFaces::HidePuzzle, puzzle),
                             .onComments = Doing(&PuzzleListFaces::OpenComments, puzzle)});
  }
  // The count is of puzzles that passed the search: 25 cached with 3 matches gives 3.
  SetText(statusText, Status(shown));
  if (shown > 0) EndList();
}

bool OwnPuzzleBrowser::PassesSearch(const PuzzleData& puzzle) const {
  // The name and the id are lowercased as well, so the case typed doesn't matter. Blanks around a
  // word aren't cut off for the comparison, only for the test whether anything was typed.
  std::string search = base::Lower(Typed());
  auto holdsIt = [&](const std::string& text) { return base::Lower(text).find(search) != std::string::npos; };
  return _serverFiltersMySearch || base::Trim(search).empty() || holdsIt(puzzle.DisplayName) ||
         holdsIt(puzzle.PuzzleId);
}

std::string OwnPuzzleBrowser::Status(int shown) const {
  if (shown > 0)
    return HasMore() ? Loc::T("code.puzzleeditorui.0_puzzle_s_d_autres_disponibles", shown)
                     : Loc::T("code.puzzleeditorui.0_puzzle_s", shown);
  // Waiting is checked first, so the player isn't told that there is nothing while an answer or a
  // delayed search is still due.
  if (_myListInFlight || IsSearchDue()) return Loc::T("common.loading");
  return base::Trim(Typed()).empty() ? Loc::T("code.puzzleeditorui.aucun_puzzle_cree_pour_le_moment")
                                     : Loc::T("code.puzzleeditorui.aucun_resultat_pour_0", Typed());
}

// --- the community's --------------------------------------------------------------------------------------------

void PublicPuzzleBrowser::Wire() {
  PagedPuzzleBrowser::Wire();
  WhenClicked(backButton, Lists(), &PuzzleListFaces::ShowBrowser);
  WhenClicked(publicSearchButton, *this, &PublicPuzzleBrowser::Reload);
  WhenClicked(publicTabValidatedButton, *this, [this] { TogglePublicTab(true); });
  WhenClicked(publicTabPublishedButton, *this, [this] { TogglePublicTab(false); });
  // Shows the starting state of the tabs, as no click has drawn them yet.
  UpdatePublicTabVisuals();
  WireFilters();
  WhileAlive(net::NetworkManager::Instance().puzzles.OnPublicPuzzlesReceived,
             &PublicPuzzleBrowser::OnPublicPuzzlesReceived);
}

void PublicPuzzleBrowser::WireFilters() {
  // A new choice in either dropdown asks for a first page again, since the cursor at hand belongs
  // to the former filter.
  for (Ref<engine::Dropdown> filter : {pawnDropdown, maxTurnsDropdown})
    if (filter) WhileAlive(filter->changed, [this](int) { Reload(); });
  RefreshPublicFilterTexts();
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { RefreshPublicFilterTexts(); });
  if (!maxTurnsDropdown) return;
  // The dash takes index 0, so that each later index equals the turns it shows and needs no
  // conversion in Ask.
  maxTurnsDropdown->options = {"—"};
  for (int turns = 1; turns <= PublicMaxTurnsOptions; ++turns)
    maxTurnsDropdown->options.push_back(std::to_string(turns));
}

void PublicPuzzleBrowser::RefreshPublicFilterTexts() {
  if (!pawnDropdown) return;
  // Has to come before the reset of the ids: afterwards the old index would no longer lead to the
  // chosen pawn.
  std::string chosen = CurrentPawnFilter();
  // Ids and options are reset and then grow in step; adding to one without the other would make
  // the filter pick the wrong pawn.
  _publicPawnFilterIds = {""};
  pawnDropdown->options = {Loc::T("code.puzzleeditorui.filtre_pion_tous")};
  SetValue(pawnDropdown, 0);
  for (const content::PawnSO* champion : CatalogFilters::ChampionsToFilterBy(*Lists().Pawns())) {
    _publicPawnFilterIds.push_back(champion->pawnId.String());
    pawnDropdown->options.push_back(draft().summons.PawnDisplayName(_publicPawnFilterIds.back()));
    // Puts the earlier choice back at its new place, which may differ if the pawns now come in
    // another order. If it isn't found, the filter stays on all pawns.
    if (_publicPawnFilterIds.back() == chosen)
      SetValue(pawnDropdown, static_cast<int>(_publicPawnFilterIds.size()) - 1);
  }
}

std::string PublicPuzzleBrowser::CurrentPawnFilter() const {
  // The cast makes a negative value too large for the list, so one test covers both ends. Without
  // a dropdown the index is 0.
  auto index = static_cast<std::size_t>(pawnDropdown ? pawnDropdown->value : 0);
  return index < _publicPawnFilterIds.size() ? _publicPawnFilterIds[index] : "";
}

// One of the two always stays on.
void PublicPuzzleBrowser::TogglePublicTab(bool validated) {
  bool& clicked = validated ? _showValidated : _showPublished;
  bool& other = validated ? _showPublished : _showValidated;
  clicked = !clicked;
  // If the click turned its tab off, the other is forced on; if it turned it on, the other stays
  // as it was.
  other = other || !clicked;
  UpdatePublicTabVisuals();
  Reload();
}

void PublicPuzzleBrowser::UpdatePublicTabVisuals() {
  for (auto [tab, isOn] :
       {std::pair(publicTabValidatedButton, _showValidated), std::pair(publicTabPublishedButton, _showPublished)})
    if (tab) SetAlpha(tab->object().Get<Graphic>(), isOn ? 1 : 0.45f);
}

std::string PublicPuzzleBrowser::PublicStatusFilter() const {
  // An empty text asks for both states. Past this line exactly one tab is on, so testing one
  // settles it.
  if (_showValidated && _showPublished) return "";
  return _showValidated ? "Validated" : "Published";
}

void PublicPuzzleBrowser::Reload() {
  if (Connected()) AskFirstPage(*Connected());
}

void PublicPuzzleBrowser::Ask(net::PuzzleChannel& server, const net::Text& cursor) {
  std::string champion = CurrentPawnFilter();
  // An empty pawn id becomes an empty list rather than a list with an empty id, and without a
  // turns dropdown 0 is sent.
  server.SendGetPublicPuzzles(
      {.search = searchInput ? net::Text(_appliedSearch) : net::Text(),
       .limit = PuzzlePageSize,
       .cursor = cursor,
       .statusFilter = PublicStatusFilter(),
       .maxTurns = maxTurnsDropdown ? std::clamp(maxTurnsDropdown->value, 0, PublicMaxTurnsOptions) : 0,
       .pawnIds = champion.empty() ? net::Texts() : std::vector{champion}});
}

// While it is hidden, the pages are those of the catalogue window.
void PublicPuzzleBrowser::OnPublicPuzzlesReceived(const net::PuzzleListPage& page) {
  // The order matters: Take changes the cache and the cursor, so a hidden list must be turned away
  // before it.
  if (!IsOn() || !Take(page) || !listContainer) return;
  // The old button would otherwise stay between the former rows and the new ones. A first page
  // clears the whole list, button included.
  page.AppendToList ? engine::Destroy(_loadMoreButton) : listContainer->ClearChildren();
  SetText(statusText, Status());
  // Goes over the page and not the cache: after a second page of 25 the cache holds 50, but 25
  // rows are already there.
  for (const PuzzleData& puzzle : page.Puzzles)
    if (PuzzleBrowserEntry* row = AddRow())
      row->SetupPublic(puzzle, {.onPlay = Doing(&PuzzleListFaces::PlayPuzzle, puzzle),
                                .onComments = Doing(&PuzzleListFaces::OpenComments, puzzle)});
  if (!_cache.empty()) EndList();
  if (!page.AppendToList) ScrollToTop(scroll);
}

std::string PublicPuzzleBrowser::Status() const {
  // Counts the cache rather than the page, so the number grows as further pages come in.
  if (_cache.empty()) return Loc::T("code.puzzleeditorui.aucun_puzzle_public");
  return HasMore() ? Loc::T("code.puzzleeditorui.0_puzzle_s_d_autres_disponibles", _cache.size())
                   : Loc::T("code.puzzleeditorui.0_puzzle_s_public_s", _cache.size());
}

}  // namespace features
