/*
 * Connects the shop to the engine and the menu. RegisterShop makes its components and window
 * templates known, adds its page and its level notice to the menu's slots, and tells the menu how
 * to open the shop and how to ask whether it is open. CreateRewardWindows sets up the level and
 * chest windows as a separate step.
 */
#include "features/features_setup.h"

#include "features/shop/chests/chest_opening_popup.h"
#include "features/shop/levels/level_up_panel.h"
#include "features/shop/page/shop_page_views.h"
#include "features/shop/page/shop_panel.h"
#include "features/shop/purchase/shop_purchase_popup.h"
#include "features/shop/shop_offer_screen.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"
#include "menu/shell/navigation/menu_navigator.h"

namespace features {
namespace {

bool OpenShop() {
  // Inactive panels are searched too, or a hidden shop could not be found and shown.
  ShopPanel* shop = engine::World::Current().Find<ShopPanel>(engine::Inactive::Include);
  if (shop) shop->Show();
  return shop;
}

bool IsShopOpen() {
  menu::MenuNavigator* navigator = menu::MenuNavigator::Instance();
  // Without a navigator the shop counts as closed.
  return navigator && navigator->IsPageActive(ShopPanel::PageName);
}

}  // namespace

void RegisterShop() {
  using engine::Register;
  Register<ShopBuyableSlot, ShopCategoryTab, ShopCategoryTabSkin, ShopFilters, ShopOwnedSwitchView, ShopPanel,
           ShopPriceTag>();
  Register<ItemStage, ShopPayCardView, ShopPurchaseView, ShopRidozChipView>();
  Register<LevelRewardCardHover, LevelRewardCardView, LevelUpPopup, LevelUpView>();
  Register<ChestAmbience, ChestBurst, ChestLootCardView, ChestOpeningView, ChestStage, LootCarousel>();
  engine::RegisterRecords<ShopOfferScreenSO>("windows of the shop", "");

  menu::MenuSlots::Add(menu::MenuSlot::Page, "shop/page");
  menu::MenuSlots::Add(menu::MenuSlot::Popup, "shop/level_notice");
  menu::Destinations::Fill(menu::Destination::Shop, {.open = &OpenShop, .isOpen = &IsShopOpen});
}

void CreateRewardWindows() {
  LevelUpPanel::AutoCreate();
  ChestOpeningPopup::AutoCreate();
}

}  // namespace features
