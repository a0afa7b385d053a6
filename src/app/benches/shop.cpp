// The shop, new levels and chests, on a stand-in server.

#include "app/benches/pages.h"
#include "app/stand_in/stand_in.h"
#include "features/owned/purchase/purchase_popups.h"
#include "features/shop/page/shop_panel.h"
#include "features/shop/purchase/shop_purchase_popup.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "ui/identity/cosmetic_icon_resolver.h"

namespace app {
namespace {

using namespace features;

// The item costs 600, so "confirm" passes 1000, above the price, and any other name passes 500,
// below it. "bought" skips the question and shows the success popup.
void ShowNotice(ShopPanel& shop, std::string_view which) {
  Ref<Sprite> icon = ui::CosmeticIconResolver::Resolve("gardiow").Icon;
  core::ShopItemInfo item{.PriceGold = 600};
  if (which == "bought") return engine::Spawn<PurchaseSuccessPopup>("shop/success", shop)->Show(icon);
  engine::Spawn<PurchaseConfirmPopup>("shop/confirm", shop)
      ->Show(&item, icon, which == "confirm" ? 1000 : 500, 0, {}, Currency::Gold);
}

// Opens the tabs one after another and looks for the card after each, stopping at the first match.
// If no tab has the card, the last tab stays open.
void ClickCard(ShopPanel& shop, const std::string& itemId) {
  for (Ref<ShopCategoryTab> tab : shop.tabs) {
    tab->object().Get<Button>()->Invoke();
    if (Object* card = shop.object().FindDeep("Card_" + itemId)) return card->Get<Button>()->Invoke();
  }
}

struct Shopkeeper : Component {
  Sequence Show(StandIn* standIn, std::string of) {
    co_await engine::Until([] { return menu::MenuNavigator::Instance(); });
    co_await engine::NextFrame();
    // Splits at the first space: "buy rakiow" gives "buy" and "rakiow". Without a space the whole
    // text is the first word and the rest is empty, which selects the defaults below.
    std::string what = of.substr(0, of.find(' ')), more(base::Trim(of.substr(what.size())));
    if (what == "level") standIn->Command("grant Ann xp " + (more.empty() ? "40" : more));
    else if (what == "chests") GiveChests(*standIn, more.empty() ? "epic common" : more);
    else OpenShop(*standIn, what, more);
  }

  static void GiveChests(StandIn& standIn, const std::string& ids) {
    // One command for each id, so "epic common" grants two chests.
    for (std::string_view id : base::Split(ids, " ")) standIn.Command("grant Ann chest " + std::string(id));
  }

  void OpenShop(StandIn& standIn, const std::string& what, const std::string& itemId) {
    // Gold, diamonds and two owned items are granted before the shop opens.
    for (const char* gift : {"gold 500", "diamonds 130", "item rakiow", "item seediow"})
      standIn.Command(std::string("grant Ann ") + gift);
    // The panel may still be inactive before Show, so the search includes inactive objects.
    ShopPanel& shop = *world().Find<ShopPanel>(engine::Inactive::Include);
    shop.Show();
    standIn.Settle();
    // A category of that name goes first; then "buy" clicks a card, and any other word names a
    // notice.
    if (Object* tab = shop.object().FindDeep("Category" + what)) tab->Get<Button>()->Invoke();
    else if (what == "buy") ClickCard(shop, itemId);
    else if (!what.empty()) ShowNotice(shop, what);
  }
};

}  // namespace

void ShowShop(engine::World& world, const std::string& of) {
  StandIn& standIn = StandIn::SignedIn(world);
  Object& object = world.Create("Shopkeeper");
  object.SurviveScenes();
  Shopkeeper& keeper = object.Add<Shopkeeper>();
  // Started before the scene loads, as the shopkeeper waits for the menu's navigator.
  keeper.Start(keeper.Show(&standIn, of));
  engine::LoadScene("MainMenu");
}

}  // namespace app
