#include "customer.h"
#include "features/shop/chests/chest_opening_popup.h"
#include "features/shop/levels/level_up_panel.h"
#include "menu/shell/bars/currency_display.h"
#include "ui/settings/settings_panel.h"

namespace {

using namespace features;

// With a chest whose loot the test says.
struct Opener : Customer {
  void Open(const std::string& chestId, const std::string& loot) {
    standIn.Command("fault Ann chestOpened Swallow");
    Grant("chest " + chestId);
    Do("click Chest; key Space");
    Hear(R"({"type":"chestOpened","success":true,"loot":[)" + loot + "]}");
  }
  // Counts direct children of the effects root by exact name. A ChestBurst must exist in the
  // world, as the result of Find is dereferenced.
  int Count(std::string_view name) {
    return static_cast<int>(
        std::ranges::count(world().Find<ChestBurst>()->effectsRoot->Children(), name, &Object::Name));
  }
};

const std::string coins = R"({"type":"GOLD","amount":12})";

}  // namespace

TEST_CASE("a new level is collected, and its chest opened card by card") {
  Customer game;
  game.Grant("xp 40");
  game.Await("1 coffre à ouvrir");
  CHECK(game.Shows("+50"));
  game.Do("wait 1.5; click ClaimLevel; wait 0.2");
  REQUIRE(game.Shows("PASSAGE DE NIVEAU"));
  game.Do("key Escape; click ChestAction");
  game.Await("SUIVANT");
  CHECK(game.Shows("Crédité sur ton compte"));
  game.Do("key Enter");
  game.Await("CONTINUER");
  CHECK(game.Shows("2 RÉCOMPENSES"));
  game.Do("click ChestAction; wait 0.1");
  CHECK_FALSE(ChestOpeningPopup::IsShowing());
  CHECK_FALSE(LevelUpPanel::Instance().IsOpen());
  // The player begins with 500 and the level brings 50, so at least 20 must have come out of the
  // chest.
  CHECK(game.Gold() >= 570);
}

TEST_CASE("what is in a chest is shown also if the line breaks before the answer") {
  Customer game;
  for (const char* gift : {"chest rare", "chest epic"}) game.Grant(gift);
  game.standIn.Command("fault Ann openChest Unheard");
  SUBCASE("for a moment") { game.Do("click ChestAction"); }
  SUBCASE("for long") {
    game.standIn.Command("fault Ann * RefuseOpen 999");
    // The refused connections keep the line down, and 21 seconds outlast the game's patience: the
    // opening closes with a notice instead of waiting on.
    game.Do("click ChestAction; wait 21");
    CHECK(game.Shows("quand elle sera revenue"));
    CHECK_FALSE(ChestOpeningPopup::IsShowing());
    game.standIn.Command("nofaults");
    // Nobody clicks here. The opening has to come back by itself once the line is restored, and
    // with the rare chest, which was granted first.
    game.RunUntil(&ChestOpeningPopup::IsShowing);
    CHECK(game.Shows("Coffre rare"));
    game.Do("click ChestAction");
  }
  game.Await("Contenu du coffre");
}

TEST_CASE("levels and chests wait for the end of a match") {
  Customer game;
  // One chest and one level come before the match, another of both during it, so what was already
  // waiting is tested together with what arrives in between.
  game.Grant("chest rare");
  game.Grant("xp 40");
  engine::LoadScene("Game");
  game.Reach("Game");
  game.Grant("xp 50");
  game.Grant("chest epic");
  CHECK_FALSE(ChestOpeningPopup::IsShowing());
  CHECK_FALSE(LevelUpPanel::Instance().IsOpen());

  engine::LoadScene("MainMenu");
  game.Reach("MainMenu");
  CHECK_FALSE(ChestOpeningPopup::IsShowing());
  LevelUpView& window = *game.world().Find<LevelUpView>();
  CHECK(window.levelNumberText->text == "2");
  // Invoke presses the button without a pointer. The two levels are told one after the other: the
  // first claim leads from 2 to 3, and the chests may follow after the second.
  window.claimButton->Invoke();
  game.Run(2);
  CHECK(window.levelNumberText->text == "3");
  CHECK_FALSE(ChestOpeningPopup::IsShowing());

  window.claimButton->Invoke();
  game.Run(0.5);
  CHECK(game.Shows("CADEAU DE L'ÉQUIPE QUENVALE"));  // the chests open in the order in which they came
  // The two gifts and at least one chest from a level are in the queue, hence three pips or more.
  CHECK(game.world().Find<ChestOpeningView>()->queuePips->AllInChildren<Picture>().size() >= 3);
}

