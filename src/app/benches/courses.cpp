// The course window of solo tower defence, for a player who has come some way.

#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "engine/objects/world.h"
#include "features/tower_defence/older/td_course_select_panel.h"
#include "features/tower_defence/td_course_panel.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace app {
namespace {

// Opens the course window once the menu's controller is there, with progress already sent for
// states other than "new".
struct CourseUsher : engine::Component {
  engine::Sequence Show(StandIn* standIn, std::string state) {
    co_await engine::Until([] { return menu::MainMenuController::Instance(); });
    co_await engine::NextFrame();
    if (state != "new") net::NetworkManager::Instance().progress.SubmitTDLevelProgressBatch({{"td-level-1", 1}});
    // The progress has to arrive before the window opens, or it would show a player without any.
    standIn->Settle();
    menu::Destinations::Open(menu::Destination::TDCourses);
    standIn->Settle();
    features::TDCoursePanel& panel = features::TDCoursePanel::Instance();
    // Index 2 is the third level, while progress was sent for the first alone; the other states
    // begin at index 0.
    panel.SelectLevel(state == "locked" ? 2 : 0);
    if (state != "older") co_return;
    // The older window is reached through the newer one, which is hidden so that it does not stay
    // in front.
    panel.Hide();
    world().Find<features::TDCourseSelectPanel>()->Show();
  }
};

}  // namespace

void ShowCourses(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  // The usher waits across the loading of the menu, so its object must not go with the old scene.
  object.SurviveScenes();
  CourseUsher& usher = object.Add<CourseUsher>();
  usher.Start(usher.Show(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
