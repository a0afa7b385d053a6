/*
 * Tests the meadow beside the board: how the names of places and animations are read, who is
 * chosen to stand there, and the game in which poked animals sing and wait for their song to be
 * repeated. The small tests call the readers directly. The others use Meadow, which spawns the
 * whole crowd and clicks through the input devices, so camera, pointers and choir take part. The
 * choir goes from Free to Singing to Listening and back, driven by clicks and by time.
 */
#include "base/log.h"
#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/ui/devices.h"
#include "engine/ui/pointers.h"
#include "match/board/table.h"
#include "match/crowds/meadow/map_prairie_spectateur_manager.h"
#include "match/crowds/meadow/prairie_animal_choir.h"
#include "match/crowds/variety.h"

using namespace match;
using engine::SkeletonGraphic;
using State = PrairieAnimalChoir::State;

namespace {

struct Meadow {
  engine::World world;
  engine::Camera& camera = world.Create("Camera").Add<engine::Camera>();
  PrairieAnimalChoir* choir;
  std::vector<SkeletonGraphic*> animals;

  Meadow() {
    SetUpMatchAssets();
    // The input is shared by the whole program, so a button still held from an earlier test must
    // be let go.
    engine::Input().ReleaseAll();
    world.System<engine::Pointers>();
    camera.size = 12;
    engine::Spawn("crowds/meadow");
    // The animals have to appear before they can be collected.
    Run(0.1);
    choir = world.Find<PrairieAnimalChoir>();
    REQUIRE(choir);
    animals = choir->object().AllInChildren<SkeletonGraphic>();
  }
  void Run(double seconds) {
    // The small rest allows for rounding when 0.05 is subtracted again and again; 0.1 seconds make
    // two frames.
    for (; seconds > 0.001; seconds -= 0.05) world.RunFrame(0.05);
  }
  void Click(SkeletonGraphic* animal) {
    Vec2 pixel = camera.WorldToScreen(animal->WorldBounds().Center());
    // Press and release get a frame each, so a click takes 0.1 seconds and four pokes take 0.4.
    for (auto kind : {engine::DeviceEvent::Down, engine::DeviceEvent::Up}) {
      engine::Input().Add({.kind = kind, .pointer = engine::LeftButton, .position = pixel});
      Run(0.05);
    }
  }
  void Poke(int times) {
    while (times-- > 0) Click(animals[0]);
  }
  // Who hops, one after the other.
  std::vector<SkeletonGraphic*> Listen() {
    std::vector<SkeletonGraphic*> song;
    // Looks at each frame while the choir sings. An animal above the ground is hopping, and it is
    // written down only if it differs from the last one, since a hop lasts several frames.
    for (Run(1); choir->CurrentState() == State::Singing; Run(0.05))
      for (SkeletonGraphic* animal : animals)
        if (animal->transform().LocalPosition().y > 0 && (song.empty() || song.back() != animal))
          song.push_back(animal);
    return song;
  }
  SkeletonGraphic* Last(bool withVoice, SkeletonGraphic* of) {
    // Animals with the same animation have the same voice. The search runs from the back to find
    // another singer than the original if there is one; with withVoice it finds at least the
    // original itself.
    return *std::find_if(animals.rbegin(), animals.rend(),
                         [&](auto* animal) { return (animal->Animation() == of->Animation()) == withVoice; });
  }
};

}  // namespace

TEST_CASE("the name of a place in the meadow says who stands there, and how") {
  auto read = [](std::string_view name) {
    auto slot = MeadowSlotInfo::TryParseSlotName(name);
    if (!slot) return std::string("invalid");
    return base::Format("{0} {1} {2}", slot->SortingOrder, slot->Direction, slot->ExplicitType) +
           (slot->NeedsFlip ? "!" : "");
  };
  CHECK(read("-12_front") == "-12 front ");
  // The direction is read in any case, the unknown word "kid" is passed over, and the flip becomes
  // the "!".
  CHECK(read("3_Back_kid_COW_flip") == "3 back COW!");
  CHECK(read("7_back_hat") == "7 back ");
  for (const char* name : {"front_12", "12", "12__cow"}) CHECK(read(name) == "invalid");
}

