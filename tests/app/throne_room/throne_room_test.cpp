/*
 * Drives the throne room as a player would, by clicks, drags, wheel and fingers, and compares what
 * is then seen: the skeletons on the five slots, the champions walking about, the rings, the pips
 * and the camera. The fixture turns slots, cards and places in the world into names and pixels for
 * the scripted steps. Slots count from 0 in the code but from 1 in the names of the objects, so
 * ThroneSlot1 is slot 0. Most expectations start from the five champions who stand there by
 * default.
 */
#include "app/menu/in_menu.h"
#include "app/stand_in/other_player.h"
#include "base/storage.h"
#include "engine/graphics/screen.h"
#include "engine/ui/devices.h"
#include "features/collection/champion_collection_panel.h"
#include "features/owned/new_throne_item_tracker.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/editing/throne_room_hud.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/throne_room/view/platform_framing.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "net/wire/profile_records.h"

using namespace features;
using Tracker = NewThroneItemTracker;
using Ring = ThroneSlotDecor::RingState;

namespace {

// Reads the room as text, so that a whole arrangement can be compared in one line. The helpers
// look at the scene anew at each call; a pixel or a card's name goes stale once the camera or the
// picker changes.
struct AtCourt : InMenu {
  using InMenu::InMenu;

  ThroneRoomController& room() { return *ThroneRoomController::FindInScene(); }
  engine::Camera& camera() { return *engine::Camera::Main(world()); }
  void Enter() { Do("click ButtonChateau; wait 0.2"); }
  void Grant(std::initializer_list<std::string> things) {
    for (const std::string& thing : things) standIn.Command("grant Ann " + thing);
    // A grant changes the server alone. The refresh asks for it, Settle lets the exchange finish,
    // and the short run lets the scene take it up.
    network().ownership.RefreshOwnership();
    standIn.Settle();
    Run(0.1);
  }

  // As they are seen, by the skeletons on the slots.
  std::string Slots() {
    std::vector<std::string> names;
    for (int slot = 0; slot < ThroneLoadout::Count; ++slot) {
      Object* preview = ThroneStage::PreviewOf(room().Stage().SlotTransform(slot));
      auto* figure = preview ? preview->InChildren<engine::SkeletonGraphic>() : nullptr;
      // Keeps what follows the first slash of the skeleton's path. For a slot without a figure
      // "/-" yields "-", so the five places stay countable in the joined text.
      std::string path(figure ? figure->skeleton->Path() : "/-");
      names.push_back(path.substr(path.find('/') + 1));
    }
    return base::Join(names, " ");
  }
  std::string Walkers() {
    std::set<std::string> keys;
    // The set sorts the keys, which makes the text independent of the order in the world, and a
    // failed insert shows that the same champion walks twice in the same skin.
    for (ThroneWanderer* one : world().All<ThroneWanderer>()) CHECK(keys.insert(one->Key()).second);
    return base::Join(keys, " ");
  }
  std::string Pixel(Vec2 place) {
    Vec2 pixel = camera().WorldToScreen(place);
    // The scripted steps count y from the top, the camera from the bottom: on a screen 720 high,
    // 100 becomes 620.
    return base::Format("{0:F0},{1:F0}", pixel.x, engine::CurrentScreen().size.y - pixel.y);
  }
  std::string Slot(int slot) {
    // Aims 0.6 above the slot's own point, at the figure rather than at its feet.
    return Pixel(room().Stage().SlotTransform(slot)->transform().Position().Flat() + Vec2{0, 0.6f});
  }
  std::string CardOf(const std::string& id) {
    for (auto* card : world().All<ThroneChampionCardView>())
      if (card->Shown().guest.pawnId == id || card->Shown().guest.skinId == id)
        return std::string(card->object().Name());
    return "no card of " + id;
  }
};

// Spelled as the skeletons are, uneven capitals and letters included, since Slots() is compared
// letter by letter.
const std::string firstFive = "ClassicWakz ClassicNarkuss classicShark classicSakor classsicTioo";

}  // namespace

