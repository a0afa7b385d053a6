#include "app/menu/in_menu.h"
#include "content/catalogues.h"
#include "engine/ui/devices.h"
#include "features/shop/page/shop_panel.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/carousel/carousel_card.h"
#include "features/wardrobe/carousel/cosmetic_carousel_popup.h"
#include "features/wardrobe/carousel/emote_wheel_editor.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/rarity_unlock_popup.h"

using namespace features;

namespace {

struct AtCarousel : InMenu {
  CosmeticCarouselPopup& popup() { return *world().Find<CosmeticCarouselPopup>(engine::Inactive::Include); }
  void Show(CosmeticType type, const std::string& itemId = {}) {
    popup().ShowCards(type, itemId);
    Run(0.3);
  }
  void Grant(const std::vector<std::string>& items) {
    for (const std::string& id : items) standIn.Command("grant Ann item " + id);
    network().ownership.RefreshOwnership();
    standIn.Settle();
  }
  // From left to right.
  std::string Cards() {
    // The map sorts by x, which gives the order from left to right. Cards faded out entirely are
    // left out, and a space follows each name, the last one too.
    std::map<float, std::string> seen;
    for (Object* card : popup().object().Find("Cards")->Children())
      if (card->Get<Group>()->alpha > 0) seen[card->transform().AnchoredPosition().x] = card->Name();
    std::string all;
    for (const auto& [x, name] : seen) all += name + " ";
    return all;
  }
  std::string Wheel() { return base::Join(Loadout().GetPersistedEmoteIds(), " "); }
};

}  // namespace

TEST_CASE("the carousel leaves all to the wardrobe, and passes on what is put on there") {
  AtCarousel game;
  game.Grant({"royal"});
  ThroneRoomController& room = *ThroneRoomController::FindInScene();
  room.EnterAndOpenCosmetic(CosmeticType::Boat, "royal");
  game.Run(1);
  CHECK(WardrobePanel::IsOpen());
  CHECK(!game.IsActive("CosmeticCarousel"));
  // Setting the boat and raising Equipped are the two steps by which the stage learns of a change;
  // the figure is then looked up on the stage itself.
  Loadout().SetBoat("royal");
  WardrobePanel::Equipped.Raise();
  CHECK(room.Stage().boatParent->InChildren<engine::SkeletonGraphic>()->skeleton->Path() == "figures/boat_royal");
}

TEST_CASE("the carousel turns one card at a time") {
  AtCarousel game;
  game.Show(CosmeticType::Boat);
  CHECK(game.Cards() == "KingCard BoatCard EmoteCard ");
  // Two calls in the same frame make one turn: the second finds the first still under way. Two
  // turns would have shown EmoteCard, RidozCard and KingCard.
  game.popup().NavigateRight();
  game.popup().NavigateRight();
  game.Run(0.4);
  CHECK(game.Cards() == "BoatCard EmoteCard RidozCard ");
  game.Do("click RidozCard; wait 0.4");
  CHECK(game.Cards() == "EmoteCard RidozCard KingCard ");
  game.Do("key Escape; wait 0.3");
  CHECK(!game.IsActive("CosmeticCarousel"));
}

TEST_CASE("a boat is bought on its card, and can then be put on") {
  AtCarousel game;
  game.standIn.Command("grant Ann gold 9000");
  game.Show(CosmeticType::Boat, "royal");
  CosmeticCardUI& card = *game.popup().boatCard;
  std::vector<content::CosmeticRarity> rarities;
  for (Object* slot : card.skinContent->Children())
    rarities.push_back(content::Get().boats.GetById(slot->Name())->rarity);
  CHECK(std::ranges::is_sorted(rarities));
  CHECK(!engine::IsActive(card.equipButton));
  // Calling Equip past the hidden button changes nothing either, as royal is not owned.
  card.Equip();
  CHECK(Loadout().GetPersistedBoatId() != "royal");

  card.PreviewItem("classic");
  card.buyButtons->BuyWithGold();
  game.Do("wait 0.2; click ConfirmPurchase; wait 0.5");
  CHECK(game.network().ownership.IsBoatOwned("classic"));
  CHECK(ui::RarityUnlockPopup::Instance());
  CHECK(card.PreviewedId() == "classic");
  REQUIRE(engine::IsActive(card.equipButton));
  card.equipButton->Invoke();
  CHECK(Loadout().GetPersistedBoatId() == "classic");
}

TEST_CASE("emotes are dragged onto the wheel and about it") {
  AtCarousel game;
  game.Grant({"10", "11", "12", "13", "14", "15"});
  Loadout().SetEmoteWheel({});
  game.Show(CosmeticType::Emote);
  // Each step starts from the wheel the last one left. Emote 0 is there although the wheel was
  // emptied. A drop on a free slot moves an emote to the end, so 0 10 11 becomes 10 11 0; a drop
  // on a taken one swaps the two, giving 0 11 10; and an emote from outside replaces the one it
  // lands on.
  const std::pair<std::string, std::string> steps[] = {
      {"drag 10 emoteChoice5", "0 10"},              // the first free slot
      {"drag 11 emoteChoice3", "0 10 11"},
      {"drag 11 emoteChoice1", "0 10 11"},           // it is on the wheel already
      {"drag 17 emoteChoice1", "0 10 11"},           // not hers
      {"drag emoteChoice1 emoteChoice6", "10 11 0"},
      {"drag emoteChoice1 emoteChoice3", "0 11 10"},
      {"drag emoteChoice2 Wheel", "0 11 10"},        // the hub is no slot
      {"drag 12 emoteChoice2", "0 12 10"},
  };
  for (const auto& [script, wheel] : steps) {
    CAPTURE(script);
    game.Do(script);
    CHECK(game.Wheel() == wheel);
  }

  // A press of the right button on the second slot takes off its emote, here 12.
  Vec2 second = game.world().FindObject("emoteChoice2")->transform().Position().Flat();
  for (auto kind : {engine::DeviceEvent::Down, engine::DeviceEvent::Up})
    engine::Input().Add({.kind = kind, .pointer = engine::RightButton, .position = second});
  game.Run(0.1);
  CHECK(game.Wheel() == "0 10");

  // Emotes 11 to 14 fill the wheel up to six, so 15 finds no room and the player is asked for a
  // slot. The first one is chosen, and 15 takes the place of 0.
  for (std::string id : {"11", "12", "13", "14", "15"}) game.Do("click " + id + "; click EmoteCard/Equip");
  CHECK(game.Shows("CHOISIS UN EMPLACEMENT"));
  game.Do("click emoteChoice1");
  CHECK(game.Wheel() == "15 10 11 12 13 14");
}

TEST_CASE("a cosmetic of the shop leads into the wardrobe, where the opening emote is chosen") {
  AtCarousel game;
  game.Grant({"12"});
  game.Do("click ButtonShop; wait 0.4; click CategoryEmote; wait 0.1; click OwnedSwitch; wait 0.1");
  game.world().Find<ShopPanel>()->object().FindDeep("Card_12")->Get<Button>()->Invoke();
  // Auto3 is the slot for the opening emote, and the one for a kill must stay empty.
  game.Do("wait 1; click Auto3; click Thumb_12");
  CHECK(Loadout().GetPersistedStartEmoteId() == "12");
  CHECK(Loadout().GetAutoEmoteId(net::AutoEmoteTrigger::Kill).empty());
}
