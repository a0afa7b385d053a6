/*
 * Leads a player through the collection page: moving between champions, judging what can be done
 * with a skin, buying, equipping and placing in the throne room. InCollection drives the page by
 * clicks and drags and reports the champion, skin and action shown. Messages put in with Hear()
 * act as the server's answers, so refusals and changed offers can be tried at a chosen moment.
 * Phones get cases of their own, since tooltips and the story behave differently there.
 */
#include "app/collection/in_collection.h"
#include "engine/graphics/screen.h"
#include "features/collection/champion_collection_panel.h"
#include "features/collection/champion_list.h"
#include "features/collection/champion_sheet.h"
#include "features/collection/skin_carousel.h"
#include "features/owned/throne_loadout.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"

using namespace features;
using enum CollectionActions::Case;

namespace {

// From the middle of the splash art, in the page's units.
std::string Swipe(InCollection& game, Vec2 way) {
  Vec2 from = game.panel().splash->transform().Position().Flat();
  // World positions count y from the bottom, the drag command from the top.
  from.y = engine::CurrentScreen().size.y - from.y;
  // Scaled to pixels, so that a swipe has the same length in page units on every screen.
  Vec2 to = from + way * engine::CanvasOf(game.panel())->Root().PixelsPerUnit();
  game.Do(base::Format("drag {0:F1},{1:F1} {2:F1},{3:F1}; wait 0.5", from.x, from.y, to.x, to.y));
  return game.Champion();
}

// Takes the throne room's place and counts how often the collection hands back to it.
struct NotedRoom : Component, ThroneRoomReturn {
  int returns = 0;
  void ReturnFromCollection() override { ++returns; }
};

}  // namespace

TEST_CASE("buttons, swipes and the list lead from champion to champion") {
  InCollection game;
  CHECK(game.Champion() == "narkuss");
  game.Do("click ChampionNavPrev; wait 0.5");
  CHECK(game.Champion() == "huz");  // round the end, past the summoned creatures
  game.Do("click ChampionNavNext; wait 0.5");
  CHECK(game.Champion() == "narkuss");

  // Only a long and mostly level swipe turns the page: 150 to the left does, 130 is too short, and
  // 200 across with 250 up is too steep. 400 to the right goes back.
  CHECK(Swipe(game, {-150, 20}) == "jeel");
  CHECK(Swipe(game, {-130, 0}) == "jeel");
  CHECK(Swipe(game, {200, -250}) == "jeel");
  CHECK(Swipe(game, {400, 0}) == "narkuss");
  // After all these swipes the picture must be back in its place and fully opaque.
  CHECK(game.panel().splash->splashArtPanel->transform().AnchoredPosition() == Vec2{});
  CHECK(game.panel().splash->splashArtPanel->alpha == 1);

  game.Do("click ListToggle; wait 0.4; click shark; wait 0.1");
  CHECK(game.Champion() == "shark");
  CHECK(game.Shows("Docker au port"));
  CHECK(game.panel().drawer->transform().AnchoredPosition().x == game.panel().drawer->listOpenX);
  // Press and release are split so that the ownership event falls between them. The card under the
  // pointer has to survive it, or the click would be lost.
  game.Do("press sakor");
  game.network().ownership.OnOwnershipChanged.Raise();  // the server's answer comes during a click
  game.Do("release sakor; wait 0.1");
  CHECK(game.Champion() == "sakor");
  game.Reopen();
  CHECK(game.Champion() == "narkuss");
  // Reopening starts at the first champion with the list pushed out of sight.
  CHECK(game.panel().drawer->transform().AnchoredPosition().x == -600);
}

