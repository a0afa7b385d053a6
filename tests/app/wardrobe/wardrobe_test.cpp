#include "../menu/in_menu.h"
#include "features/owned/showcase/king_splash_viewer.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/picker/avatar_picker_panel.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "features/wardrobe/ridoz_selection_panel.h"
#include "menu/shell/destinations.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace {

using namespace features;
using Ids = std::vector<std::string>;

struct Dressing : InMenu {
  // A command that fails ends the test here, instead of showing up later as a locked item. The
  // wait gives the client time to hear of its new items.
  explicit Dressing(const Ids& items) {
    for (const std::string& item : items) REQUIRE(standIn.Command("grant Ann item " + item) == "ok");
    Run(0.5);
  }
  void Open(CosmeticType type, const std::string& itemId = {}) {
    REQUIRE(WardrobePanel::TryOpen(type, itemId));
    Run(1.3);
  }
  WardrobeCard& Card(std::string_view name) { return *world().FindObject(name)->Get<WardrobeCard>(); }
  bool Offers(std::string_view card, std::string_view button) {
    return engine::IsActive(Card(card).object().FindDeep(button));
  }
  // A new start of the program knows only what the server tells.
  const net::WardrobeChannel& OnTheServer() {
    // Saves still on their way need this time before the program is ended. The channel returned
    // belongs to the new start, so it has to be read from this result and not from a reference
    // taken earlier.
    Run(0.5);
    Kill();
    Launch({.scene = "MainMenu"});
    Run(0.5);
    return network().wardrobe;
  }
};

}  // namespace

TEST_CASE("an avatar and a king skin are equipped by clicks, and the server keeps them") {
  Dressing game({"avatar_3", "roiFantome", "plate_bois"});
  CHECK(ui::PipCounts::Of(ui::PipSource::NewAvatars) == 3);  // the skin is an avatar too

  game.Do("click AvatarEditHit; wait 0.5; click avatarEditButton; wait 0.2");
  game.Do("click Tile_avatar_3; click EquipIdentity; click ClosePicker");
  CHECK(ui::PipCounts::Of(ui::PipSource::NewAvatars) == 2);  // no other one has slid under the pointer

  REQUIRE(menu::Destinations::TryOpen(menu::Destination::RidozSelection));
  game.Do("wait 1.3; click Pill_KingSkin; wait 1; click Thumb_roiFantome; click EquipCosmetic; key Escape; wait 0.3");
  CHECK(!WardrobePanel::IsOpen());

  const net::WardrobeChannel& kept = game.OnTheServer();
  CHECK(kept.CachedIdentity().avatarId == "avatar_3");
  CHECK(kept.CachedCosmetics().kingSkinId == "roiFantome");
  // The record of what has been seen outlasts the program as well: avatar_3 stays seen, the other
  // two stay new.
  CHECK(NewAvatarTracker::NewCount() == 2);
}

TEST_CASE("the server keeps all of an outfit but what is not the player's") {
  Dressing game({"gardiow"});
  game.network().loadout.SetRidoz("gardiow");
  // border_jade was never granted. The server turns down this part alone: the border is
  // border_simple again after the new start, while gardiow from the same outfit stays.
  game.network().wardrobe.SaveBorder("border_jade");
  const net::WardrobeChannel& kept = game.OnTheServer();
  CHECK(kept.CachedIdentity().borderId == "border_simple");
  CHECK(kept.CachedCosmetics().ridozId == "gardiow");
}

TEST_CASE("the picker opens on the first kind with news, and a locked item is only looked at") {
  Dressing game({"border_jade", "plate_bois"});
  REQUIRE(AvatarPickerPanel::TryShow());
  AvatarPickerPanel& picker = AvatarPickerPanel::Instance();
  // Both a border and a plate are new here, and borders come first.
  CHECK(picker.Mode() == PickerMode::Borders);
  picker.Select("border_dragon");
  picker.Equip();
  CHECK(game.Shows("VERROUILLÉE"));
  CHECK(Identities::EquippedId(PickerMode::Borders) == "border_simple");
}

TEST_CASE("without a server nothing is locked: who puts on another king's skin can go back") {
  InMenu game({.player = ""});
  // The first skin comes again at the end, so the way back from the second is tried too.
  for (const char* skin : {"roiFantome", "roiApprenti", "roiFantome"}) {
    REQUIRE(WardrobePanel::TryOpen(CosmeticType::KingSkin));
    game.Do(std::string("wait 1.3; click Thumb_") + skin + "; click EquipCosmetic; key Escape; wait 0.3");
    CHECK(Loadout().GetPersistedKingSkinId() == skin);
  }
}

TEST_CASE("without a server, too, everybody has the first avatar as a gift") {
  InMenu game({.player = ""});
  REQUIRE(AvatarPickerPanel::TryShow());
  game.Run(0.5);
  CHECK(game.Shows("Offert à tout le monde"));
}

