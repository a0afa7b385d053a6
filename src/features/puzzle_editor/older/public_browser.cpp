/*
 * Lists the community's puzzles with filters for status, pawn and turns. Changing a filter starts
 * over at the first page, and Ask reads the filters as they stand when it sends. Answers go
 * through Take into _cache, but only the rows of the new page are spawned, behind those already
 * shown. The pawn dropdown and _publicPawnFilterIds are filled together, so that an option's index
 * finds its id.
 */
#include "features/puzzle_editor/older/public_browser.h"

#include "content/pawns/pawn_database.h"
#include "features/community/catalogue/catalog_filters.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/loc/loc.h"

namespace features {

using core::PuzzleData, ui::Loc;

void PublicPuzzleBrowser::Wire() {
  PagedPuzzleBrowser::Wire();
  WhenClicked(backButton, Lists(), &PuzzleListFaces::ShowBrowser);
  // Searches at once, without the delay that typing has.
  WhenClicked(publicSearchButton, *this, &PublicPuzzleBrowser::Reload);
  WhenClicked(publicTabValidatedButton, *this, [this] { TogglePublicTab(true); });
  WhenClicked(publicTabPublishedButton, *this, [this] { TogglePublicTab(false); });
  UpdatePublicTabVisuals();
  WireFilters();
  WhileAlive(net::NetworkManager::Instance().puzzles.OnPublicPuzzlesReceived,
             &PublicPuzzleBrowser::OnPublicPuzzlesReceived);
}

// --- filters ----------------------------------------------------------------------------------------------------

void PublicPuzzleBrowser::WireFilters() {
  for (Ref<engine::Dropdown> filter : {pawnDropdown, maxTurnsDropdown})
    if (filter) WhileAlive(filter->changed, [this](int) { Reload(); });
  RefreshPublicFilterTexts();
  // The option texts are translated when they are filled in, so a change of language has to fill
  // them again.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { RefreshPublicFilterTexts(); });
  if (!maxTurnsDropdown) return;
  // The index of an option is its number of turns: 0 is the dash, 3 is "3". Ask can therefore send
  // the dropdown's value as it is.
  maxTurnsDropdown->options = {"—"};
  for (int turns = 1; turns <= PublicMaxTurnsOptions; ++turns)
    maxTurnsDropdown->options.push_back(std::to_string(turns));
}

void PublicPuzzleBrowser::RefreshPublicFilterTexts() {
  if (!pawnDropdown) return;
  // Remembered by id and read before the ids are reset, because the rebuild below puts the
  // dropdown back to 0.
  std::string chosen = CurrentPawnFilter();
  // The empty id at index 0 belongs to the option for all pawns.
  _publicPawnFilterIds = {""};
  pawnDropdown->options = {Loc::T("code.puzzleeditorui.filtre_pion_tous")};
  SetValue(pawnDropdown, 0);
  for (const content::PawnSO* champion : CatalogFilters::ChampionsToFilterBy(*Lists().Pawns())) {
    _publicPawnFilterIds.push_back(champion->pawnId.String());
    pawnDropdown->options.push_back(draft().summons.PawnDisplayName(_publicPawnFilterIds.back()));
    // The id just added is the last one: with "", A and B in the list, choosing B gives 3 - 1 = 2.
    // A choice that is no longer offered leaves 0.
    if (_publicPawnFilterIds.back() == chosen)
      SetValue(pawnDropdown, static_cast<int>(_publicPawnFilterIds.size()) - 1);
  }
}

std::string PublicPuzzleBrowser::CurrentPawnFilter() const {
  // A negative value turns into a huge index, fails the range test and so means no filter, as does
  // a list not filled yet.
  auto index = static_cast<std::size_t>(pawnDropdown ? pawnDropdown->value : 0);
  return index < _publicPawnFilterIds.size() ? _publicPawnFilterIds[index] : "";
}

// One of the two always stays on.
void PublicPuzzleBrowser::TogglePublicTab(bool validated) {
  bool& clicked = validated ? _showValidated : _showPublished;
  bool& other = validated ? _showPublished : _showValidated;
  clicked = !clicked;
  // With only Published on, a click on Published turns it off and Validated on. With both on, the
  // click just leaves the other.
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
  // Both tabs on means no status filter. Since one of them is on at any time, the line below needs
  // to test only one.
  if (_showValidated && _showPublished) return "";
  return _showValidated ? "Validated" : "Published";
}

// --- the list ---------------------------------------------------------------------------------------------------

void PublicPuzzleBrowser::Reload() {
  // Offline, the rows and the status text stay as they were.
  if (Connected()) AskFirstPage(*Connected());
}

void PublicPuzzleBrowser::Ask(net::PuzzleChannel& server, const net::Text& cursor) {
  std::string champion = CurrentPawnFilter();
  // The search is the snapshot from the first page, while the other filters are read now; as
  // changing them reloads, further pages match the first.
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
  // IsOn is tested before Take, so a page that arrives while this list is hidden leaves _cache and
  // the cursor untouched.
  if (!IsOn() || !Take(page) || !listContainer) return;
  // An appended page keeps the rows and removes only the old button, since EndList puts a new one
  // behind the new rows.
  page.AppendToList ? engine::Destroy(_loadMoreButton) : listContainer->ClearChildren();
  // Comes after Take, so the count covers all pages loaded so far and not just this one.
  SetText(statusText, Status());
  for (const PuzzleData& puzzle : page.Puzzles)
    if (PuzzleBrowserEntry* row = AddRow())
      row->SetupPublic(puzzle, {.onPlay = Doing(&PuzzleListFaces::PlayPuzzle, puzzle),
                                .onComments = Doing(&PuzzleListFaces::OpenComments, puzzle)});
  if (!_cache.empty()) EndList();
  if (!page.AppendToList) ScrollToTop();
}

std::string PublicPuzzleBrowser::Status() const {
  if (_cache.empty()) return Loc::T("code.puzzleeditorui.aucun_puzzle_public");
  return HasMore() ? Loc::T("code.puzzleeditorui.0_puzzle_s_d_autres_disponibles", _cache.size())
                   : Loc::T("code.puzzleeditorui.0_puzzle_s_public_s", _cache.size());
}

}  // namespace features