TEST_CASE("the list counts what is owned, marks the rest and leaves out hidden champions") {
  InCollection game;
  auto card = [&](std::string_view id) { return game.panel().cards->championListContent->Find(id); };
  // First whether the card is locked, then whether it is free for now. A free champion such as
  // kyria carries no lock.
  auto marks = [&](std::string_view id) {
    CollectionCard& one = *card(id)->Get<CollectionCard>();
    return std::pair(one.isLocked->IsActiveSelf(), one.freeRotation->IsActiveSelf());
  };
  CHECK(game.Shows("5 / 12"));
  CHECK(marks("wakz") == std::pair(false, false));
  CHECK(marks("joel") == std::pair(true, false));
  CHECK(marks("kyria") == std::pair(false, true));
  CHECK(card("kyria")->Get<CollectionCard>()->freeLabel->text == "GRATUITE");

  game.network().champions.ApplyHidden({"joel"});
  game.network().ownership.OnOwnershipChanged.Raise();
  CHECK(!card("joel"));
  // joel wasn't owned, so only the total drops, from 12 to 11.
  CHECK(game.Shows("5 / 11"));
  // A hidden champion can't be reached by its id either; the page falls back to the first one.
  game.Look("joel");
  CHECK(game.Champion() == "narkuss");
}

TEST_CASE("what can be done follows from what the player has") {
  struct Row {
    const char *champion, *skin;
    CollectionActions::Case action;
    const char *says, *button;
  };
  InCollection game;
  game.Grant("item evolved_Tioo");
  for (const Row& row : {Row{"narkuss", "", Equipped, "C'est ce skin que tu portes", "selectedSkinButton"},
                         {"narkuss", "unknown", Equipped, "SKIN 1 / 2", "selectedSkinButton"},
                         {"narkuss", "primordialNarkuss", BuySkin, "DÉBLOQUER CE SKIN", "BuyWithDiamand"},
                         {"shark", "evolved_Shark", BuySkin, "<s>1500</s>", "BuyWithGoldButtonOff"},
                         {"tioo", "evolved_Tioo", Equip, "Remplace Classique en partie.", "EquipSkin"},
                         {"kyria", "", FreeChampion, "LA GARDER POUR TOUJOURS", "BuyWithGoldButton"},
                         {"joel", "evolved_joel", LockedChampion, "Joel n'est pas encore à toi", "BuyWithGoldButton"},
                         {"jiraya", "", LockedChampion, "-25%", "BuyWithDiamandOff"}}) {
    INFO(row.champion, " in ", row.skin);
    game.Look(row.champion, row.skin);
    CHECK(game.Action() == row.action);
    CHECK(game.Shows(row.says));
    CHECK(game.IsActive(row.button));
    // The lock shows in every case but the two where the skin is the player's own.
    CHECK(game.IsActive("FocusedSkinLock") == (row.action != Equip && row.action != Equipped));
  }

  game.Look("narkuss", "primordialNarkuss");
  // This skin is sold for diamonds only, so the gold button stays away.
  CHECK(!game.IsActive("BuyWithGoldButton"));
  // The new offer replaces the old one and lists only joel, which leaves the skin without a price.
  game.Hear(R"({"type":"shopResult","shopItems":[{"ItemId":"joel","PriceGold":5}]})");
  CHECK(game.Action() == NotForSale);
  CHECK(!game.IsActive("BuyWithDiamand"));
}