TEST_CASE("emotes are put on the wheel by taps and drags") {
  Dressing game({"10", "11"});
  Loadout().SetEmoteWheel({"0"});
  REQUIRE(WardrobePanel::TryOpen(CosmeticType::Emote));
  game.Do("wait 1.3");
  // Each step starts from the wheel the last one left. A drop on the empty Slot6 adds 11 right
  // behind 10, without a gap. With Slot1 chosen, 11 changes places with 0, and a further click
  // does not undo it. Dragged to the empty Slot5 it goes to the end, and removing Slot2 then
  // closes the gap. The last drag fills a slot outside the wheel, which stays as it is.
  for (const auto& [deed, wheel] :
       std::vector<std::pair<std::string, Ids>>{{"click Thumb_10", {"0", "10"}},
                                                {"click Thumb_12", {"0", "10"}},  // locked
                                                {"drag Thumb_11 Slot6", {"0", "10", "11"}},
                                                {"click Slot1; click Thumb_11; click Thumb_11", {"11", "10", "0"}},
                                                {"drag Slot1 Slot5", {"10", "0", "11"}},
                                                {"click Thumb_12; click Slot2; click RemoveEmote", {"10", "11"}},
                                                {"drag Thumb_10 Auto2/Circle", {"10", "11"}}}) {
    game.Do(deed + "; wait 0.6");
    CHECK_MESSAGE(EmoteWheel::Stored().ids == wheel, deed);
  }
  // Auto2 was the slot for the emote shown at a kill.
  CHECK(game.OnTheServer().CachedCosmetics().killEmoteId == "10");
}

TEST_CASE("a locked boat is bought in the wardrobe, stays selected, and can then be put on") {
  Dressing game({});
  game.standIn.Command("grant Ann gold 9000");
  game.standIn.Command("grant Ann diamonds 9000");
  game.Open(CosmeticType::Boat, "classic");
  CHECK(!game.Offers("Card_Boat", "EquipCosmetic"));
  game.Do("click Unlock; wait 0.6; key Escape; wait 0.5");
  REQUIRE(WardrobePanel::IsOpen());  // the key was the popup's
  game.Do("click Unlock; wait 0.6; click Buy; wait 1");
  REQUIRE(game.network().ownership.IsBoatOwned("classic"));
  CHECK(game.Card("Card_Boat").Selected() == "classic");
  CHECK(game.Offers("Card_Boat", "EquipCosmetic"));
  CHECK(!game.Offers("Card_Boat", "Unlock"));
}

TEST_CASE("the cards turn the short way round, and those at the sides clear the front one") {
  Dressing game({});
  game.Open(CosmeticType::KingSkin);
  auto& view = *game.world().Find<WardrobeView>();
  game.Do("click Pill_Emote; wait 0.1; click Pill_Boat; wait 1");  // the second turn cuts the first short
  auto card = [&](const char* name) -> WardrobeCardView& { return *game.Card(name).object().Get<WardrobeCardView>(); };
  // The boat is in front after the short way round, with one neighbour on each side. The king's
  // card, opposite, is invisible and must not catch the pointer, and no sibling comes after the
  // front card, so none is drawn over it.
  WardrobeCardView &front = card("Card_Boat"), &left = card("Card_Ridoz"), &right = card("Card_Emote");
  CHECK(!front.wardrobePerspective->IsTurned());
  CHECK(left.wardrobePerspective->Yaw() == doctest::Approx(-view.sideYaw));
  CHECK(card("Card_KingSkin").group->alpha == 0);
  CHECK(!card("Card_KingSkin").group->blocksPointer);
  CHECK(!front.object().Parent()->Child(front.object().SiblingIndex() + 1));

  WardrobePerspective& tilt = *right.wardrobePerspective;
  // The inner edge of the right card is taken as it appears after the tilt, and must lie beyond
  // the right edge of the front card.
  float nearEdge = right.transform().ToWorld().Apply(tilt.Project({right.transform().Rect().x, 0})).x;
  CHECK(nearEdge > front.transform().Corners()[2].x);
  tilt.distance = 1700;
  // A point 100 to the right turns to 100 * cos 75 = 25.9 across and 96.6 away from the viewer.
  // Seen from 1700 it shrinks by 1700 / 1796.6, which gives 24.5. A point 100 to the left comes
  // nearer by as much, so its height of 100 grows by 1700 / 1603.4 to 106.
  tilt.SetYaw(75);
  base::Vec2 middle = right.transform().Rect().Center();
  CHECK(tilt.Project(middle + base::Vec2{100, 100}).x - middle.x == doctest::Approx(24.5).epsilon(0.01));
  CHECK(tilt.Project(middle + base::Vec2{-100, 100}).y - middle.y == doctest::Approx(106).epsilon(0.01));
}

