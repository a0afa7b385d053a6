#include "customer.h"
#include "features/owned/purchase/purchase_popups.h"
#include "features/shop/page/shop_panel.h"
#include "features/shop/purchase/item_stage.h"
#include "menu/shell/bars/currency_display.h"

namespace {

using namespace features;

// Opens the shop on construction, so a test can go straight to the cards. The 0.4 seconds let the
// page come up before the first click.
struct InShop : Customer {
  explicit InShop(Start start = {}) : Customer(start) { Do("click ButtonShop; wait 0.4"); }

  ShopPanel& shop() { return *world().Find<ShopPanel>(); }
  // Gives the cards in the order of the world's list, with the five letters of "Card_" cut off:
  // Card_joel becomes joel. Comparing the whole string therefore checks order as well as content.
  std::string Listed() {
    return base::Join(world().All<ShopBuyableSlot>(), " ",
                      [](auto* card) { return std::string(card->object().Name().substr(5)); });
  }
  // Takes the keys without braces, and leaves out whatever the test leaves out, such as success.
  void HearResult(const std::string& keys) { Hear(R"({"type":"purchaseResult",)" + keys + "}"); }
};

}  // namespace

TEST_CASE("a champion is bought by clicks, and leaves the list") {
  InShop game;
  CHECK(game.shop().ActiveCategory() == ShopCategory::Reduction);
  game.Do("click Card_jiraya; wait 0.6; click Buy; wait 0.2");
  CHECK(game.Shows("DÉBLOQUÉ"));
  CHECK(game.network().ownership.IsPawnOwned("jiraya"));
  // 500 less the price of 450.
  CHECK(game.world().Find<menu::CurrencyDisplay>()->goldText->text == "50");
  CHECK_FALSE(game.IsActive("ShopPurchase"));
  CHECK(game.Listed().find("jiraya") == std::string::npos);
}

TEST_CASE("a cosmetic is paid with what the player has enough of, and is celebrated") {
  InShop game({.isPhone = true});
  // The offer costs 105 diamonds or 550 gold. With 110 diamonds and 500 gold, the player can
  // afford it in one currency and not in the other.
  game.Grant("diamonds 110");
  game.Do("click Card_evolved_Shark; wait 0.1");
  CHECK(game.Shows("550 or"));
  game.Do("click GOLD; wait 0.1");
  CHECK(game.Shows("SOLDE INSUFFISANT"));
  CHECK_FALSE(game.IsActive("Buy"));
  // Opening the window anew drops the choice of gold and returns to the currency that suffices;
  // 110 - 105 leaves 5.
  game.Do("key Escape; wait 0.1; click Card_evolved_Shark; wait 0.6; click Buy; wait 0.3");
  CHECK(game.network().profile.Cached().Diamonds == 5);
  CHECK(game.Gold() == 500);
  CHECK_FALSE(game.IsActive("ShopPurchase"));
  CHECK(game.Shows("CONTINUER"));
}

TEST_CASE("a double click opens and buys, and closes nothing of that") {
  InShop game;
  // The second click falls where the card was, when the window is already open. It must not close
  // the window again.
  game.Do("click Card_jiraya; wait 0.2; click Card_jiraya; wait 0.5");
  REQUIRE(game.IsActive("Buy"));
  // CONTINUER is clicked 0.3 seconds after buying, as the tail of a double click would be, and
  // must be ignored. The later click below is the one that closes the celebration.
  game.Do("click Buy; wait 0.3; click CONTINUER; wait 0.5");
  CHECK(game.Shows("DÉBLOQUÉ"));
  game.Do("click CONTINUER; wait 0.3");
  CHECK_FALSE(game.Shows("DÉBLOQUÉ"));
}

TEST_CASE("who is quick buys with two clicks, in the currency that he has chosen") {
  InShop game;
  SUBCASE("at once") { game.Do("click Card_jiraya; wait 0.2; click Buy; wait 0.3"); }
  SUBCASE("after another thought") {
    // Gold does not suffice for this card, so the buy button must come back once diamonds are
    // chosen again.
    game.Grant("diamonds 110");
    game.Do("click Card_evolved_Shark; click GOLD; wait 0.2; click DIAMONDS; wait 0.2; click Buy; wait 0.3");
  }
  CHECK(game.Shows("CONTINUER"));
}

