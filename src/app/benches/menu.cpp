// The main menu in states that a fresh player doesn't reach at once.
#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "engine/objects/world.h"
#include "menu/shell/bars/lobby_mode_rail_view.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "ui/pips/pip_counts.h"

namespace app {
namespace {

// The news comes from the server as it would in play, and is settled before the counts and the
// guest's state are set directly.
void ShowNews(StandIn& standIn) {
  standIn.Command("grant Ann xp 25");
  standIn.Command(R"(push Ann {"type":"inviteReceived","fromUsername":"Bob","lobbyId":"l"})");
  standIn.Command(R"(push Ann {"type":"friendRequestReceived","fromUsername":"Cleo"})");
  standIn.Command(R"(push Ann {"type":"chatMessageReceived"})");
  standIn.Command(R"(push Ann {"type":"matchmaking"})");
  standIn.Settle();
  ui::PipCounts::Publish(ui::PipSource::ClaimableQuests, 2);
  ui::PipCounts::Publish(ui::PipSource::NewThroneItems, 1);
  net::PlayerProfile& profile = net::NetworkManager::Instance().profile;
  // The assignment gives true as its value, so the profile is already changed when the listeners
  // hear of it.
  profile.OnGuestStatusChanged.Raise(profile.Edit().IsGuest = true);
}

// Puts the rail in the place of the home page, with one of its three entries switched off.
void ShowRail(menu::MapNavigationHub& hub) {
  auto& rail = *engine::Spawn<menu::LobbyModeRailView>("UI/LobbyModeRail", hub);
  SetActive(hub.Nav()->homePage, false);
  rail.SetTexts({"Classé", "Ami", "Bot"}, {"Grimpe au classement", "Partie privée", "Entraîne-toi"});
  rail.Set(rail.Friend, false);
}

// Waits in the loading menu and then brings about the state asked for.
struct Usher : engine::Component {
  engine::Sequence Show(StandIn* standIn, std::string state) {
    // The controller must stand before it is used; one frame later the hub is taken as ready too.
    co_await engine::Until([] { return menu::MainMenuController::Instance(); });
    co_await engine::NextFrame();
    menu::MainMenuController& controller = *menu::MainMenuController::Instance();
    menu::MapNavigationHub& hub = *menu::MapNavigationHub::Instance();
    // The words known here are handled by name. Any other is taken for a page to open, an empty
    // one too, and "waiting" is left for the last branch, which shows a lobby for four that has
    // two players and is searching.
    if (state == "news") ShowNews(*standIn);
    else if (state == "rail") ShowRail(hub);
    else if (state == "invite") controller.OnFriendInviteClicked();
    else if (state == "onboarding") menu::MenuOnboardingChrome::Set(true);
    else if (state != "waiting") hub.Nav()->OpenPage(state);
    else
      controller.lobbies->Follow(
          {.hostUserId = "b",
           .gameMode = "TDMultiplayer",
           .maxPlayers = 4,
           .isSearching = true,
           .players = {{.userId = "b", .username = "Bob", .isReady = true}, {.username = "Ann"}}});
  }
};

}  // namespace

void ShowMenu(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  Usher& usher = object.Add<Usher>();
  // Started before the scene is loaded; it waits for the menu by itself.
  usher.Start(usher.Show(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