TEST_CASE("chests, levels and the balance leave with the player who signs out") {
  Customer game;
  for (const char* gift : {"chest rare", "chest epic", "xp 40", "xp 50"}) game.Grant(gift);
  // Without a celebration on screen before the sign-out, the checks below would pass with nothing
  // to clear.
  REQUIRE(LevelUpPanel::IsShowing());
  ui::SignOutAndLeave();
  game.Reach("SceneConnection");
  engine::LoadScene("MainMenu");
  game.Reach("MainMenu");
  CHECK_FALSE(ChestOpeningPopup::IsShowing());
  CHECK_FALSE(LevelUpPanel::Instance().IsOpen());
  // The dots stand for a balance that is not known; the last player's number must not remain.
  CHECK(game.world().Find<menu::CurrencyDisplay>()->goldText->text == "…");
}

TEST_CASE_FIXTURE(Opener, "a level that comes out of a chest is celebrated after it, and before the next chest") {
  Grant("chest rare");
  // The rare chest stays behind in the queue, which is why the button later offers a next chest.
  // The level arrives while this one is being opened.
  Open("common", coins);
  Grant("xp 40");
  CHECK_FALSE(LevelUpPanel::IsShowing());
  Await("COFFRE SUIVANT");
  CHECK_FALSE(LevelUpPanel::IsShowing());
  Do("click ChestAction; wait 0.1");
  // The second pair of parentheses is needed: doctest cannot take an expression with && apart.
  CHECK((LevelUpPanel::IsShowing() && !ChestOpeningPopup::IsShowing()));
  Do("wait 1.5; click ClaimLevel; wait 0.2");
  CHECK((!LevelUpPanel::IsShowing() && ChestOpeningPopup::IsShowing()));
}

TEST_CASE("the chest of a level is there also when the last level in the row brought none") {
  Customer game;
  game.Hear(R"({"type":"levelUp","oldLevel":1,"newLevel":2,"rewards":[{"level":2,"chests":["rare"]}]})");
  game.Hear(R"({"type":"levelUp","oldLevel":2,"newLevel":3,"rewards":[{"level":3,"gold":5}]})");
  // Counted after both messages, so that requests sent up to here, whatever their number, do not
  // disturb the comparison. Claiming both levels must ask for the chests once, although the last
  // of them brought gold alone.
  int asked = game.Sent("\"getChests\"");
  game.Do("wait 1.5; click ClaimLevel; wait 1.5; click ClaimLevel");
  CHECK(game.Sent("\"getChests\"") == asked + 1);
}

TEST_CASE("several levels at once count up, and show which level gave what") {
  Customer game;
  // Level 6 has no entry and one item has an empty id, so the window has to cope with gaps in the
  // range and in the lists.
  game.Hear(R"({"type":"levelUp","oldLevel":4,"newLevel":7,"rewards":[{"level":5,"gold":1,"diamonds":2},)"
            R"({"level":7,"gold":3,"chests":["rare","rare"],"items":["","gardiow"]}]})");
  LevelUpView& window = *game.world().Find<LevelUpView>();
  CHECK(window.levelNumberText->text == "4");
  game.Run(0.7);
  // The number counts up over time: it starts at 4 and after 0.7 seconds has come to 6, still
  // short of 7.
  CHECK(window.levelNumberText->text == "6");
  CHECK(game.world().All<LevelRewardCardView>().size() == 6);
  // Six cards in five columns take a second row.
  CHECK(window.rewardGrid->columns == 5);
  for (const char* text : {"Niveau 4 → 7", "Nv. 5", "2 coffres à ouvrir"}) CHECK_MESSAGE(game.Shows(text), text);
  game.Do("key Escape; wait 0.1");
  game.Hear(R"({"type":"levelUp","oldLevel":7,"newLevel":8})");
  CHECK(game.Shows("ne donne pas de récompense"));
}