TEST_CASE("the throne room takes the menu's place, and gives it back as it was") {
  AtCourt game;
  // The shop is opened first, so that coming back to the menu's usual page would not pass for
  // giving it back as it was.
  game.Do("click ButtonShop; wait 0.5");
  auto switches = [&] {
    std::vector<bool> all;
    for (Object* child : game.navigator().object().Children()) all.push_back(child->IsActiveSelf());
    return all;
  };
  std::vector<bool> before = switches();
  game.Enter();
  CHECK(game.Shows("Salle du trône"));
  CHECK(game.Slots() == firstFive);
  CHECK(game.IsActive("RoomAvatarEdit"));
  CHECK(!game.IsActive("Boutique"));

  // Escape goes one step at a time: the first closes the picker and stays in the room, the second
  // leaves it.
  game.Do("click ThroneSlot2; key Escape");
  CHECK(ThroneRoomController::Active);
  CHECK(!game.room().Hud()->IsOpen());
  game.Do("key Escape");
  CHECK(!ThroneRoomController::Active);
  CHECK(switches() == before);
  CHECK(!game.IsActive("ThroneRoomHud"));
}

TEST_CASE("the picker puts champions and skins on a slot, and the server keeps them") {
  AtCourt game;
  game.Grant({"champion joel", "item evolved_joel"});
  game.Enter();
  // Both of joel's skins walk about, each as its own figure; the five on the slots are not among
  // the walkers.
  CHECK(game.Walkers() == "joel|classic_joel joel|evolved_joel");
  game.Do("click ThroneSlot1; click RemoveChampion");
  CHECK(game.room().Stage().Decor(0)->Ring() == Ring::Selected);
  CHECK(game.IsActive("SlotBadge1"));

  game.Do("click " + game.CardOf("huz"));  // not hers
  CHECK(ThroneLoadout::IsEmpty(0));
  // The pointer over a card already shows the champion on the empty slot, as a Ghost in place of
  // the Silhouette.
  game.Do("move " + game.CardOf("joel"));
  CHECK(game.IsActive("Ghost"));
  CHECK(!game.IsActive("Silhouette"));
  game.Do("click " + game.CardOf("joel"));
  CHECK(game.Shows("2 / 2 skins débloqués"));
  game.Do("click " + game.CardOf("evolved_joel") + "; click ChangeChampion");
  // Choosing joel again, now by his champion card, must not put his classic skin back on.
  game.Do("click " + game.CardOf("joel"));
  CHECK(ThroneLoadout::Skin(0) == "evolved_joel");
  CHECK(game.Walkers() == "joel|classic_joel wakz|ClassicWakz");

  game.Do("click ThroneSlot5; click RemoveChampion; click PickerClose; wait 1");
  CHECK(game.room().Stage().Decor(4)->Ring() == Ring::Empty);
  // Without the settings stored on the device, the slots seen after the new start can come only
  // from what the server kept.
  for (const char* key : {"quenvale_champion_slot_0", "quenvale_throne_slot_skin_0", "quenvale_champion_slot_4"})
    base::StoredSettings().Remove(key);
  game.Kill();
  game.Launch({.scene = "MainMenu"});
  game.network().loadout.ApplyServerCosmetics(game.network().wardrobe.CachedCosmetics());  // as the sign-in does
  game.Run(0.2);
  game.Enter();
  CHECK(game.Slots() == "evolved_joel ClassicNarkuss classicShark classicSakor -");
}

TEST_CASE("who was chosen is seen, whichever of his skins comes up below the pointer") {
  AtCourt game;
  game.Grant({"item evolved_Shark"});
  game.Enter();
  game.Do("click ThroneSlot1; wait 0.5; click ChangeChampion; wait 0.5");
  game.Do("click " + game.CardOf("shark") + "; wait 0.2");
  // The shark already stood on slot 2, so he and wakz change places instead of appearing twice.
  // The slot shows his classic skin, although evolved_Shark is owned and its card may lie under
  // the pointer by then.
  CHECK(game.Slots() == "classicShark ClassicNarkuss ClassicWakz classicSakor classsicTioo");
}

