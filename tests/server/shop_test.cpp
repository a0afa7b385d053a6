#include "clients.h"
#include "server/data.h"
#include "server/shop/goods.h"

namespace {

struct Shopper : Clients {
  TestClient& ann = Enter("Ann");

  void Grant(const std::string& what) { REQUIRE(server.Command("grant Ann " + what) == "ok"); }
  Json Request(const std::string& message, std::string_view answer) {
    Wait(100);  // the server hangs up on who talks too fast
    ann.heard.clear();
    Say(ann, message);
    return Hear(ann, answer);
  }
  Json Buy(const std::string& id, const std::string& currency) {
    return Request(R"({"action":"purchaseItem","itemId":")" + id + R"(","currency":")" + currency + "\"}",
                   "purchaseResult");
  }
  Json Open(std::string_view uid) {
    return Request(R"({"action":"openChest","chestUid":")" + std::string(uid) + "\"}", "chestOpened");
  }
  Json Chests() { return Request(R"({"action":"getChests"})", "chestList")["chests"]; }
  std::pair<int, int> Balance() {
    Json told = Request(R"({"action":"getCurrency"})", "currencyResult");
    return {told["gold"].Int(), told["diamonds"].Int()};
  }
  int Copies(std::string_view id) {
    Json inventory = Request(R"({"action":"getInventory"})", "inventoryResult");
    auto is = [id](const Json& item) { return item.Text() == id; };
    return static_cast<int>(std::ranges::count_if(inventory["unlockedPawns"].Items(), is) +
                            std::ranges::count_if(inventory["unlockedItems"].Items(), is));
  }
};

}  // namespace

TEST_CASE_FIXTURE(Shopper, "a purchase takes the listed price once, in the chosen currency") {
  Grant("gold 450");
  Grant("diamonds 100");
  Json shop = Request(R"({"action":"getShop"})", "shopResult");
  auto offers = shop["shopItems"].Items();
  auto jiraya = std::ranges::find(offers, "jiraya", [](const Json& item) { return item["ItemId"].Text(); });
  REQUIRE(jiraya != offers.end());
  CHECK((*jiraya)["PriceGold"].Int() == 600);
  CHECK((*jiraya)["FinalPriceGold"].Int() == 450);

  Json bought = Buy("jiraya", "GOLD");
  CHECK(bought["success"].Bool());
  CHECK(bought["itemId"].Text() == "jiraya");
  CHECK(Balance() == std::pair(0, 100));
  CHECK(Buy("gardiow", "DIAMONDS")["diamonds"].Int() == 52);
  CHECK(Buy("jiraya", "DIAMONDS")["error"].Text() == "alreadyOwned");
  CHECK(Balance() == std::pair(0, 52));
  CHECK(Copies("jiraya") == 1);
  CHECK(Copies("gardiow") == 1);
}

TEST_CASE_FIXTURE(Shopper, "a refused purchase changes nothing") {
  Grant("gold 449");
  Grant("diamonds 200");
  const struct {
    std::string id, currency, error;
  } cases[] = {{"jiraya", "GOLD", "insufficientBalance"}, {"whaliow", "GOLD", "wrongCurrency"},
               {"16", "DIAMONDS", "wrongCurrency"},       {"16", "PEBBLES", "wrongCurrency"},
               {"nothing", "GOLD", "notForSale"},         {"gob_evolved", "DIAMONDS", "championNotOwned"}};
  for (const auto& refused : cases) {
    CAPTURE(refused.id);
    Json answer = Buy(refused.id, refused.currency);
    CHECK_FALSE(answer["success"].Bool());
    CHECK(answer["error"].Text() == refused.error);
    CHECK(Balance() == std::pair(449, 200));
    CHECK(Copies(refused.id) == 0);
  }
}

TEST_CASE_FIXTURE(Shopper, "a chest opens once, and only for its owner") {
  Grant("chest epic");
  std::string uid(Chests().Items()[0]["chestUid"].Text());
  TestClient& bob = Enter("Bob");
  Say(bob, R"({"action":"openChest","chestUid":")" + uid + "\"}");
  CHECK(Hear(bob, "chestOpened")["error"].Text() == "unknownChest");

  CHECK(Open(uid)["loot"].Size() == 5);
  auto balance = Balance();
  CHECK(Open(uid)["loot"].Size() == 5);  // for who didn't hear it
  CHECK(Balance() == balance);
  CHECK(Chests().Size() == 0);
}

TEST_CASE_FIXTURE(Shopper, "what chests show is what is credited, and an owned item turns into gold") {
  int gold = 0, diamonds = 0, duplicates = 0;
  for (int i = 0; i < 12; ++i) {
    Grant("chest pack");
    Json opened = Open(Chests().Items().back()["chestUid"].Text());
    Json levelUp = Hear(ann, "levelUp");
    for (const Json& reward : levelUp["rewards"].Items()) {
      gold += reward["gold"].Int();
      diamonds += reward["diamonds"].Int();
    }
    for (const Json& card : opened["loot"].Items()) {
      duplicates += card["wasDuplicate"].Bool();
      if (card["type"].Text() == "GOLD" || card["wasDuplicate"].Bool()) gold += card["amount"].Int();
      if (card["type"].Text() == "DIAMONDS") diamonds += card["amount"].Int();
      if (!card["itemId"].Text().empty()) CHECK(Copies(card["itemId"].Text()) == 1);
    }
  }
  CHECK(duplicates > 0);
  CHECK(Balance() == std::pair(gold, diamonds));
}

TEST_CASE_FIXTURE(Shopper, "levels bring chests, and an item only the first time") {
  Grant("xp 50000");
  Wait(0);
  Json levelUp = Hear(ann, "levelUp");
  std::size_t chests = 0, items = 0;
  for (const Json& reward : levelUp["rewards"].Items()) {
    chests += reward["chests"].Size();
    items += reward["items"].Size();
  }
  CHECK(chests == 50 + 20 + 10 + 4);
  CHECK(Chests().Size() == chests);
  CHECK(Chests().Items()[0]["source"].Text() == "level");
  CHECK(items == 1);
  CHECK(Copies("border_laurier") == 1);
}