TEST_CASE("skins, variants and coats are found by their names") {
  MeadowLooks looks(engine::SkeletonData::Parse(R"({"bones": {"root": ""}, "slots": {"body": {"on": "root"}},
      "skins": {"women_front2": {}, "woman_frontleft": {}},
      "animations": {"WOMAN_front_idle_b": {}, "WOMAN_front_jump_a": {}, "WOMAN_front_jump_b": {},
        "WOMAN_frontleft_idle": {}, "WOMAN_frontleft_jump": {},
        "a": {"slots": {"body": "show 0:- 1:hat 2:cow_brownwhite2_body"}}, "b": {"slots": {"body": "show 0:Chicken_black3"}},
        "c": {"slots": {"body": "show 0:cow_grey"}}}})",
                                                "looks", [](auto) { return std::nullopt; }));
  MeadowLooks::Figure front{"WOMAN", "front"}, left{"WOMAN", "frontleft"};
  // The choice is random, so it is drawn several times. "women_front2" counts as a skin of WOMAN,
  // and an idle with "_b" must lead to the jump with "_b".
  for (int draw = 0; draw < 8; ++draw) {
    CHECK(looks.PickRandomSkin(front) == "women_front2");
    CHECK(looks.PickAnimByVariant(front, "jump", looks.ExtractVariantSuffix("WOMAN_front_idle_b", front, "idle")) ==
          "WOMAN_front_jump_b");
  }
  CHECK(looks.PickRandomSkin(left) == "woman_frontleft");
  // Without a variant "_b" the plain jump is taken.
  CHECK(looks.PickAnimByVariant(left, "jump", "_b") == "WOMAN_frontleft_jump");
  CHECK(looks.PickRandomSkin({"MAN", "front"}).empty());
  // The coat comes from the pictures that an animation shows: "cow_brownwhite2_body" gives
  // "brownwhite", without the number.
  for (auto [idle, coat] : {std::pair{"a", "brownwhite"}, {"b", "black"}, {"c", "grey"}, {"WOMAN_front_idle_b", ""}})
    CHECK(looks.GetCoatColor(idle) == coat);
}

TEST_CASE("a type is rare beside its like, but never impossible") {
  base::Random random(1);
  PlacedSpectator cow[] = {{{}, "COW"}, {{}, "COW"}};
  int cows = 0;
  for (int draw = 0; draw < 2100; ++draw) cows += PickSpectatorType(MeadowAnimalTypes, {}, cow, 3, random) == "COW";
  // One draw in 21 is expected, 100 of 2100. With this epsilon doctest accepts about 70 to 143.
  CHECK(cows == doctest::Approx(100).epsilon(0.3));
}

TEST_CASE("everybody in the meadow has a look and a voice; only people jump for a victory") {
  base::LogCapture log;
  Meadow meadow;
  for (SkeletonGraphic* animal : meadow.animals) meadow.choir->Poke(animal);
  TellCrowds(*meadow.choir, &Crowd::Cheer, 1.0f);
  // Both sides must agree: figures below the choir do not jump, and the others do.
  for (SkeletonGraphic* figure : meadow.world.All<SkeletonGraphic>())
    CHECK((figure->Animation().find("_jump") == std::string::npos) ==
          figure->object().IsInside(meadow.choir->object()));
  meadow.Run(2);
  for (SkeletonGraphic* figure : meadow.world.All<SkeletonGraphic>())
    CHECK(figure->Animation().find("_idle") != std::string::npos);
  CHECK_FALSE(log.Has("Prairie"));
}

TEST_CASE("four quick pokes make the farm sing, and wait for its song to be repeated") {
  Meadow meadow;
  meadow.Poke(3);
  // After six seconds the first three pokes are forgotten, so three more are not yet enough and
  // only the next one starts the song.
  meadow.Run(6.1);
  meadow.Poke(3);
  CHECK(meadow.choir->CurrentState() == State::Free);
  meadow.Poke(1);
  std::vector<SkeletonGraphic*> song = meadow.Listen();
  REQUIRE(song.size() == 5);

  // The pause before the next song is two seconds after a failure and four after a song repeated
  // in full.
  double cooldown = 2;
  SUBCASE("by animals of the same voice") {
    for (SkeletonGraphic* note : song) {
      CHECK(meadow.choir->CurrentState() == State::Listening);
      meadow.Click(meadow.Last(true, note));
    }
    cooldown = 4;
  }
  SUBCASE("not by another voice") { meadow.Click(meadow.Last(false, song[0])); }
  SUBCASE("not too late") {
    // The choir still listens after 9.8 seconds and has given up after 10.1.
    meadow.Run(9.8);
    CHECK(meadow.choir->CurrentState() == State::Listening);
    meadow.Run(0.3);
  }
  meadow.Run(cooldown - 1);
  // Four pokes end about 0.6 seconds before the pause does and start nothing. They still count:
  // 0.7 seconds later the pause is over and a single poke is enough.
  meadow.Poke(4);
  CHECK(meadow.choir->CurrentState() == State::Free);
  meadow.Run(0.7);
  meadow.Poke(1);
  CHECK(meadow.choir->CurrentState() == State::Singing);
}

TEST_CASE("two animals in sight make no choir") {
  Meadow meadow;
  // Moved far out of the camera's view, so that only the first two animals can be seen.
  for (SkeletonGraphic* animal : std::span(meadow.animals).subspan(2))
    animal->object().Parent()->transform().SetPosition({100, 0, 0});
  meadow.Poke(4);
  // The poked animal still reacts by itself, even though no song begins.
  CHECK(meadow.animals[0]->timeScale > 1);
  CHECK(meadow.choir->CurrentState() == State::Free);
}
