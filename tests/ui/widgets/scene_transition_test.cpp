/*
 * Changes scenes under a black cover and follows its alpha frame by frame. Cinema holds a world
 * with three empty scenes and runs frames of a chosen length, so the times can be reckoned
 * exactly. SceneTransition is reached through Instance and darkens at once, while the scene itself
 * changes only when a frame runs; the cover then waits before it fades.
 */
#include "ui/widgets/scene_transition.h"

#include <doctest/doctest.h>

#include "engine/graphics/graphics_setup.h"
#include "engine/ui/canvases.h"
#include "engine/ui/ui_setup.h"
#include "ui/sound/heard.h"

using namespace ui;
using doctest::Approx;

namespace {

struct Cinema {
  engine::World world;
  Heard heard;
  // The comma sets the asset roots before Heard is built; the world is declared first and so
  // already exists.
  Cinema() : heard((engine::SetAssetRoots({"assets", "build/assets"}), world)) {
    engine::RegisterGraphics();
    engine::RegisterInterface();
    for (const char* scene : {"Logo", "MainMenu", "Game"}) world.scenes().Add(scene, [](engine::World&) {});
  }
  void Run(int frames, double seconds) {
    for (; frames > 0; --frames) world.RunFrame(seconds);
  }
  engine::Picture& Black() { return *SceneTransition::Instance().object().InChildren<engine::Picture>(); }
  float Alpha() { return Black().color.a; }
  // The scenes are empty, so any hit must be on the cover.
  bool SwallowsClicks() {
    std::vector<engine::Graphic*> hits;
    world.System<engine::Canvases>().FindHits({100, 100}, hits);
    return !hits.empty();
  }
};

}  // namespace

TEST_CASE("a change of scene happens behind a black screen, which clears once the new scene has run") {
  Cinema cinema;
  SceneTransition::Load("MainMenu");
  CHECK(cinema.heard.Take() == "sceneTransition");
  CHECK(cinema.Alpha() == 1);
  CHECK(engine::ActiveScene() == "");
  cinema.Run(1, 0.05);
  CHECK(engine::ActiveScene() == "MainMenu");
  CHECK(cinema.SwallowsClicks());

  // With game time stopped, the cover must still clear by real time.
  engine::SetTimeScale(0);
  cinema.Run(3, 0.07);
  CHECK(cinema.Alpha() == 1);
  cinema.Run(1, 0.07);
  // The fade takes 0.35 seconds: 0.07 of them removes 0.2, and 0.14 removes 0.4. The last 0.2
  // seconds are more than enough, and alpha stops at 0.
  CHECK(cinema.Alpha() == Approx(0.8));
  cinema.Run(1, 0.14);
  CHECK(cinema.Alpha() == Approx(0.4));
  CHECK_FALSE(cinema.SwallowsClicks());
  cinema.Run(1, 0.2);
  CHECK(cinema.Alpha() == 0);
  CHECK_FALSE(SceneTransition::Instance().object().Get<engine::Canvas>()->IsEnabled());
  engine::SetTimeScale(1);
}

TEST_CASE("fast frames don't shorten the darkness, and another change begins it anew") {
  Cinema cinema;
  SceneTransition::Load(1);
  // Ten frames make only 0.1 seconds, so counting frames alone would clear too early.
  cinema.Run(10, 0.01);
  CHECK(cinema.Alpha() == 1);
  cinema.Run(10, 0.01);
  CHECK(cinema.Alpha() < 1);
  SceneTransition::Load("Game");
  CHECK(cinema.Alpha() == 1);
  cinema.Run(11, 0.01);
  CHECK(engine::ActiveScene() == "Game");
  CHECK(cinema.Alpha() == 1);
}

TEST_CASE("a scene that never comes leaves nobody in the dark") {
  Cinema cinema;
  SceneTransition::Instance().CoverNow();
  cinema.world.scenes().Load("Game", engine::Scenes::Mode::Additive);  // comes beside the old one: no change of scene
  // After 14.9 seconds it is still dark, after 15.1 the cover gives up waiting.
  cinema.Run(149, 0.1);
  CHECK(cinema.Alpha() == 1);
  cinema.Run(2, 0.1);
  CHECK(cinema.Alpha() < 1);
}

TEST_CASE("there is one cover") {
  Cinema cinema;
  SceneTransition& cover = SceneTransition::Instance();
  engine::Ref<engine::Object> second = cinema.world.Create("Second");
  second->Add<SceneTransition>();
  // A second cover removes its own object, which empties the reference, and the first stays in
  // charge.
  CHECK_FALSE(second);
  CHECK(&SceneTransition::Instance() == &cover);
}