TEST_CASE("without a server everybody is there to be put on a slot") {
  // Started without a player, so nothing is owned by anyone, and joel can be chosen although no
  // grant was made.
  AtCourt game({.player = ""});
  game.Enter();
  game.Do("click ThroneSlot1; click RemoveChampion");
  game.Do("click " + game.CardOf("joel"));
  CHECK(ThroneLoadout::Pawn(0) == "joel");
  CHECK(game.Shows("2 / 2 skins débloqués"));
  CHECK(game.Walkers().find("wakz|ClassicWakz") != std::string::npos);
}

TEST_CASE("champions are carried between slots, floor and picker") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    AtCourt game({.isPhone = isPhone});
    game.Grant({"champion huz"});
    game.Enter();
    game.Do("drag " + game.Slot(0) + " " + game.Slot(2));
    // Dropping on a taken slot swaps the two.
    CHECK(game.Slots() == "classicShark ClassicNarkuss ClassicWakz classicSakor classsicTioo");

    game.Do("drag " + game.Slot(1) + " " + game.Pixel({-6.5f, -2.3f}));
    ThroneWanderer& fallen = *game.world().FindObject("Wander_narkuss_ClassicNarkuss")->Get<ThroneWanderer>();
    CHECK(fallen.IsLanding());
    // He was held 0.6 above his feet, so letting go at -2.3 lands him near -2.9. The tolerance
    // leaves room for his first steps.
    CHECK((fallen.transform().Position().Flat() - Vec2{-6.5f, -2.9f}).Length() < 0.6f);

    // Picked up from the floor, narkuss has no slot to offer in exchange: sakor, whom he replaces,
    // starts walking.
    game.Do("drag " + game.Pixel({-6.5f, -2.3f}) + " " + game.Slot(3));
    CHECK(game.Slots() == "classicShark - ClassicWakz ClassicNarkuss classsicTioo");
    CHECK(game.Walkers() == "huz|classicHuz sakor|classicSakor");

    game.Do("click " + game.Slot(1));
    // The card stands for the wakz who is already on slot 2, so this too is a swap, and the shark
    // goes there.
    game.Do("drag " + game.CardOf("wakz") + " " + game.Slot(0));
    CHECK(game.Slots() == "ClassicWakz - classicShark ClassicNarkuss classsicTioo");
    // Letting go over the picker takes the champion off his slot. He was not dropped on the floor,
    // so he walks without a landing.
    game.Do("drag " + game.Slot(4) + " OpenCollection");
    CHECK(ThroneLoadout::IsEmpty(4));
    CHECK(!game.world().FindObject("Wander_tioo_classsicTioo")->Get<ThroneWanderer>()->IsLanding());
  }
}

TEST_CASE("a champion is not left hanging, nor lost, when his card, the room or the player goes") {
  AtCourt game;
  game.Enter();
  game.Do("click ThroneSlot1; click ChangeChampion");
  game.Do("press " + game.CardOf("shark") + "; move " + game.Slot(3));
  CHECK(game.room().Stage().Decor(3)->Ring() == Ring::TargetSwap);
  // Escape closes the picker, and with it the card the drag began from. The release that follows
  // must find nobody in hand.
  game.Do("key Escape; release " + game.Slot(3));
  CHECK(!game.IsActive("HeldChampion"));

  // Here the picker is closed, so Escape leaves the room while a champion is held. He must be back
  // on his slot at the next visit.
  game.Do("press " + game.Slot(0) + "; move " + game.Slot(3) + "; key Escape; release 600,600");
  game.Enter();
  CHECK(game.Slots() == firstFive);

  game.Do("press " + game.Slot(0) + "; move " + game.Pixel({-6.5f, -2.3f}));
  // The grant refreshes the room in the middle of a drag. The champion in hand must neither return
  // to his slot yet nor be taken for a walker.
  game.Grant({"champion huz"});
  CHECK(game.Slots() == "- ClassicNarkuss classicShark classicSakor classsicTioo");
  engine::Input().ReleaseAll();  // he looks into another program
  game.Run(0.2);
  CHECK(game.Slots() == firstFive);
  CHECK(game.Walkers() == "huz|classicHuz");
}

