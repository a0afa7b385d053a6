#pragma once
// Fits the shop's page to its screen: cards to the list's width; on phones the column to fingers and to the safe area.

#include "engine/ui/layout_group.h"
#include "features/shop/page/shop_page_views.h"

namespace features {

class ShopPageLayout {
 public:
  static constexpr float MinCardWidth = 225, MobileMinCardWidth = 300, CardSpacing = 28, CardBand = 56;
  static constexpr float MobileOptionHeight = 88, MobileCategoryHeight = 92;

  explicit ShopPageLayout(Component& page) : _page(page) {}

  static void FitGrid(engine::Grid& grid);
  static void PlaceInHeader(Object& control, const Object& scrollView, float fromRight);

  // These do nothing on desktops.
  void ApplyMobileColumn(std::initializer_list<Ref<Button>> olderToggles);
  void FitMobileSafeArea();
  void FitMobileColumnHeight();
  void DockInColumn(ShopOwnedSwitchView& control, bool keepsCount);

 private:
  template <class T>
  T* OnPhone(std::string_view path) const;

  Component& _page;
};

}  // namespace features
