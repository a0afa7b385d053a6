#include "../menu/in_menu.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/picker/avatar_picker_panel.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "menu/shell/destinations.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace {

using namespace features;
using Ids = std::vector<std::string>;

struct Dressing : InMenu {
  explicit Dressing(const Ids& items) {
    for (const std::string& item : items) REQUIRE(standIn.Command("grant Ann item " + item) == "ok");
    Run(0.5);
  }
  // A new start of the program knows only what the server tells.
  const net::WardrobeChannel& OnTheServer() {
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
  CHECK(ui::PipCounts::Of(ui::PipSource::NewAvatars) == 1);  // the skin has slid under the pointer

  REQUIRE(menu::Destinations::TryOpen(menu::Destination::RidozSelection));
  game.Do("wait 1.3; click Pill_KingSkin; wait 1; click Thumb_roiFantome; click EquipCosmetic; key Escape; wait 0.3");
  CHECK(!WardrobePanel::IsOpen());

  const net::WardrobeChannel& kept = game.OnTheServer();
  CHECK(kept.CachedIdentity().avatarId == "avatar_3");
  CHECK(kept.CachedCosmetics().kingSkinId == "roiFantome");
  CHECK(NewAvatarTracker::NewCount() == 1);
}

TEST_CASE("the server keeps nothing of an outfit with something that is not the player's") {
  Dressing game({"gardiow"});
  game.network().wardrobe.SaveCosmetics({.ridozId = "gardiow"}, {.borderId = "border_jade"});
  const net::WardrobeChannel& kept = game.OnTheServer();
  CHECK(kept.CachedIdentity().borderId == "border_simple");
  CHECK(kept.CachedCosmetics().ridozId == "classic");
}

TEST_CASE("the picker opens on the first kind with news, and a locked item is only looked at") {
  Dressing game({"border_jade", "plate_bois"});
  REQUIRE(AvatarPickerPanel::TryShow());
  AvatarPickerPanel& picker = AvatarPickerPanel::Instance();
  CHECK(picker.Mode() == PickerMode::Borders);
  picker.Select("border_dragon");
  picker.Equip();
  CHECK(game.Shows("VERROUILLÉE"));
  CHECK(Identities::EquippedId(PickerMode::Borders) == "border_simple");
}

TEST_CASE("emotes are put on the wheel by taps and drags") {
  Dressing game({"10", "11"});
  Loadout().SetEmoteWheel({"0"});
  REQUIRE(WardrobePanel::TryOpen(CosmeticType::Emote));
  game.Do("wait 1.3");
  for (const auto& [deed, wheel] : std::vector<std::pair<std::string, Ids>>{
           {"click Thumb_10", {"0", "10"}},
           {"click Thumb_12", {"0", "10"}},  // locked
           {"drag Thumb_11 Slot6", {"0", "10", "11"}},
           {"click Slot1; click Thumb_11", {"11", "10", "0"}},
           {"drag Slot1 Slot5", {"10", "0", "11"}},
           {"click Slot2; click RemoveEmote", {"10", "11"}},
           {"drag Thumb_10 Auto2/Circle", {"10", "11"}}}) {
    game.Do(deed + "; wait 0.6");
    CHECK_MESSAGE(EmoteWheel::Stored().ids == wheel, deed);
  }
  CHECK(game.OnTheServer().CachedCosmetics().killEmoteId == "10");
}