TEST_CASE("those who walk stay in their zones") {
  AtCourt game;
  game.Grant({"champion huz", "champion jeel", "champion joel", "champion kyria", "item evolved_Shark"});
  game.Enter();
  std::vector<int> counts;
  for (auto zone : game.room().Stage().walkZones->Zones()) counts.push_back(zone->WandererCount());
  // Five walk, the four champions and the shark's second skin, and they are spread over the four
  // zones.
  CHECK(counts == std::vector{2, 1, 1, 1});

  ThroneWanderer& one = *game.world().Find<ThroneWanderer>();
  base::Vec3 start = one.transform().Position();
  for (int i = 0; i < 20; ++i) {
    game.Run(0.3);
    for (auto* walker : game.world().All<ThroneWanderer>()) {
      auto& zone = *walker->object().InParents<ChampionWalkableZone>();
      // A distance of 1 is the rim of the zone's ellipse; the rest allows for rounding.
      CHECK(zone.EllipseDistance(walker->transform().Position().Flat()) < 1.001f);
    }
  }
  // Walkers who never moved would pass the check above as well.
  CHECK(one.transform().Position() != start);
}

TEST_CASE("the collection fills a slot, and back leads from it into the room") {
  AtCourt game;
  game.Enter();
  game.Do("click ThroneSlot1; click ChangeChampion; click OpenCollection; wait 0.3; click Back; wait 0.1");
  CHECK(game.Slots() == firstFive);
  game.room().OpenCollectionForChampion(0, "tioo");
  game.Do("wait 0.3; click placeButton; wait 0.1");
  // tioo comes from slot 4, so wakz takes his place there.
  CHECK(game.Slots() == "classsicTioo ClassicNarkuss classicShark classicSakor ClassicWakz");
  CHECK(!game.world().Find<ChampionCollectionPanel>());
}

TEST_CASE("a phone that is unfolded in the collection finds the whole room again") {
  AtCourt game({.isPhone = true});
  game.Enter();
  game.room().OpenCollectionForSlot(0);
  game.Do("wait 0.3; size 1600x1200; wait 0.3; click Back; wait 0.3");
  // This is the view after coming back from the collection on the changed screen. Leaving and
  // entering again frames the room afresh, and both must agree exactly.
  base::Vec3 place = game.camera().transform().Position();
  float size = game.camera().size;
  game.Do("click Back; wait 0.3");
  game.Enter();
  CHECK(game.camera().size == size);
  CHECK(game.camera().transform().Position() == place);
}

TEST_CASE("the wheel zooms out as far as the walls, and the camera is given back") {
  AtCourt game;
  float size = game.camera().size;
  game.Enter();
  game.Do("scroll 640,690 1; wait 0.5");
  // The view on entering is already the closest one, so scrolling in does nothing.
  CHECK(game.camera().size == doctest::Approx(size));
  game.Do("scroll 640,690 -1; wait 1");
  CHECK(game.camera().size == doctest::Approx(size * 1.12f));
  // Over a part of the interface the wheel does not reach the room.
  game.Do("scroll KingTag -1; wait 1");
  CHECK(game.camera().size == doctest::Approx(size * 1.12f));
  for (int i = 0; i < 6; ++i) game.Do("scroll 640,690 -1");
  game.Run(1);
  // Seven notches of 12 per cent would go well past 1.45, where the zoom stops.
  CHECK(game.camera().size == doctest::Approx(size * 1.45f));
  game.Do("click Back");
  CHECK(game.camera().size == size);
}

