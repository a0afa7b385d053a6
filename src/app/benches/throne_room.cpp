// The throne room of a new player and of a collector, a visit, and the carousel that stands in for the wardrobe.
#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/wardrobe/carousel/cosmetic_carousel_popup.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace app {
namespace {

using features::CosmeticType, features::ThroneRoomController;

// Both sets serve twice: they are granted to Ann, and they fill the pawns and items of Bob's room.
const std::set<std::string> laterChampions{"jeel", "jiraya", "huz", "gobgg", "kyria", "joel"};
const std::set<std::string> treasures{
    "evolved_Shark", "primordialNarkuss", "evolved_joel", "roiPrimordial", "royal", "gardiow", "12", "13", "14"};

void GrantTreasures(StandIn& standIn) {
  for (const std::string& id : laterChampions) standIn.Command("grant Ann champion " + id);
  for (const std::string& id : treasures) standIn.Command("grant Ann item " + id);
  net::NetworkManager::Instance().ownership.RefreshOwnership();
  standIn.Settle();
}

features::ThroneVisit BobsRoom(StandIn& standIn) {
  return {.username = "Bob",
          .kingSkinId = "reinePrimordiale",
          .ridozId = "seediow",
          .boatId = "griffon",
          .champions = {"kyria", "shark", "narkuss", "joel", "gobgg"},
          .skins = {"", "evolved_Shark", "primordialNarkuss", "evolved_joel"},
          .pawns = laterChampions,
          .items = treasures,
          .userId = standIn.AccountOf("Bob").userId,
          .level = 27,
          .elo = 1480,
          .championsOwned = 11,
          .championsTotal = 12};
}

struct Chamberlain : engine::Component {
  // Waits for the throne room's controller, then one frame more, before it touches the room. A
  // state from the map opens the carousel, "visit" opens Bob's room, and the others, "fresh"
  // included, enter Ann's own.
  engine::Sequence Show(StandIn* standIn, std::string state) {
    co_await engine::Until(&ThroneRoomController::FindInScene);
    co_await engine::NextFrame();
    // Only "fresh" goes without the treasures, which makes it the room of a new player.
    if (state != "fresh") GrantTreasures(*standIn);
    // The empty state is the collector's room. Both pieces put on here are among the treasures
    // just granted.
    if (state.empty()) {
      features::Loadout().SetKingSkin("roiPrimordial");
      features::Loadout().SetBoat("royal");
    }
    // Maps a state to the kind of card. States that are missing here fall through to the rooms
    // below.
    const std::map<std::string, CosmeticType> cards{{"king", CosmeticType::KingSkin},
                                                    {"ridoz", CosmeticType::Ridoz},
                                                    {"boat", CosmeticType::Boat},
                                                    {"emotes", CosmeticType::Emote}};
    if (cards.contains(state))
      world().Find<features::CosmeticCarouselPopup>(engine::Inactive::Include)->ShowCards(cards.at(state));
    else if (state == "visit") ThroneRoomController::FindInScene()->VisitThroneRoom(BobsRoom(*standIn));
    else ThroneRoomController::FindInScene()->EnterThroneRoom();
  }
};

}  // namespace

// The chamberlain is made before the menu is loaded and survives the change, because its sequence
// has to wait for the controller that appears with the scene.
void ShowThroneRoom(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Chamberlain");
  object.SurviveScenes();
  Chamberlain& chamberlain = object.Add<Chamberlain>();
  chamberlain.Start(chamberlain.Show(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
