// What a new player is led through, and the champions' training.

#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "features/tutorials/onboarding/arena_training_hint.h"
#include "features/tutorials/onboarding/menu_tutorial_controller.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace app {
namespace {

struct MenuVisitor : engine::Component {
  // Takes the action by value and keeps it in the sequence, as it runs only once the menu is up
  // and a frame has passed.
  engine::Sequence Visit(std::function<void()> act) {
    co_await engine::Until([] { return menu::MainMenuController::Instance(); });
    co_await engine::NextFrame();
    act();
  }
};

// Runs an action in the main menu. The visitor survives the loading of the scene, so that its
// sequence is still there when the menu's controller appears.
void InMainMenu(engine::World& world, std::function<void()> act) {
  engine::Object& object = world.Create("Visitor");
  object.SurviveScenes();
  auto& visitor = object.Add<MenuVisitor>();
  visitor.Start(visitor.Visit(std::move(act)));
  engine::LoadScene("MainMenu");
}

}  // namespace

void ShowTutorial(engine::World& world, const std::string& state) {
  StandIn::SignedIn(world);
  // The state is copied because this runs after ShowTutorial has returned; the world is held by
  // reference and must still exist then. A state other than the first two begins a phase, with
  // true for "tour" alone.
  InMainMenu(world, [&world, state] {
    if (state == "arrow") features::ArenaTrainingHint::Arm();
    else if (state == "puzzle") menu::MapActionButton::Run(menu::MapAction::LoadPuzzleTutoGeneral);
    else world.Find<features::MenuTutorialController>()->BeginPhase(state == "tour");
  });
}

void ShowTraining(engine::World& world, const std::string& state) {
  // Signing in happens while the capture is made, so before InMainMenu loads the scene.
  InMainMenu(world, [standIn = &StandIn::SignedIn(world), state] {
    net::ProgressChannel& progress = net::NetworkManager::Instance().progress;
    // "new" has no progress at all. Other states get four puzzles with mixed results, and "ready"
    // also finishes each puzzle of the list below with 3.
    if (state != "new")
      progress.SubmitPuzzleProgressBatch({{"tutoRoi5", 3}, {"tutoRoi1", 2}, {"tutoWakz1", 3}, {"tutoWakz2", 1}});
    if (state == "ready")
      for (const auto& puzzle : content::Get().FindPuzzleList("tuto_sakor")->puzzles)
        progress.SubmitPuzzleProgress(puzzle->puzzleId.String(), 3);
    // Settled before opening, so that the page finds the progress just submitted, and once more
    // for what the page itself asks for.
    standIn->Settle();
    menu::Destinations::Open(menu::Destination::ChampionTraining);
    standIn->Settle();
  });
}

}  // namespace app
