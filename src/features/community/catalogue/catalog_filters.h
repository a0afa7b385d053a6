#pragma once
// The tabs and filters over the catalogue. They change the query, and say when it has to be asked again.

#include "features/community/catalogue/catalog_pages.h"
#include "features/community/catalogue/community_catalog_view.h"

namespace features {

class CatalogFilters {
 public:
  static constexpr int MaxRecordOption = 9;

  static std::vector<const content::PawnSO*> ChampionsToFilterBy(const content::PawnDatabase& pawns);  // by name

  CatalogFilters(CommunityCatalogView& view, CatalogPages& pages, std::function<void()> askAgain);
  void Refresh(const content::PawnDatabase* pawns);
  void CloseLists();

 private:
  void WireTabs();
  void SelectSort(CatalogQuery::SortTab sort);
  void Changed();
  void RefreshPawnOptions(const content::PawnDatabase* pawns);
  void RefreshRecordOptions();
  void PaintTabs();
  void PaintSwitches();

  CommunityCatalogView& _view;
  CatalogPages& _pages;
  CatalogQuery& _query;
  std::function<void()> _askAgain;
  std::vector<std::string> _pawnFilterIds;  // beside the options
};

}  // namespace features
