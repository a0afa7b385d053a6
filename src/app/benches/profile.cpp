// Profiles of players who have a past, on a stand-in server.

#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "features/profile/champions/profile_champion_cards.h"
#include "features/profile/profile_page.h"

namespace app {
namespace {

using namespace features;

struct ProfileVisitor : Component {
  // The state comes by value because the coroutine goes on after ShowProfile has returned.
  Sequence Visit(StandIn* standIn, std::string state) {
    co_await engine::Until([] { return menu::MenuNavigator::Instance(); });
    co_await engine::NextFrame();
    std::string friendsId = standIn->AddPlayer("Maximilien_1789").UserId();
    standIn->AccountOf("Cleo");
    standIn->Command("friends Ann Maximilien_1789");
    // "new" and "missing" are left without past matches; the other states get them before the page
    // opens.
    if (state != "new" && state != "missing") standIn->Command("past Ann 14 Maximilien_1789 Cleo Maximilien_1789 bot");
    if (state == "seasons")
      for (const char* command : {"season-close", "past Ann 5 Cleo"}) standIn->Command(command);

    // A friend's page needs the id that AddPlayer gave, not the name. "missing" asks for an id
    // that was never created here.
    if (state == "friend") ProfilePage::Open(friendsId);
    else if (state == "missing") ProfilePage::Open("nobody");
    else ProfilePage::OpenSelf();
    if (state == "history") ProfilePage::Instance()->SelectTab(ProfilePage::History);
    standIn->Settle();
    if (state != "card") co_return;
    // The card appears some time after the page, so its flip is awaited before its onOpen is
    // called by hand.
    co_await engine::Until([this] { return world().Find<ProfileCardFlip>(); });
    world().Find<ProfileCardFlip>()->onOpen();
  }
};

}  // namespace

void ShowProfile(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  Object& object = world.Create("Visitor");
  object.SurviveScenes();
  ProfileVisitor& visitor = object.Add<ProfileVisitor>();
  // Started before the scene loads: the visit waits for the menu's navigator, and its object
  // survives the change of scene.
  visitor.Start(visitor.Visit(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
