// Changes of scene.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/objects/world.h"

using namespace engine;

namespace {

std::string visits;

// Notes in Created the scene of its object and how many watchers exist by then, which shows how
// much of the scene already stood.
struct Watcher : Component {
  void Created() override {
    visits += "created(" + std::string(object().Scene()) + (world().Find<Watcher>(Inactive::Include) ? " all " : " ") +
              std::to_string(world().All<Watcher>(Inactive::Include).size()) + ") ";
  }
  void Started() override { visits += "started "; }
  void Destroyed() override { visits += "destroyed "; }
};

// One at a time; the newcomer goes with its whole object.
struct Manager : Component {
  static Ref<Manager> instance;
  void Created() override {
    // Destroy leaves instance alone, so it goes on naming the first manager.
    if (instance) return Destroy(object());
    instance = this;
    object().SurviveScenes();
    object().MoveFirst();
  }
};
Ref<Manager> Manager::instance;

}  // namespace

TEST_CASE("a load is a request: the old scene goes, the new one stands whole, then loaded, then started") {
  World world;
  visits.clear();
  world.scenes().Add("Menu", [](World& w) {
    w.Create("a").Add<Watcher>();
    w.Create("b").Add<Watcher>();
  });
  world.scenes().Add("Game", [](World& w) { w.Create("board").Add<Watcher>(); });
  world.scenes().loaded.Connect([](const std::string& name, Scenes::Mode) { visits += "loaded " + name + " "; });
  world.scenes().Load(0);
  // Load only notes the wish; CarryOut fulfils it without a frame, so nothing has been started
  // yet.
  CHECK(world.Roots().empty());
  world.scenes().CarryOut();
  // Even the first one counts 2, so created waits until the whole scene has been built.
  CHECK(std::exchange(visits, {}) == "created(Menu all 2) created(Menu all 2) loaded Menu ");
  world.RunFrame(0.1);
  CHECK(std::exchange(visits, {}) == "started started ");
  LoadScene("Game");
  CHECK(ActiveScene() == "Menu");
  world.RunFrame(0.1);
  // A count of 1 shows that the two old watchers were gone before the new one was created. Its
  // started follows in a later frame.
  CHECK(std::exchange(visits, {}) == "destroyed destroyed created(Game all 1) loaded Game ");
  CHECK(ActiveScene() == "Game");
  base::LogCapture log;
  LoadScene("Nowhere");
  world.RunFrame(0.1);
  CHECK(log.Has("no scene \"Nowhere\""));
  // An unknown name is logged and leaves the current scene standing.
  CHECK(ActiveScene() == "Game");
}

TEST_CASE("what survives scenes stays, and a second manager takes its object away") {
  World world;
  for (const char* name : {"Menu", "Game"})
    world.scenes().Add(name, [](World& w) { w.Create("group").AddChild("manager").Add<Manager>(); });
  world.scenes().Load("Menu");
  world.RunFrame(0.1);
  Ref<Manager> first = Manager::instance;
  CHECK(first);
  // A survivor belongs to no scene, so its scene name is empty.
  CHECK(first->object().Scene() == "");
  world.scenes().Load("Game");
  world.RunFrame(0.1);
  CHECK(Manager::instance == first);
  CHECK(world.All<Manager>(Inactive::Include).size() == 1);
}
