/*
 * Declares a page that shows one category at a time: the active category picks the filter, and
 * shop entries become cards copied from a slot template. Each tab carries the category it stands
 * for and may have a header of its own. The page remembers the entries it listed, the slots it
 * spawned and the active category, and offers that category to others read-only.
 */
#pragma once
// The menu's page "Boutique": all that can be bought, by category. Buying itself is the purchase popup's.

#include "features/shop/page/shop_filters.h"
#include "features/shop/page/shop_page_views.h"

namespace features {

struct ShopCategoryTab : Component {
  ShopCategory category = ShopCategory::Reduction;
  Ref<Object> header;  // shown while the tab is selected
  FIELDS(ShopCategoryTab, category, (header, MayMiss))

  Graphic* TabImage() const { return object().Get<Graphic>(); }
};

class ShopPanel : public Component {
 public:
  static constexpr std::string_view PageName = "Boutique", CollectionPageName = "Collection";

  Ref<Button> closeButton, dimBackground;
  std::vector<Ref<ShopCategoryTab>> tabs;
  ShopCategory defaultCategory = ShopCategory::Reduction;
  Ref<ShopFilters> filters;
  Ref<engine::Grid> listContent;
  Ref<ShopBuyableSlot> slotTemplate;
  Ref<Object> noResultText;
  Ref<Text> noResultReason;
  // The parts marked MayMiss can be unset, so code that uses them has to cope with an empty
  // reference.
  FIELDS(ShopPanel, (closeButton, MayMiss), (dimBackground, MayMiss), tabs, defaultCategory, filters, listContent,
         slotTemplate, noResultText, (noResultReason, MayMiss))

  void Show();
  void Hide();
  void SetCategory(ShopCategory category);
  ShopCategory ActiveCategory() const { return _activeCategory; }

  void Created() override;
  void Enabled() override;
  void Late() override;

 private:
  // Without a filter bar this gives a default ShopFilter, so callers needn't check filters
  // themselves.
  ShopFilter Filter() const { return filters ? filters->For(_activeCategory) : ShopFilter{}; }
  ShopCategory PickDefaultCategory() const;
  void WireTab(ShopCategoryTab& tab);
  void OnShopReceived();
  void OnOwnershipChanged();
  void Refresh();
  void RefreshOptionVisuals();
  std::vector<ShopEntry> Entries() const;
  void RefreshList();
  void AddCard(const ShopEntry& entry);
  void Navigate(const ShopEntry& entry);

  ShopPageLayout _layout{*this};
  std::vector<ShopEntry> _listed;
  std::vector<Ref<ShopBuyableSlot>> _spawnedSlots;
  ShopCategory _activeCategory = ShopCategory::Reduction;
  bool _userPickedCategory = false;
  Color _selectedTabColor, _unselectedTabColor{1, 1, 1, 0.5f};  // of tabs without a skin
};

}  // namespace features
