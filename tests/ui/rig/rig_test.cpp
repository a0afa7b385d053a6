/*
 * Tests the components that steer a skeleton: cycling through animations, warming up, hovering, an
 * outline behind it and a speed curve. Puppets writes a small skeleton file, loads it and hands
 * out figures that share the asset. Each test adds one component, runs the stage and reads the
 * animation, its time or its speed. The last test checks the game's own rigs instead.
 */
#include <doctest/doctest.h>

#include "base/files.h"
#include "base/log.h"
#include "ui/game.h"
#include "ui/linters.h"
#include "ui/rig/hover_animations.h"
#include "ui/rig/rig_outline_behind.h"
#include "ui/rig/skeleton_graphic_controller.h"

using namespace ui;
using doctest::Approx;
using engine::SkeletonGraphic;

namespace {

// Animations: south_idle, south_hover, wave, as long as a second each.
struct Puppets : Game {
  std::unique_ptr<engine::SkeletonAsset> asset;
  // The order of the animations in the file matters: the cycling test expects wave at index 2. The
  // file must be written before the asset is loaded from it.
  Puppets() {
    std::string file = base::DataFolder() + "/puppet.skeleton";
    base::WriteFile(file,
                    R"({"bones": {"root": ""}, "slots": {"body": {"on": "root", "picture": "rigs/orb"}}, "animations": {
      "south_idle": {"length": 1, "bones": {"root": "x 0:0 linear 1:100"}},
      "south_hover": {"length": 1, "bones": {"root": "y 0:0 1:10"}},
      "wave": {"length": 1, "bones": {"root": "turn 0:0 1:10"}}}})");
    asset = std::make_unique<engine::SkeletonAsset>(file);
  }
  // The figure only borrows the asset, which Puppets owns.
  SkeletonGraphic& Puppet(std::string animation = "south_idle") {
    auto& graphic = world.Create("Puppet").Add<SkeletonGraphic>();
    graphic.skeleton = asset.get();
    graphic.animation = std::move(animation);
    return graphic;
  }
};

}  // namespace

TEST_CASE("a skeleton goes through its animations") {
  Puppets stage;
  SkeletonGraphic& puppet = stage.Puppet();
  auto& controller = puppet.object().Add<SkeletonGraphicController>();
  controller.SetCycleInterval(0.02f);
  // An interval below 0.1 s is raised to it.
  CHECK(controller.cycleInterval == 0.1f);
  controller.PreviousAnimation();
  // Going back from index 0 wraps round to the last of the three.
  CHECK(controller.CurrentAnimationIndex() == 2);
  CHECK(puppet.Animation() == "wave");
  controller.SetCycleInterval(1);
  controller.StartCycle();
  CHECK(puppet.Animation() == "south_idle");
  // The cycle has shown its first animation at once; the second follows after the interval of 1 s.
  stage.Run(1.1);
  CHECK(puppet.Animation() == "south_hover");
  controller.StopCycle();
  stage.Run(2);
  CHECK(puppet.Animation() == "south_hover");

  base::LogCapture log;
  CHECK_FALSE(controller.PlayAnimation("dance"));
  CHECK(log.Has("[SkeletonGraphicController] Animation not found: dance"));
}

TEST_CASE("a warmed-up skeleton is in the middle of its movement when first seen") {
  Puppets stage;
  SkeletonGraphic& puppet = stage.Puppet();
  auto& warmup = puppet.object().Add<SkeletonGraphicWarmup>();
  warmup.warmupSeconds = 0.5f;
  warmup.simulationStep = 0.02f;
  // The frame itself takes no time, so the 0.5 s come from the warm-up alone: 25 steps of 0.02 s.
  stage.world.RunFrame(0);
  CHECK(puppet.State()->Current()->time == Approx(0.5));
}

TEST_CASE("a skeleton answers the pointer, but finishes what it is doing") {
  Puppets stage;
  SkeletonGraphic& puppet = stage.Puppet();
  SkeletonHover::Attach(puppet, "south_idle");
  SkeletonHover::SetHover(puppet, true);
  stage.Run();
  CHECK(puppet.Animation() == "south_hover");
  Play(puppet, "wave", false);
  // The pointer has gone, but wave is neither the idle nor the hover animation and so isn't cut
  // short. Once south_hover plays again, the missing pointer sends the figure back to idle.
  SkeletonHover::SetHover(puppet, false);
  stage.Run();
  CHECK(puppet.Animation() == "wave");
  Play(puppet, "south_hover", true);
  stage.Run();
  CHECK(puppet.Animation() == "south_idle");
  SkeletonHover::Attach(puppet, "wave");  // has no variant for it
  SkeletonHover::SetHover(puppet, true);
  stage.Run();
  CHECK(puppet.Animation() == "south_idle");
}

TEST_CASE("an outline lies one step behind its skeleton") {
  Puppets stage;
  SkeletonGraphic& puppet = stage.Puppet();
  puppet.sortingOrder = 10;
  int made = 0;
  // The factory hands over a new material of which the outline becomes the owner. It is counted to
  // show that later frames don't make another.
  auto* outline = RigOutlineBehind::Attach(puppet, [&](const engine::Material&) {
    ++made;
    return std::make_unique<engine::Material>("Skeleton/Outline", "outline");
  });
  auto& copy = *outline->object().Get<engine::SkeletonCopy>();
  CHECK(copy.sortingOrder == 9);
  CHECK(copy.material->Name() == "outline");
  puppet.isVisible = false;
  stage.Run(0.2);
  CHECK_FALSE(copy.isVisible);
  CHECK(made == 1);
}

TEST_CASE("a curve tells how fast skeletons play") {
  Puppets stage;
  SkeletonGraphic& puppet = stage.Puppet();
  auto& speed = puppet.object().Add<AnimatorSpeedCurve>();
  speed.speedCurve = base::Curve::Line(1, 3);
  CHECK(speed.EstimateLifetime() == 1);
  stage.Run(0.5);
  // Halfway along a line from 1 to 3 the speed is 1 + 0.5 * 2 = 2. Past the end the last value
  // stays.
  CHECK(puppet.timeScale == Approx(2));
  stage.Run(2);
  CHECK(puppet.timeScale == Approx(3));
  speed.speedCurve.keys.back().time = 2.5f;
  // The lifetime is the time of the curve's last key.
  CHECK(speed.EstimateLifetime() == 2.5f);
}

TEST_CASE("every skeleton has the animations, slots and events that code and data name") {
  Game game;
  // Comparing the joined text makes a failure print the faults themselves.
  CHECK(base::Join(LintRigs(), "\n") == "");
}
