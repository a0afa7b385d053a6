#pragma once
// The player's own puzzles and those of the community, where the windows for them are missing.

#include "engine/ui/dropdown.h"
#include "features/puzzle_editor/older/paged_browser.h"

namespace features {

// It keeps what the server last listed even while it is hidden: notifications look their puzzles up here.
class OwnPuzzleBrowser : public PagedPuzzleBrowser {
 public:
  Ref<Button> newPuzzleButton, openPublicCatalogButton;
  FIELDS_AFTER(PagedPuzzleBrowser, OwnPuzzleBrowser, newPuzzleButton, openPublicCatalogButton)

  void Reload() override;
  void MarkHidden(const std::string& puzzleId);
  const core::PuzzleData* Find(const std::string& puzzleId) const;

 private:
  void Wire() override;
  void Ask(net::PuzzleChannel& server, const net::Text& cursor) override;
  void OnMyPuzzlesReceived(const net::PuzzleListPage& page);
  void RenderMyPuzzleList();
  bool PassesSearch(const core::PuzzleData& puzzle) const;
  std::string Status(int shown) const;

  bool _serverFiltersMySearch = false, _myListInFlight = false;
};

class PublicPuzzleBrowser : public PagedPuzzleBrowser {
 public:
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

  bool _showPublished = true, _showValidated = false;
  std::vector<std::string> _publicPawnFilterIds;  // beside the options
};

}  // namespace features
