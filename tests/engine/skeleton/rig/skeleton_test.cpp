/*
 * Tests the skeleton rig without a world or graphics, on a puppet described in JSON. Parse turns
 * the text into shared data, from which a Skeleton holds the current pose and an AnimationState
 * decides what plays. Time moves in two steps: Advance moves the tracks and fires events, then
 * Apply writes the result into the skeleton. The expected numbers follow from the puppet's text,
 * where 100 units of length make one unit of the world.
 */
#include "engine/skeleton/rig/skeleton.h"

#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/skeleton/rig/animation_state.h"

using namespace engine;

namespace {

// Stands in for an atlas: any path but "missing" is a picture 20 wide and 50 high, centred on its
// bone in x and standing on it in y.
std::optional<SlotPicture> FindPicture(std::string_view path) {
  if (path == "missing") return std::nullopt;
  return SlotPicture{.box = {-10, 0, 20, 50}};
}

// A puppet: an arm on a body, a mouth with three pictures.
constexpr const char* puppet = R"({
  "mix": 0.2,
  "bones": {"body": "", "arm": "body 100 200", "hand": "arm 0 100 turn 90"},
  "slots": {
    "body": {"on": "body", "picture": "body"},
    "arm": {"on": "arm", "picture": "arm"},
    "mouth": {"on": "body", "pictures": {"closed": "a 0 10", "open": "b", "none": "a"}},
    "armour": {"on": "body", "color": "#808080"}},
  "skins": {"silver": {"armour": {"armour": "armour"}, "mouth": {"open": "silver_b"}}},
  "animations": {
    "wave": {"bones": {"arm": "turn 0:0 linear 1:90"}, "events": "swish:0.5; all done:1"},
    "rise": {"length": 2, "bones": {"body": "y 0:100 ; scale 0:2,1"},
             "slots": {"mouth": "show 0:closed .5:open 1:-", "arm": "alpha 0:0 linear 2:1"}}},
  "layers": {"mirrored": {"bones": {"body": "scale 0:-1,1"}}, "ghost": {"slots": {"*": "fade 0:.4"}}},
  "variants": [[{"prefix": "east_"}, {"prefix": "south_", "layers": ["mirrored"]}],
               [{}, {"suffix": "_INV", "layers": ["ghost"]}]]
})";

struct Puppet {
  // The data must be declared first, because members are initialised in order and both others are
  // built from it.
  std::shared_ptr<const SkeletonData> data = SkeletonData::Parse(puppet, "puppet", FindPicture);
  Skeleton skeleton{data};
  AnimationState state{data};

  // Even After(0) is useful: it applies a change of animation or time to the skeleton without
  // moving the clock.
  void After(float seconds) {
    state.Advance(seconds);
    state.Apply(skeleton);
  }
  float ArmAngle() { return skeleton.FindBone("arm")->Degrees(); }
  std::string Mouth() {
    auto& attachment = skeleton.FindSlot("mouth")->attachment;
    return attachment ? attachment->name : "-";
  }
};

}  // namespace

TEST_CASE("a skeleton stands in its set-up pose until something plays") {
  Puppet puppet;
  const Bone* hand = puppet.skeleton.FindBone("hand");
  // The arm is at (100, 200) on the body and the hand 100 above it, which gives (100, 300), or (1,
  // 3) in the world.
  CHECK(hand->Position() == base::Vec2{1, 3});
  CHECK(hand->Degrees() == doctest::Approx(90));
  base::Rect bounds = puppet.skeleton.Bounds();
  CHECK(bounds.x == doctest::Approx(-0.1));
  // The body's picture reaches from -0.1 to 0.1, and the arm's from 0.9 to 1.1 and up to 2.5.
  // Together they are 1.2 wide.
  CHECK(bounds.width == doctest::Approx(1.2));
  CHECK(bounds.Top() == doctest::Approx(2.5));
  CHECK(puppet.Mouth() == "closed");
}

TEST_CASE("variants multiply the animations, in the order in which they are written") {
  Puppet puppet;
  std::string names;
  for (const Animation& animation : puppet.data->animations) names += animation.name + " ";
  // The animations change fastest, then the prefixes, then the suffixes: two times two times two
  // names.
  CHECK(names ==
        "east_wave east_rise south_wave south_rise "
        "east_wave_INV east_rise_INV south_wave_INV south_rise_INV ");
  puppet.state.Set("south_rise_INV", false);
  puppet.After(2);
  // The layer multiplies what the animation sets: a scale of 2 times -1 takes the arm from x 100
  // to -200. In the same way the alpha of 1 at the end fades to 0.4.
  CHECK(puppet.skeleton.FindBone("arm")->Position().x == doctest::Approx(-2));
  CHECK(puppet.skeleton.FindSlot("arm")->color.a == doctest::Approx(0.4));
}