TEST_CASE("two fingers zoom out, and in again no further than to the whole floor") {
  AtCourt game({.isPhone = true});
  game.Enter();
  float framed = game.camera().size;
  auto finger = [&](engine::DeviceEvent::Kind kind, int pointer, float x) {
    engine::Input().Add({.kind = kind, .pointer = pointer, .position = {x, 20}});
    game.Run(0.8);
  };
  finger(engine::DeviceEvent::Down, 0, 100);
  finger(engine::DeviceEvent::Down, 1, 320);
  finger(engine::DeviceEvent::Move, 1, 300);
  // The fingers were 220 apart and are now 200, and 220 / 200 = 1.1.
  CHECK(game.camera().size == doctest::Approx(framed * 1.1f));
  finger(engine::DeviceEvent::Move, 1, 700);
  // At 600 apart the ratio would be 220 / 600, about 0.37, but the view goes no closer than the
  // framed one.
  CHECK(game.camera().size == doctest::Approx(framed));
  engine::Input().ReleaseAll();
}

TEST_CASE("fingers that zoom carry nobody away and open nothing") {
  AtCourt game({.isPhone = true});
  game.Enter();
  float framed = game.camera().size;
  // Input events take the camera's pixels as they are, without the flip that Pixel makes for the
  // scripted steps.
  auto at = [&](int slot) {
    return game.camera().WorldToScreen(game.room().Stage().SlotTransform(slot)->transform().Position().Flat());
  };
  auto finger = [&](engine::DeviceEvent::Kind kind, int pointer, Vec2 place) {
    engine::Input().Add({.kind = kind, .pointer = pointer, .position = place});
    game.Run(0.1);
  };
  // Both places are taken before the zoom, which moves the slots on the screen. The fingers thus
  // go down on two champions, where one finger alone could carry or click.
  Vec2 still = at(1), first = at(3);
  finger(engine::DeviceEvent::Down, 0, still);
  finger(engine::DeviceEvent::Down, 1, first);
  finger(engine::DeviceEvent::Move, 1, first - Vec2{100, 0});
  finger(engine::DeviceEvent::Up, 1, first - Vec2{100, 0});
  finger(engine::DeviceEvent::Up, 0, still);
  CHECK(game.camera().size > framed * 1.1f);
  CHECK(game.Slots() == firstFive);
  CHECK(!game.room().Hud()->IsOpen());
}

TEST_CASE("on a narrow phone the room steps aside for the picker") {
  AtCourt game({.isPhone = true});
  game.Do("size 1280x720; wait 0.2");
  game.Enter();
  game.Do("click ThroneSlot5; wait 1; click RemoveChampion; wait 0.2");
  // The slot is looked up after the picker has opened and the room has moved over. wakz leaves
  // slot 0 bare, because slot 4 had been emptied and has nobody to send back.
  game.Do("drag " + game.CardOf("wakz") + " " + game.Slot(4));
  CHECK(game.Slots() == "- ClassicNarkuss classicShark classicSakor ClassicWakz");
}

TEST_CASE("a phone's framing steps aside for a block, and gives up on a floor that is too large") {
  PlatformFraming framing{.screen = {2000, 1000}, .aspect = 2, .baseSize = 5, .maxZoom = 1.45f};
  Rect floor{-4, -3, 8, 6}, band{0, 0, 2000, 1000}, block{0, 400, 500, 200};
  PlatformFraming::Shot alone = framing.Fit(floor, 0.06f, {band}), aside = framing.Fit(floor, 0.06f, {band, {block}});
  CHECK(alone.position == Vec2{});
  // At zoom 1 the screen shows 10 units of height. The floor's 6 need 0.6, and a margin of 0.06 at
  // both ends makes that 0.6 / 0.88, about 0.68.
  CHECK(alone.zoom == doctest::Approx(0.68).epsilon(0.03));
  // The block lies at the left edge, so the camera moves left and the floor appears further right.
  // What must miss the block is the floor's diamond, not the corners of its rectangle.
  CHECK(aside.position.x < 0);
  CHECK(!PlatformFraming::DiamondHits(block, framing.ScreenRect(floor, aside)));

  // 62 units are wanted, but even the largest zoom shows 20 * 1.45 = 29. The shot then centres the
  // floor in the band: its middle is -30 + 31 = 1, and the band's middle lies 100 pixels off the
  // screen's, which at this zoom is 1.45 units.
  PlatformFraming::Shot hopeless = framing.Fit({-30, -3, 62, 6}, 0.06f, {{0, 0, 2000, 800}});
  CHECK(hopeless.zoom == 1.45f);
  CHECK(hopeless.position.x == 1);
  CHECK(hopeless.position.y == doctest::Approx(1.45));
}

