#pragma once
// The two filters of the shop's list: switches in the page's header, or the page's own plainer toggles where there is
// no template for those.

#include "features/shop/page/shop_listing.h"
#include "features/shop/page/shop_page_layout.h"

namespace features {

class ShopFilters : public Component {
 public:
  Ref<Button> showOwnedButton, showAllSkinsButton;
  Ref<Object> showOwnedCheckmark, showAllSkinsCheckmark, showAllSkinsRoot;
  FIELDS(ShopFilters, showOwnedButton, showOwnedCheckmark, showAllSkinsButton, showAllSkinsCheckmark, showAllSkinsRoot)

  base::Event<> changed;  // by the player

  void Wire(Object* scrollView, ShopPageLayout& layout);
  void Reset() { _chosen = {}; }
  ShopFilter For(ShopCategory category) const;  // what is on sale is never listed as owned
  void Show(ShopCategory category, int ownedCount);

 private:
  void BuildHeaderSwitches(Object& scrollView, ShopPageLayout& layout);
  void FlipWith(Ref<Button> button, bool ShopFilter::*filter);
  void ShowOwnedSwitch(ShopCategory category, int ownedCount);

  ShopFilter _chosen;
  Ref<ShopOwnedSwitchView> _ownedSwitch, _allSkinsSwitch;
};

}  // namespace features