TEST_CASE("a purchase that the server refuses leaves the window open for another try") {
  InShop game;
  game.Hear(R"({"type":"shopResult","shopItems":[{"ItemId":"joel","PriceGold":400}]})");  // he has become dearer
  game.Do("click Card_joel; wait 0.6; click Buy; wait 0.2");
  CHECK(game.Shows("pas pu aboutir"));
  CHECK(game.Shows("ACHETER"));
  CHECK(game.Gold() == 500);
}

TEST_CASE("a purchase during which the line breaks is made once, and told so") {
  InShop game;
  // The two faults ask for opposite things: an unread request has to be sent again to buy at all,
  // while an unheard one has already been booked and must not be charged twice.
  SUBCASE("before the server read of it") { game.standIn.Command("fault Ann purchaseItem Unread"); }
  SUBCASE("before the answer") { game.standIn.Command("fault Ann purchaseItem Unheard"); }
  game.Do("click Card_jiraya; wait 0.6; click Buy");
  game.Await("DÉBLOQUÉ");
  CHECK(game.network().ownership.IsPawnOwned("jiraya"));
  // Gives a second charge time to show; 500 - 450 has to stay at 50.
  game.Run(1);
  CHECK(game.Gold() == 50);
}

TEST_CASE("what was bought although nobody answered is told when the line is back") {
  InShop game;
  game.standIn.Command("fault Ann purchaseItem Unheard");
  // Reconnecting is refused as well, so the game cannot learn the outcome within its 21 seconds.
  game.standIn.Command("fault Ann * RefuseOpen 999");
  game.Do("click Card_jiraya; wait 0.6; click Buy; wait 21");
  CHECK(game.Shows("quand elle sera revenue"));
  // The purchase has in fact been made, so the game may not call it failed while it does not know.
  CHECK_FALSE(game.Shows("pas pu aboutir"));
  game.standIn.Command("nofaults");
  game.Await("DÉBLOQUÉ");
  CHECK_FALSE(game.IsActive("ShopPurchase"));
  CHECK(game.Gold() == 50);
}

TEST_CASE("while a purchase waits the window stays; it is sent again three times, and not awaited for ever") {
  InShop game;
  game.standIn.Command("fault Ann purchaseResult Swallow 9");
  game.Do("click Card_jiraya; wait 0.6; click Buy; wait 0.1; click ClosePurchase; key Escape; wait 0.1");
  REQUIRE(game.Shows("ACHAT…"));
  // A result for another item must not end the wait for this one.
  game.HearResult(R"("success":true,"itemId":"huz")");
  CHECK(game.Shows("ACHAT…"));
  SUBCASE("retries") {
    // The first request and three repetitions make four. The fourth shouldRetry sends nothing
    // more; the game then goes by the inventory, where the champion already is.
    for (int i = 0; i < 4; ++i) game.HearResult(R"("shouldRetry":true,"itemId":"jiraya")");
    CHECK(game.Sent("\"purchaseItem\"") == 4);
    CHECK(game.Shows("DÉBLOQUÉ"));  // as the inventory says
  }
  SUBCASE("silence") {
    // Without a result the wait ends within 20 seconds, and the window can be closed again, which
    // it refused above.
    game.Run(20);
    CHECK(game.Shows("Pas de réponse du serveur"));
    game.Do("click ClosePurchase");
  }
  CHECK_FALSE(game.IsActive("ShopPurchase"));
}

TEST_CASE("the filters choose what is listed, and owned items come last") {
  InShop game;
  // Together with classic, which is owned from the start, this makes the two in the collection.
  game.Grant("item gardiow");
  game.Do("click CategoryRidoz; wait 0.1");
  CHECK(game.Listed() == "seediow rakiow trollviow whaliow");
  CHECK(game.Shows("2 dans ta collection"));
  // A Ref becomes empty when its object is destroyed, so it shows whether the refresh kept the
  // card or replaced it.
  Ref<engine::Object> card = game.world().FindObject("Card_rakiow");
  game.network().ownership.RefreshOwnership();
  game.Run(0.5);
  CHECK(card);  // a new one would miss the click that is under way
  game.Do("click OwnedSwitch; wait 0.1");
  // The four that can be bought keep their order, and the two owned ones are added behind them.
  CHECK(game.Listed() == "seediow rakiow trollviow whaliow classic gardiow");
  game.Do("click CategoryReduction; wait 0.1");
  CHECK(game.Listed() == "jiraya evolved_Shark roiFantome griffon 12");
  game.Do("click CategoryChampionSkins; wait 0.1");
  CHECK(game.Listed().find("gob_evolved") != std::string::npos);
  game.Do("click AllSkinsSwitch; wait 0.1");
  CHECK(game.Listed().find("gob_evolved") == std::string::npos);
}

