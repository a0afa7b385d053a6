/*
 * Tests when an idle skeleton breaks into a special animation. Idler writes a skeleton file with
 * one-second animations of the given names, loads it and starts the idle one. The tests attach the
 * ambient behaviour, let time pass and look at which animation is playing.
 */
#include <doctest/doctest.h>

#include "base/files.h"
#include "ui/game.h"
#include "ui/rig/boat_ambient_special.h"

using engine::SkeletonGraphic, ui::BoatAmbientSpecial;

namespace {

struct Idler : Game {
  std::unique_ptr<engine::SkeletonAsset> asset;
  SkeletonGraphic& figure = world.Create("Figure").Add<SkeletonGraphic>();

  Idler(const std::string& idle, std::initializer_list<std::string> others) {
    std::string file = base::DataFolder() + "/idler.skeleton", animations = "\"" + idle + R"(": {"length": 1})";
    for (const std::string& name : others) animations += ", \"" + name + R"(": {"length": 1})";
    base::WriteFile(file, R"({"bones": {"root": ""}, "animations": {)" + animations + "}}");
    asset = std::make_unique<engine::SkeletonAsset>(file);
    SetSkeletonData(figure, asset.get(), idle);
  }
  std::string_view After(double seconds) { return Run(seconds), figure.Animation(); }
};

}  // namespace

TEST_CASE("an idle boat plays its special when it is due, unless it is busy") {
  Idler boat("south_idle", {"south_special", "south_hover"});
  BoatAmbientSpecial::Attach(boat.figure, "south_idle", 3, 1);
  // The special falls due between 2.8 and 3.2 s. It lasts a second, so the boat is idle again at
  // 5.2 s.
  CHECK(boat.After(2.8) == "south_idle");
  CHECK(boat.After(0.4) == "south_special");
  CHECK(boat.After(2) == "south_idle");

  Play(boat.figure, "south_hover", true);
  CHECK(boat.After(1.2) == "south_hover");
  Play(boat.figure, "south_idle", true);
  CHECK(boat.After(2.2) == "south_idle");
  CHECK(boat.After(0.8) == "south_special");

  boat.Run(2);
  BoatAmbientSpecial::Attach(boat.figure, "idle", 3, 3);
  // The figure has no animation called idle or idle_special, so nothing may happen. Looking every
  // half second for 5 s cannot miss a special of one second.
  for (int look = 0; look < 10; ++look) CHECK(boat.After(0.5) == "south_idle");
}

TEST_CASE("a mascot prefers its tricks, and shows its emote only where that has a delay") {
  SUBCASE("tricks") {
    Idler mascot("idle", {"emotes", "idle_special2"});
    BoatAmbientSpecial::AttachRidoz(mascot.figure, "idle", 1, 1, 3, 3);
    CHECK(mascot.After(1.2) == "idle_special2");
  }
  SUBCASE("none") {
    Idler mascot("idle", {"emotes"});
    BoatAmbientSpecial::AttachRidoz(mascot.figure, "idle", 1, 1);
    // Without a trick, and without the last two arguments that give the emote its delay, no
    // component is added.
    CHECK_FALSE(mascot.figure.object().Get<BoatAmbientSpecial>());
    BoatAmbientSpecial::AttachRidoz(mascot.figure, "idle", 1, 1, 3, 3);
    CHECK(mascot.After(1.2) == "idle");
    // This is 3.2 s after attaching, just past the emote's delay of 3.
    CHECK(mascot.After(2) == "emotes");
  }
}
