/*
 * Declares the community's list: the shared paging plus two status tabs and two dropdowns that
 * narrow what the server is asked for.
 */
#pragma once
// The puzzles of the community, where the catalogue window is missing.

#include "engine/ui/dropdown.h"
#include "features/puzzle_editor/older/paged_browser.h"

namespace features {

class PublicPuzzleBrowser : public PagedPuzzleBrowser {
 public:
  // Highest number of turns offered, and also the upper limit of the value sent.
  static constexpr int PublicMaxTurnsOptions = 9;

  Ref<Button> publicSearchButton, publicTabValidatedButton, publicTabPublishedButton;
  Ref<engine::Dropdown> pawnDropdown, maxTurnsDropdown;
  FIELDS_AFTER(PagedPuzzleBrowser, PublicPuzzleBrowser, publicSearchButton, publicTabValidatedButton,
               publicTabPublishedButton, pawnDropdown, maxTurnsDropdown)

  void Reload() override;

 private:
  void Wire() override;
  void WireFilters();
  void RefreshPublicFilterTexts();
  void TogglePublicTab(bool validated);
  void UpdatePublicTabVisuals();
  std::string PublicStatusFilter() const;
  std::string CurrentPawnFilter() const;
  void Ask(net::PuzzleChannel& server, const net::Text& cursor) override;
  void OnPublicPuzzlesReceived(const net::PuzzleListPage& page);
  std::string Status() const;

  // Starts with published puzzles only. TogglePublicTab keeps at least one of the two true, and
  // PublicStatusFilter relies on that.
  bool _showPublished = true, _showValidated = false;
  // Same length and order as the options of pawnDropdown, with an empty id first for all pawns.
  std::vector<std::string> _publicPawnFilterIds;  // beside the options
};

}  // namespace features