TEST_CASE("a player buys a champion and its skin, wears it, and finds it again") {
  InCollection game;
  game.Grant("gold 600");
  game.Grant("diamonds 150");
  game.Do("click ListToggle; wait 0.4; click joel; click ListToggle; wait 0.4");
  // Cancelling must not send anything.
  game.Do("click BuyWithGoldButton; wait 0.2; click CancelPurchase; wait 0.2");
  CHECK(game.Sent("\"purchaseItem\"") == 0);

  game.Do("click BuyWithGoldButton; wait 0.2; click ConfirmPurchase; wait 0.5");
  CHECK(engine::IsActive(game.panel().purchaseSuccessPopup));
  CHECK(BalanceOf(Currency::Gold) == 100);
  // The champion comes with its classic skin already worn, so there is nothing left to equip.
  CHECK(game.Action() == Equipped);
  CHECK(game.Shows("6 / 12"));

  game.Do("key Escape; wait 0.2; click NextSkin; wait 0.3; click NextSkin; wait 0.3");
  CHECK(game.Skin() == "evolved_joel");
  game.Do("click BuyWithGoldButton; wait 0.2");
  CHECK(!game.IsActive("ConfirmPurchase"));  // too poor
  game.Do(
      "key Escape; wait 0.2; click BuyWithDiamand; wait 0.2; click ConfirmPurchase; wait 0.5; key Escape; wait 0.2");
  game.Do("click EquipSkin; wait 0.2");
  CHECK(game.Action() == Equipped);
  CHECK(game.network().loadout.GetChampionSkin("joel") == "evolved_joel");
  CHECK(IsActive(game.world().FindObject("evolved_joel/border")));
  CHECK(!IsActive(game.world().FindObject("classic_joel/border")));

  // A fresh page opens joel in the skin that was equipped, not in the classic one.
  game.Reopen();
  game.Look("joel");
  CHECK(game.Skin() == "evolved_joel");
}

TEST_CASE("a purchase that the server keeps putting off is sent four times; then the inventory tells how it ended") {
  InCollection game;
  game.Look("jeel");
  // Holds back the real answers, so that only those put in by hand below reach the page.
  REQUIRE(game.standIn.Command("fault Ann purchaseResult Swallow 9") == "ok");
  game.Do("click BuyWithGoldButton; wait 0.2; click ConfirmPurchase; wait 0.2");
  // An answer about another item must not set off a new try.
  game.Hear(R"({"type":"purchaseResult","success":false,"itemId":"huz","shouldRetry":true})");
  CHECK(game.Sent("\"purchaseItem\"") == 1);
  for (int i = 0; i < 5; ++i)
    game.Hear(R"({"type":"purchaseResult","success":false,"itemId":"jeel","shouldRetry":true})");
  // The first request and three repeats; the remaining answers of the five send nothing more.
  CHECK(game.Sent("\"purchaseItem\"") == 4);
  // The server had carried out the purchase although its answer was held back, and the inventory
  // shows it.
  CHECK(engine::IsActive(game.panel().purchaseSuccessPopup));
}

TEST_CASE("a champion that is placed in the throne room swaps with its other self") {
  InCollection game;
  // Removed so that the page finds the noted room instead. That one is inactive, and must be
  // called back all the same.
  engine::Destroy(game.world().FindObject("ThroneRoom"));
  NotedRoom& room = game.world().Create("Room").Add<NotedRoom>();
  room.object().SetActive(false);
  net::LoadoutStore& loadout = game.network().loadout;
  game.panel().OpenForThroneSlot(0);
  // Without a champion given, the slot opens on the one that stands there.
  CHECK(game.Champion() == "wakz");
  game.Do("click throneBackButton; wait 0.1");
  CHECK(room.returns == 1);

  game.panel().OpenForThroneSlot(0, "joel");
  CHECK(game.Action() == LockedChampion);
  game.panel().OpenForThroneSlot(0, "sakor");
  CHECK(game.Shows("PLACER SUR LE SOCLE 1"));
  game.Do("wait 0.1; click placeButton; wait 0.1");
  // sakor already stood at index 3, so wakz from index 0 moves there and nobody is doubled.
  CHECK(loadout.GetChampionSlots() == std::vector<std::string>{"sakor", "narkuss", "shark", "wakz", "tioo"});
  CHECK(room.returns == 2);

  ThroneLoadout::Place(4, {"shark", "evolved_Shark"});
  // Nothing is swapped this time: shark keeps index 2 and also takes index 4, in the skin given.
  CHECK(loadout.GetChampionSlots() == std::vector<std::string>{"sakor", "narkuss", "shark", "wakz", "shark"});
  // An ordinary look at the page ends the placing.
  game.Look("unknown");
  CHECK(!game.panel().ThroneMode());
}