TEST_CASE("the king's viewer leaves its skin selected, and does not outlast the wardrobe") {
  Dressing game({});
  game.Open(CosmeticType::KingSkin);
  game.Do("click Zoom; wait 0.4");
  REQUIRE(KingSplashViewer::IsOpen());
  // One step leads from the first king skin to the second, which the card must show once Escape
  // has closed the viewer alone.
  game.world().Find<KingSplashViewer>()->Step(1);
  game.Do("key Escape; wait 0.4");
  REQUIRE(WardrobePanel::IsOpen());
  CHECK(game.Card("Card_KingSkin").Selected() == EntriesOf(CosmeticType::KingSkin)[1].id);

  game.Do("click Zoom; wait 0.4");
  // The wardrobe is closed from under the open viewer; opened again for boats, it must not bring
  // the viewer back.
  WardrobePanel::CloseIfOpen();
  game.Run(0.3);
  game.Open(CosmeticType::Boat);
  CHECK(!KingSplashViewer::IsOpen());
}

TEST_CASE("a wardrobe that the throne room has put away takes no key and does not come back") {
  Dressing game({});
  // The throne room takes over once from an open wardrobe and once from one that is already fading
  // out. In both cases Escape must find no surface to act on.
  for (bool isFading : {false, true}) {
    CAPTURE(isFading);
    game.Open(CosmeticType::Boat);
    if (isFading) WardrobePanel::CloseIfOpen();
    REQUIRE(menu::Destinations::TryOpen(menu::Destination::ThroneRoom));
    game.Do("wait 0.3; key Escape; wait 0.3");
    CHECK(!game.navigator().ActiveSurface());
    CHECK(!game.IsActive("WardrobePanel"));
  }
}

TEST_CASE("one press puts away the wardrobe and nothing else, however long its frame lasts") {
  Dressing game({});
  game.hub().OpenLobbyDuel();
  game.Open(CosmeticType::Boat);
  // With frames of 0.3 s the wardrobe's closing takes few of them. The page beneath must not
  // answer the same press once the wardrobe is gone, or the lobby would be left too.
  game.step = 0.3;
  game.Do("key Escape; wait 0.6");
  CHECK(!WardrobePanel::IsOpen());
  CHECK(game.navigator().IsPageActive("Lobby"));
}

TEST_CASE("a record of seen things from before name styles and plates makes only the earned ones new") {
  Dressing game({"plate_bois", "border_jade"});
  std::string key = std::string(NewAvatarTracker::KeyPrefix) + game.network().UserId();
  // A record without the mark #v2 knows nothing of plates: plate_bois, which was granted, counts
  // as new, but plate_nuit does not. With the mark, whatever the record lacks is new, plate_nuit
  // included.
  for (const auto& [record, news] :
       std::vector<std::pair<std::string, Ids>>{{"border_simple,border_jade", {"plate_bois"}},
                                                {"", {"border_simple", "border_jade", "plate_bois"}},
                                                {"border_simple,plate_bois,#v2", {"border_jade", "plate_nuit"}}}) {
    base::StoredSettings().SetText(key, record);
    // The event makes the tracker look at the record that was just put in its place.
    game.network().ownership.OnOwnershipChanged.Raise();
    Ids found = {"border_simple", "border_jade", "plate_nuit", "plate_bois"};
    // What is not new is struck out and the rest keeps its order, so the expected ids must stand
    // in the order of this list.
    std::erase_if(found, std::not_fn(&NewAvatarTracker::IsNew));
    CHECK_MESSAGE(found == news, record);
    CHECK(base::StoredSettings().Text(key).find("#v2") != std::string::npos);
  }
}

TEST_CASE("the plain panel toggles emotes up to a full wheel, and the opening one on and off") {
  Dressing game({"10", "11", "12", "13", "14", "15"});
  Loadout().SetEmoteWheel({"0", "10", "11", "12", "13", "14"});
  REQUIRE(RidozSelectionPanel::TryShow());
  auto& panel = *game.world().Find<RidozSelectionPanel>();
  auto pick = [&](Ref<Object> grid, const char* id) {
    grid->Find(id)->Get<SelectionCardView>()->button->Invoke();
    game.Run(0.05);
  };
  game.Run(0.2);
  // The count starts after a short run, so that the save of the wheel set above is not taken for
  // one of the clicks below.
  int saves = game.Sent("\"saveCosmetics\"");
  pick(panel.emoteGridParent, "15");
  pick(panel.boatGridParent, "royal");  // locked
  CHECK(game.Sent("\"saveCosmetics\"") == saves);
  // 10 is on the wheel, so its click takes it off: one save, and five of six places filled.
  pick(panel.emoteGridParent, "10");
  CHECK(game.Sent("\"saveCosmetics\"") == saves + 1);
  CHECK(panel.emoteCountText->text == "5/6");
  for (const char* expected : {"15", ""}) {
    pick(panel.startEmoteGridParent, "15");
    CHECK(Loadout().GetPersistedStartEmoteId() == expected);
  }
}