TEST_CASE("a mix goes from one pose to the next, and what code sets lasts while no track says otherwise") {
  Puppet puppet;
  puppet.state.Set("east_wave", false);
  puppet.After(1);
  CHECK(puppet.ArmAngle() == doctest::Approx(90));
  puppet.skeleton.FindSlot("body")->color = {1, 0, 0, 1};
  puppet.state.Set("east_rise", false);
  // Half of the default mix of 0.2 has passed. The body is halfway to its height of 1, and the
  // arm's alpha is halfway between 1 and the 0.05 that "rise" has reached: 0.525.
  puppet.After(0.1f);
  CHECK(puppet.skeleton.FindBone("body")->Position().y == doctest::Approx(0.5));
  CHECK(puppet.skeleton.FindSlot("arm")->color.a == doctest::Approx(0.525));
  puppet.After(0.1f);
  // "rise" does not turn the arm, so the end of the mix brings it back to its set-up angle rather
  // than leaving it at 90.
  CHECK(puppet.ArmAngle() == doctest::Approx(0));
  // Neither animation has a track for this colour, so the value set by code stays.
  CHECK(puppet.skeleton.FindSlot("body")->color == base::Color{1, 0, 0, 1});
  puppet.After(0.5f);
  CHECK(puppet.Mouth() == "open");
  puppet.After(0.5f);
  CHECK(puppet.Mouth() == "-");
  // The explicit mix of 0 overrides the skeleton's 0.2, so the change is complete at once and the
  // mouth and alpha return to their set-up values.
  puppet.state.Set("east_wave", false, 0);
  puppet.After(0);
  CHECK(puppet.Mouth() == "closed");
  CHECK(puppet.skeleton.FindSlot("arm")->color.a == 1);
}

TEST_CASE("a queued animation begins when the one before has its mix time left, or after its delay") {
  struct Case {
    bool loops;
    float playedBefore, delay, mix, starts;
  };
  // The start counts from the call of Queue, and "east_wave" lasts 1 second. Without a delay it is
  // the time left less the mix: 1 - 0.25 = 0.75, or in the looping case 2 - 1.5 - 0.25 = 0.25. A
  // positive delay is taken as it is, and a negative one counts back from the end.
  for (auto [loops, playedBefore, delay, mix, starts] :
       {Case{false, 0, 0, 0.25f, 0.75f}, Case{false, 0, 0, 0, 1}, Case{false, 0, 0.5f, 0.25f, 0.5f},
        Case{false, 0, -0.25f, 0, 0.75f}, Case{true, 1.5f, 0, 0.25f, 0.25f}}) {
    Puppet puppet;
    puppet.state.Set("east_wave", loops);
    puppet.After(playedBefore);
    puppet.state.Queue("east_rise", true, delay, mix);
    // Stops an eighth of a second short of the start. The next step goes an eighth beyond it, and
    // that surplus must appear as the new animation's time.
    puppet.After(starts - 0.125f);
    CHECK(puppet.state.CurrentName() == "east_wave");
    puppet.After(0.25f);
    REQUIRE(puppet.state.CurrentName() == "east_rise");
    CHECK(puppet.state.Current()->time == doctest::Approx(0.125));
  }
}

TEST_CASE("events and completions come in order, once each time round, and handlers may play something else") {
  Puppet puppet;
  std::string heard;
  puppet.state.fired.Connect([&](TrackEntry&, const AnimationEvent& event) { heard += event.name + ", "; });
  puppet.state.completed.Connect([&](TrackEntry& entry) { heard += "end of " + std::string(entry.Name()) + ", "; });
  puppet.state.Set("east_wave", true);
  puppet.After(0.75f);
  puppet.After(1);
  // The second step runs from 0.75 to 1.75, over the end of the first round and past the "swish"
  // of the second.
  CHECK(heard == "swish, all done, end of east_wave, swish, ");
  heard.clear();
  puppet.state.Set("east_wave", false, 0)->completed.Connect([&](TrackEntry& entry) {
    puppet.state.Set("east_rise", false, 0);
    // The entry's name is read after Set has replaced it, so an entry must outlive its replacement
    // until its handlers are done.
    heard += "after " + std::string(entry.Name()) + ", ";
  });
  puppet.After(5);
  // The entry's own handlers are called before those of the whole state.
  CHECK(heard == "swish, all done, after east_wave, end of east_wave, ");
  CHECK(puppet.state.CurrentName() == "east_rise");
}