TEST_CASE("a visit shows the other's room, in which nothing can be changed") {
  AtCourt game;
  // The braces in the name must come out as written, not be filled in like a placeholder when the
  // title is put together.
  net::PlayerProfileInfo bob{.userId = game.standIn.AddPlayer("Bob").UserId(), .username = "Bob{0}"};
  // "none" leaves slot 1 bare, while the empty text gives slot 2 its default, the shark. tioo is
  // hidden further down, so slot 3 stays bare, as does the last, for which nothing is given.
  bob.throneChampions = {"joel", "none", "", "tioo"};
  bob.throneSkins = {"evolved_joel"};
  bob.unlockedPawns = {"joel", "huz"};
  bob.unlockedItems = {"evolved_joel", "evolved_Shark"};
  game.network().champions.ApplyHidden({"tioo"});
  game.room().VisitThroneRoom(ThroneVisit::Of(bob));
  game.Run(1);
  CHECK(game.Shows("Salle du trône de Bob{0}"));
  CHECK(game.Shows("2 / 11"));
  CHECK(game.Slots() == "evolved_joel - classicShark - -");
  // evolved_Shark does not walk, for Bob has the skin but not the champion.
  CHECK(game.Walkers() == "huz|classicHuz joel|classic_joel");

  game.Do("click King; click ThroneSlot1; drag " + game.Slot(0) + " " + game.Slot(1));
  CHECK(!WardrobePanel::IsOpen());
  CHECK(!game.room().Hud());
  CHECK(game.Slots() == "evolved_joel - classicShark - -");
  game.Do("click AddFriend; click AddFriend");
  // The second click must not send a second request.
  CHECK(game.Sent("\"sendFriendRequest\"") == 1);

  // Entering her own room from a visit puts it on top: Back returns to Bob's room, and leaving
  // that one closes the throne room.
  game.room().EnterThroneRoom();
  game.Do("click Back; wait 0.1");
  CHECK(game.room().IsVisiting());
  game.Do("click VisitedPlayer");
  CHECK(!ThroneRoomController::Active);
}

TEST_CASE("what is got later is news until it has been looked at") {
  AtCourt game;
  CHECK(Tracker::NewCount() == 0);
  game.Grant({"item royal", "champion joel", "item evolved_joel", "item 12"});
  // Four things are granted and three count as news: joel, his skin, and the one that the boat's
  // pip shows.
  CHECK(ui::PipCounts::Of(ui::PipSource::NewThroneItems) == 3);
  CHECK(game.world().FindObject("Palace")->Find("NewThronePip")->Get<ui::NotificationPip>()->Count() == 3);
  game.Enter();
  CHECK(game.room().Hud()->View().boatPip->Count() == 1);

  // Half a second with the picker open is too short for a card to count as looked at, so joel
  // keeps both. With 1.5 s his champion card is seen; his skin waits until his card has been
  // clicked.
  game.Do("click ThroneSlot1; click RemoveChampion; wait 0.5; click PickerClose; wait 1.5");
  CHECK(Tracker::CountForChampion("joel") == 2);
  CHECK(game.room().Hud()->View().slotPips[0]->Count() == 1);
  game.Do("click ThroneSlot1; wait 1.5");
  CHECK(Tracker::CountForChampion("joel") == 1);
  game.Do("click " + game.CardOf("joel") + "; wait 1.5; click PickerClose; click BoatTag; wait 1.6");
  CHECK(WardrobePanel::IsOpen());
  CHECK(ui::PipCounts::Of(ui::PipSource::NewThroneItems) == 0);

  game.Grant({"item gardiow"});
  // News has to outlive the program, so it is counted again after a new start.
  game.Kill();
  game.Launch({.scene = "MainMenu"});
  CHECK(Tracker::NewCount() == 1);
  CHECK(Tracker::IsNew(CosmeticType::Ridoz, "gardiow"));
}
