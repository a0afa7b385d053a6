#pragma once
// The player's own puzzles, where the community's window for them is missing. It keeps what the server last listed
// even while it is hidden: notifications look their puzzles up here.

#include "features/puzzle_editor/older/paged_browser.h"

namespace features {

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

}  // namespace features