TEST_CASE("without its window a level is told by the plain notice, after the match") {
  Customer game;
  Destroy(LevelUpPanel::Instance());
  // Destroying the instance is not enough, since the prefab could supply a new window. It is kept
  // aside here and put back below, because the loaded object outlives this step.
  Ref<engine::Template> window = std::exchange(ui::RewardScreenSO::Load()->panelPrefab, nullptr);
  engine::LoadScene("Game");
  game.Reach("Game");
  game.Grant("xp 220");
  CHECK_FALSE(game.Shows("Gold"));
  engine::LoadScene("MainMenu");
  game.Reach("MainMenu");
  ui::RewardScreenSO::Load()->panelPrefab = window;
  CHECK(game.Shows("+300 Gold   +10 Diamants"));
  game.Do("click CloseLevelNotice; wait 0.1");
  CHECK_FALSE(game.Shows("Gold"));
}

TEST_CASE_FIXTURE(Opener, "a chest charges its full time, bursts by its tier, and all cards can be turned at once") {
  // Four kinds of loot: a plain amount, an item named by the catalogue, an unknown item that
  // brings its own name, and a duplicate that is turned into an amount.
  Open("pack", coins + R"(,{"type":"RIDOZ","itemId":"rakiow"},{"type":"BOAT","itemId":"new","displayName":"Nef"},)"
                       R"({"type":"EMOTE","displayName":"Hop","amount":25,"wasDuplicate":true})");
  CHECK(Sent("\"openChest\"") == 1);
  Run(0.6);
  // Still charging after 0.6 seconds; the burst has to come between this moment and 1.2 seconds.
  CHECK(Count("Ring") == 0);
  Run(0.6);
  CHECK(std::array{Count("Ring"), Count("Coin"), Count("Spark"), Count("Confetti")} == std::array{3, 8, 36, 28});
  // The repeated id and the empty one must not count, so one chest remains and the button below
  // says 1.
  Hear(R"({"type":"chestList","chests":[{"chestUid":"b"},{"chestUid":""},{"chestUid":"b"}]})");
  Await("Tout révéler");
  Do("click RevealAll");
  Await("COFFRE SUIVANT");
  CHECK(world().Find<ChestOpeningView>()->actionCountText->text == "1");
  for (const char* text : {"12 or", "Rakiow", "Nef", "DOUBLON", "à la place de Hop"}) CHECK_MESSAGE(Shows(text), text);
  // A card turns by its horizontal scale, so 1 means that none has stopped halfway.
  for (ChestLootCardView* card : world().All<ChestLootCardView>()) CHECK(card->inner->transform().LocalScale().x == 1);

  Do("click ChestAction; wait 0.5; click ChestAction; wait 0.2");
  CHECK(logged.Text().find("[Chest] b could not be opened: unknownChest") != std::string::npos);
  CHECK_FALSE(ChestOpeningPopup::IsShowing());
}

TEST_CASE_FIXTURE(Opener, "one card or none needs no recap") {
  bool isEmpty = false;
  SUBCASE("one") {}
  SUBCASE("none") { isEmpty = true; }
  Open("common", isEmpty ? "" : coins);
  Await("CONTINUER");
  CHECK(Shows(isEmpty ? "Ce coffre était vide." : "Contenu du coffre"));
}

TEST_CASE("the recap's grid is centred, and keeps clear of the title") {
  // Five cards fit one row, 264 apart, so the first is at -2 * 264 = -528. Six make two rows of
  // three at a smaller scale: index 4 is the middle of the second, at x 0. Of eleven, the last is
  // two steps of about 204.45 right of the centre, which is the end of a row of five centred by
  // itself.
  const struct {
    int index, count;
    float x, y, scale;
  } cases[] = {{0, 5, -528, 40, 0.8f},
               {0, 6, -204.5f, 147.5f, 0.62f},
               {4, 6, 0, -137.5f, 0.62f},
               {10, 11, 408.9f, -137.5f, 0.62f}};
  for (const auto& wanted : cases) {
    CardPose pose = RecapPose(wanted.index, wanted.count, 1080);
    CHECK((pose.position - Vec2{wanted.x, wanted.y}).Length() < 0.1f);
    CHECK(std::abs(pose.scale - wanted.scale) < 0.001f);
  }
}