TEST_CASE("a catalogue without discounts has no such tab, and lists neither hidden champions nor what has no price") {
  InShop game;
  // Huz has a price but is hidden, jeel has none, and joel comes twice, first without a price and
  // then for 7 diamonds. One card for joel remains.
  game.Hear(R"({"type":"shopResult","hiddenChampions":["huz"],"shopItems":[{"ItemId":"huz","PriceGold":5},)"
            R"({"ItemId":"jeel"},{"ItemId":"joel"},{"ItemId":"joel","PriceDiamonds":7}]})");
  // The shop stood on the discounts, so losing that tab must move it to another.
  CHECK(game.shop().ActiveCategory() == ShopCategory::Champions);
  CHECK_FALSE(game.IsActive("CategoryReduction"));
  CHECK(game.Listed() == "joel");
  game.Do("click CategoryEmote; wait 0.1");
  // A tab that still exists stays chosen, even when the catalogue becomes empty.
  game.Hear(R"({"type":"shopResult"})");
  CHECK(game.shop().ActiveCategory() == ShopCategory::Emote);
  CHECK(game.Shows("Rien à acheter"));
  // Without known ownership the shop must not claim that nothing is left to buy.
  game.network().ownership.Forget();
  CHECK(game.Shows("Chargement"));  // nobody knows yet
}

TEST_CASE("an emote is played by the equipped ridoz, or by another that the player owns") {
  InShop game;
  game.Grant("item rakiow");
  game.Do("click Card_12; wait 0.3");
  ItemStage& stage = *game.world().Find<ItemStage>();
  CHECK(game.Shows("Ridoz · équipé"));
  CHECK_FALSE(stage.IsEmoteVisible());
  game.Do("click rakiow; wait 1.2");
  CHECK(stage.EmoteRidoz()->ridozId.Text() == "rakiow");
  // The emote hangs in the slot of that name while it plays; two seconds later the slot must be
  // empty again.
  CHECK(stage.emoteRig->Pose()->FindSlot("emote")->attachment);
  game.Run(2);
  CHECK_FALSE(stage.emoteRig->Pose()->FindSlot("emote")->attachment);
}

TEST_CASE("the confirmation asks once, and only for what can be paid") {
  Customer game;
  auto& popup = *engine::Spawn<PurchaseConfirmPopup>("shop/confirm", game.navigator());
  core::ShopItemInfo item{.PriceGold = 800, .PriceDiamonds = 40, .FinalPriceGold = 600};
  std::string confirmed;
  // Appends instead of assigning, so a second confirmation would show as a doubled word.
  auto confirm = [&](const std::string& currency) { confirmed += currency; };
  // Gold is preselected here: 500 less the final price of 600 gives -100. The list price of 800
  // would have given -300.
  popup.Show(&item, nullptr, 500, 100, confirm, "");
  CHECK(game.Shows("-100"));
  CHECK_FALSE(game.IsActive("ConfirmPurchase"));
  popup.Show(&item, nullptr, 500, 100, confirm, "DIAMONDS");
  // Diamonds suffice, 40 of 100. The second click and Escape come after the confirmation and must
  // not call back again.
  game.Do("wait 0.1; click ConfirmPurchase; click ConfirmPurchase; key Escape; wait 0.1");
  CHECK(confirmed == "DIAMONDS");
  CHECK_FALSE(game.IsActive("PurchaseConfirm"));
}

TEST_CASE("the balance follows rewards and successes, not failures") {
  Customer game;
  auto& display = *game.world().Find<menu::CurrencyDisplay>();
  // The 50 earned are added to 500. The failed purchase brings a total of 1, which must be
  // ignored, and the quest result brings new totals, which replace the old.
  game.Hear(R"({"type":"matchRewards","goldEarned":50})");
  game.Hear(R"({"type":"purchaseResult","success":false,"gold":1})");
  CHECK(display.goldText->text == "550");
  game.Hear(R"({"type":"questClaimResult","success":true,"gold":600,"diamonds":3})");
  CHECK(display.goldText->text + " " + display.diamondText->text == "600 3");
}

TEST_CASE("an owned champion leads to the collection") {
  InShop game;
  game.Do("click CategoryChampions; wait 0.1; click OwnedSwitch; wait 0.1");
  // Pressed through the button itself, so the card need not be where a pointer can reach it.
  game.shop().object().FindDeep("Card_tioo")->Get<Button>()->Invoke();
  game.Run(0.4);
  CHECK(game.navigator().IsPageActive("Collection"));
}