TEST_CASE("numbers explain themselves, and levels that don't exist are left out") {
  InCollection game;
  game.Do("move EvolutionCost; wait 0.1");
  CHECK(game.Shows("Chaque niveau débloque un sort."));
  // The tooltip has to stay within the right edge of the screen.
  for (Vec2 corner : game.world().FindObject("StatTooltip")->transform().Corners())
    CHECK(corner.x <= engine::CurrentScreen().size.x);
  game.Do("move Spell0; wait 0.1");
  CHECK(!game.IsActive("StatTooltip"));

  CollectionStats& stats = *game.panel().sheet->statsRow;
  // A copy, so that the costs changed below don't touch the catalogue.
  content::PawnSO champion = *game.panel().SelectedPawn();
  champion.evolutionCostSilver = 98;
  // 99 stands for a level that doesn't exist, while 98 is still a real cost. So silver shows and
  // gold does not.
  champion.evolutionCostGold = 99;
  stats.Show(champion);
  CHECK(engine::IsActive(stats.evolutionCost.values[0]));
  CHECK(!engine::IsActive(stats.evolutionCost.values[1]));
  // A cost of 0 counts as missing too. With gold still at 99 no level is left, and the whole chip
  // goes.
  champion.evolutionCostSilver = 0;
  stats.Show(champion);
  CHECK(!game.IsActive("EvolutionCost"));
}

TEST_CASE("on a phone a number's explanation stays until the next tap") {
  InCollection game({.isPhone = true});
  // Aims at the middle of the part, halfway between opposite corners, and tells whether the
  // tooltip is showing afterwards.
  auto tap = [&game](std::string_view part) {  // within one frame
    auto corners = game.world().FindObject(part)->transform().Corners();
    for (auto kind : {engine::DeviceEvent::Down, engine::DeviceEvent::Up})
      engine::Input().Add({.kind = kind, .pointer = 0, .position = (corners[0] + corners[2]) / 2});
    game.Run(0.2);
    return game.IsActive("StatTooltip");
  };
  CHECK(tap("MobilityChip"));
  // A tap on another number moves the explanation there instead of merely closing it.
  CHECK(tap("DuelChip"));
  CHECK(game.Shows("SCORE DE DUEL"));
  CHECK_FALSE(tap("PanelSplashArt"));
}

TEST_CASE("another language rewrites the page and keeps what is looked at") {
  InCollection game;
  game.Look("shark", "evolved_Shark");
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  CHECK(game.Shows("DIESEN SKIN FREISCHALTEN"));
  CHECK(game.Shows("GESCHICHTE"));
  // The texts are rewritten in place; the page must not jump back to the skin that is worn.
  CHECK(game.Skin() == "evolved_Shark");
}

TEST_CASE("on a phone the story has a tab and a window of its own") {
  InCollection game({.isPhone = true});
  CHECK(!game.IsActive("LorePanel"));
  game.Do("click TabLore; wait 0.1");
  CHECK(!game.IsActive("Spell0"));
  game.Do("click LorePanel; wait 0.1");
  CHECK(LorePopup::IsOpen());
  game.Do("key Escape; wait 0.4");
  // Returns false because Escape has already closed the window. The page beneath must still be
  // open, so one key press closes one thing only.
  CHECK(!LorePopup::CloseIfOpen());
  CHECK(game.navigator().IsPageActive("Collection"));

  game.Do("click ListToggle; wait 0.4");
  // The open list takes the arrows away, but the zone for swipes stays.
  CHECK(!game.IsActive("ChampionNavNext"));
  CHECK(game.IsActive("ChampionSwipeZone"));

  // Opened straight away, to see that a change of page takes the window with it.
  LorePopup::Open("", "");
  game.navigator().OpenPage("Lobby");  // as an accepted invitation does
  game.Run(0.5);
  CHECK(!LorePopup::IsOpen());
}
