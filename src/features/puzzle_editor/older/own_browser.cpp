/*
 * Lists the player's own puzzles on top of the shared paging. Reload asks for a first page,
 * OnMyPuzzlesReceived lets Take merge the answer into _cache, and RenderMyPuzzleList draws the
 * cached puzzles that pass the search. The search runs on the server if its pages name the search
 * they applied, and otherwise here at each change of the text. Pages are cached even while the
 * list is hidden; only the drawing waits until it is on.
 */
#include "features/puzzle_editor/older/own_browser.h"

#include "features/puzzle_editor/puzzle_list_faces.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/loc/loc.h"

namespace features {

using core::PuzzleData, ui::Loc;

void OwnPuzzleBrowser::Wire() {
  PagedPuzzleBrowser::Wire();
  WhenClicked(backButton, Lists(), &PuzzleListFaces::OnBrowserBackClicked);
  WhenClicked(newPuzzleButton, Lists(), &PuzzleListFaces::CreatePuzzle);
  WhenClicked(openPublicCatalogButton, Lists(), &PuzzleListFaces::ShowPublicCatalog);
  if (searchInput)
    WhileAlive(searchInput->changed, [this](const std::string&) {
      // Filters the cached puzzles at once, without waiting for the debounced reload that the base
      // class also starts.
      if (!_serverFiltersMySearch) RenderMyPuzzleList();
    });
  WhileAlive(net::NetworkManager::Instance().puzzles.OnMyPuzzlesReceived, &OwnPuzzleBrowser::OnMyPuzzlesReceived);
}

void OwnPuzzleBrowser::Reload() {
  if (!Connected()) return SetText(statusText, Loc::T("code.puzzleeditorui.pas_connecte_au_serveur"));
  // Makes an empty list read as loading instead of as having no puzzles, until a first page is
  // taken.
  _myListInFlight = true;
  AskFirstPage(*Connected());
}

void OwnPuzzleBrowser::Ask(net::PuzzleChannel& server, const net::Text& cursor) {
  server.SendGetMyPuzzles(PuzzlePageSize, cursor, _appliedSearch);
}

void OwnPuzzleBrowser::OnMyPuzzlesReceived(const net::PuzzleListPage& page) {
  // Set before Take, so even a page that is then refused tells who does the filtering.
  _serverFiltersMySearch = page.AppliedSearch.has_value();
  if (!Take(page)) return;
  if (!page.AppendToList) _myListInFlight = false;
  RenderMyPuzzleList();
  // An appended page doesn't scroll to the top, as the reader is further down the list.
  if (!page.AppendToList) ScrollToTop();
}

// Changes the cached copy only and redraws; nothing is sent to the server.
void OwnPuzzleBrowser::MarkHidden(const std::string& puzzleId) {
  for (PuzzleData& puzzle : _cache)
    if (puzzle.PuzzleId == puzzleId) puzzle.Status = core::PuzzleStatus::Hidden;
  RenderMyPuzzleList();
}

// Knows only the pages loaded so far, so nullptr can also mean a puzzle on a later page. The
// pointer leads into _cache: don't keep it past the next page or reload.
const PuzzleData* OwnPuzzleBrowser::Find(const std::string& puzzleId) const {
  auto found = std::ranges::find(_cache, puzzleId, &PuzzleData::PuzzleId);
  return found == _cache.end() ? nullptr : &*found;
}

void OwnPuzzleBrowser::RenderMyPuzzleList() {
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
  SetText(statusText, Status(shown));
  if (shown > 0) EndList();
}

bool OwnPuzzleBrowser::PassesSearch(const PuzzleData& puzzle) const {
  // Both sides are lowercased, so "CAS" finds "Castle". A text of blanks alone lets every puzzle
  // through.
  std::string search = base::Lower(Typed());
  auto holdsIt = [&](const std::string& text) { return base::Lower(text).find(search) != std::string::npos; };
  return _serverFiltersMySearch || base::Trim(search).empty() || holdsIt(puzzle.DisplayName) ||
         holdsIt(puzzle.PuzzleId);
}

std::string OwnPuzzleBrowser::Status(int shown) const {
  if (shown > 0)
    return HasMore() ? Loc::T("code.puzzleeditorui.0_puzzle_s_d_autres_disponibles", shown)
                     : Loc::T("code.puzzleeditorui.0_puzzle_s", shown);
  // Comes before the messages for an empty list, since an answer on its way or a search about to
  // start may still bring rows.
  if (_myListInFlight || IsSearchDue()) return Loc::T("common.loading");
  return base::Trim(Typed()).empty() ? Loc::T("code.puzzleeditorui.aucun_puzzle_cree_pour_le_moment")
                                     : Loc::T("code.puzzleeditorui.aucun_resultat_pour_0", Typed());
}

}  // namespace features
