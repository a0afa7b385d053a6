/*
 * Declares the catalogue window and the interface through which it leaves playing, comments,
 * creation and closing to its host. Callers use the static functions, which reach the single
 * window; Show must come first, since it supplies the host that the buttons and the pawn names
 * depend on.
 */
#pragma once
// The window in which players browse each other's puzzles. Whatever leads out of it is its host's business.

#include "features/community/catalogue/catalog_entries.h"
#include "features/community/catalogue/catalog_filters.h"
#include "features/community/community_screens.h"
#include "features/community/lists/puzzle_list_view.h"
#include "menu/shell/window.h"

namespace features {

// The panel keeps a bare pointer to it and calls it on clicks, so it must outlive the window's use
// of it.
struct ICommunityCatalogHost {
  virtual void PlayPuzzle(const core::PuzzleData& puzzle) = 0;
  virtual void OpenComments(const core::PuzzleData& puzzle) = 0;
  virtual void OpenMyPuzzles() = 0;
  virtual void CreatePuzzle() = 0;
  virtual void CloseCatalog() = 0;
  virtual const content::PawnDatabase* Pawns() const = 0;

 protected:
  // Protected and not virtual: nobody can delete a host through this interface, so the panel
  // cannot come to own it.
  ~ICommunityCatalogHost() = default;
};

struct ICommunityCatalogDevHost {
  virtual void ExportPuzzleAsAssets(const core::PuzzleData& puzzle) = 0;

 protected:
  ~ICommunityCatalogDevHost() = default;
};

class CommunityCatalogPanel : public menu::Window<CommunityCatalogPanel, CommunityCatalogView> {
 public:
  static constexpr std::string_view ObjectName = "CommunityCatalogPanel";

  static content::Layouts Look() {
    return content::Layouts::Of(&CommunityCatalogScreenSO::panelPrefab, &CommunityCatalogScreenSO::panelPrefabMobile);
  }
  static void Show(ICommunityCatalogHost* host) { Instance().OpenFor(host); }  // who lives as long as the scene
  static void RefreshList();
  static void SetNotificationCount(int count);

  void Created() override;
  void Frame() override;

 private:
  void Built() override;
  void Closed() override;
  void WireButtons();
  void OpenFor(ICommunityCatalogHost* host);
  void OnLanguageChanged();

  void Search(const std::string& text, bool mayRetry);
  void QueryFirst();
  void QueryMore();
  void OnPage(const net::PuzzleListPage& page);

  void RenderAll();
  void RenderRows();
  void WireRow(CommunityCatalogRowView& row, std::size_t index);
  void RenderSelection();
  void RefreshListState();
  void ExplainEmptyList();
  void RefreshBadge();

  void OnRowClicked(std::size_t index);
  void HandOver(void (ICommunityCatalogHost::*deed)(const core::PuzzleData&));
  // Points into the list of pages, so it holds only until that list changes; null when the choice
  // is not listed.
  const core::PuzzleData* Selected() const { return _choice.In(_pages.Puzzles()); }
  // Without a host the cast carries a null pawn database.
  PuzzleCast Cast() const { return {_host ? _host->Pawns() : nullptr}; }

  // Static, so that the count is shared and does not depend on a window being open.
  static inline int _notificationCount = 0;
  ICommunityCatalogHost* _host = nullptr;
  CatalogPages _pages;
  CatalogRatings _ratings;
  PuzzleChoice _choice;
  bool _wasOpened = false;  // and has no list yet
  // How many puzzles were listed when the window was opened; OnPage loads no farther than this to
  // find the choice.
  std::size_t _listedBefore = 0;
  ReusedViews<CommunityCatalogRowView> _rows;
  std::optional<PuzzleSearchBox> _search;  // these three are there as soon as the view is
  std::optional<CatalogFilters> _filters;
  std::optional<CatalogPreview> _preview;
};

}  // namespace features