TEST_CASE("time can be written, frozen and scaled") {
  Puppet puppet;
  TrackEntry* wave = puppet.state.Set("east_wave", true);
  wave->time = 0.25f;
  puppet.After(0);
  // The arm turns 90 degrees in a second, so a quarter of it gives 22.5. At double speed the next
  // quarter adds 45.
  CHECK(puppet.ArmAngle() == doctest::Approx(22.5));
  wave->timeScale = 2;
  puppet.After(0.25f);
  CHECK(puppet.ArmAngle() == doctest::Approx(67.5));
  puppet.state.timeScale = 0;
  puppet.After(10);
  CHECK(puppet.ArmAngle() == doctest::Approx(67.5));
}

TEST_CASE("a skin adds its pieces and replaces namesakes; the default skin fills the gaps") {
  Puppet puppet;
  puppet.skeleton.Show("mouth", "open");
  CHECK(puppet.skeleton.FindSlot("armour")->attachment == nullptr);
  REQUIRE(puppet.skeleton.SetSkin("silver"));
  CHECK(puppet.skeleton.FindSlot("armour")->attachment != nullptr);
  // Skin 0 is the default and "silver" follows it. Slot 2 is the mouth, counted in the order of
  // the slots. The open mouth stays open but takes the picture of the new skin.
  CHECK(puppet.skeleton.FindSlot("mouth")->attachment == puppet.data->skins[1].Find(2, "open"));
  REQUIRE(puppet.skeleton.SetSkin("default"));
  CHECK(puppet.skeleton.FindSlot("armour")->attachment == nullptr);
  CHECK(puppet.Mouth() == "open");
  CHECK_FALSE(puppet.skeleton.SetSkin("gold"));
  CHECK_FALSE(puppet.skeleton.Show("mouth", "grin"));
  CHECK(puppet.skeleton.Show("mouth", ""));
}

TEST_CASE("an unknown animation changes nothing but the log") {
  Puppet puppet;
  puppet.state.Set("east_wave", true);
  base::LogCapture log;
  CHECK(puppet.state.Set("dance", true) == nullptr);
  CHECK(puppet.state.CurrentName() == "east_wave");
  // The name in the complaint is the one that was given to Parse.
  CHECK(log.Has("puppet has no animation 'dance'"));
}

TEST_CASE("a mistake in a skeleton is told with its place and costs only its part") {
  struct Case {
    const char *what, *text, *complaint;
  };
  for (auto [what, text, complaint] : {
           Case{"bones", R"({"arm": "nobody 0 0"})", "bones arm: no bone 'nobody' before it"},
           Case{"bones", R"({"arm": "root 0 up"})", "bones arm: wants"},
           Case{"slots", R"({"hat": {"on": "root", "picture": "missing"}})", "slots hat: no picture 'missing'"},
           Case{"animations", R"({"go": {"bones": {"root": "turn 0:0 slowly 1:0"}}})", "'slowly' is neither"},
           Case{"animations", R"({"go": {"bones": {"root": "turn 1:0 0:0"}}})", "comes before"},
           Case{"animations", R"({"go": {"bones": {"root": "spin 0:0"}}})", "'spin' is none of"},
           Case{"animations", R"({"go": {"slots": {"hat*": "alpha 0:0"}}})", "animations go hat*: no such slot"},
       }) {
    base::LogCapture log;
    // The root must stand in the same object as the faulty bone, so text + 1 drops the opening
    // brace and the rest is joined on after the root. Other cases get a section of their own
    // behind the bones.
    std::string json = std::string(what) == "bones"
                           ? R"({"bones": {"root": "", )" + std::string(text + 1) + "}"
                           : R"({"bones": {"root": ""}, ")" + std::string(what) + "\": " + text + "}";
    CHECK_MESSAGE(SkeletonData::Parse(json, "rig", FindPicture) != nullptr, json);
    CHECK_MESSAGE(log.Has(complaint), log.Text());
  }
  base::LogCapture log;
  // Bones that are no object leave nothing to build on, so here the whole skeleton is refused.
  CHECK(SkeletonData::Parse("{\"bones\": 3}", "rig", FindPicture) == nullptr);
  CHECK(log.Has("rig: "));
}
