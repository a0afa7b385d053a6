// The ladder with a made-up crowd, and the end of a season, on a stand-in server.

#include "app/benches/ladder.h"

#include "app/stand_in/stand_in.h"
#include "features/ladder/ranking_screen_panel.h"
#include "features/ladder/ranking_screen_view.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "ui/identity/reward_screen.h"

namespace app {
namespace {

using namespace features;

// Waits in the main menu and opens the ladder in the wanted state.
struct LadderVisitor : Component {
  // The state is a copy, as the sequence resumes long after its caller has returned. The server is
  // only pointed to and must live on.
  Sequence Visit(StandIn* standIn, std::string state) {
    co_await engine::Until([] { return menu::MenuNavigator::Instance(); });
    co_await engine::NextFrame();
    // The order counts: first the crowd, then the player's rating among it, and only then the
    // close of the season, which works on both. "empty" skips the first two, "unranked" only the
    // rating.
    if (state != "empty") standIn->Command("crowd 150");
    if (state != "empty" && state != "unranked")
      standIn->Command(state == "first" ? "rating Ann 900" : "rating Ann 190");
    if (state == "first" || state.ends_with("reward")) standIn->Command("season-close");
    // Without their prefabs the screens have to show themselves in the other, simpler way. This
    // must happen before the ladder is opened.
    if (state == "older") RankingScreenSO::Load()->panelPrefab = nullptr;
    if (state == "plain-reward") ui::RewardScreenSO::Load()->seasonPanelPrefab = nullptr;

    menu::Destinations::Open(menu::Destination::Ranking);
    // Lets the server's answers through before a tab is chosen, so the panel has its data.
    standIn->Settle();
    if (state == "top") RankingScreenPanel::Instance().SelectTab(RankingScreenPanel::Mode::Top);
  }
};

}  // namespace

// The visitor must survive the load of the menu, for which its sequence waits.
void ShowLadder(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  Object& object = world.Create("Visitor");
  object.SurviveScenes();
  LadderVisitor& visitor = object.Add<LadderVisitor>();
  visitor.Start(visitor.Visit(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
