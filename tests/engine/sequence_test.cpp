// What paces the game: waits, nesting, and above all who is stopped when.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/objects/world.h"

using namespace engine;

namespace {

std::string told;
std::string Steps() { return std::exchange(told, {}); }

// Writes when it goes, as everything does that has to put something back.
struct Guard {
  std::string name;
  ~Guard() { told += "~" + name + " "; }
};

// A set of sequences that write down their progress, each started by the case that needs it.
struct Actor : Component {
  SequenceHandle handle;

  Sequence Count(std::string name, int frames) {
    Guard guard{name};
    told += name + "0 ";
    for (int i = 1; i <= frames; ++i) {
      co_await NextFrame();
      told += name + std::to_string(i) + " ";
    }
  }
  // Count runs inside this sequence, so its guard goes before the outer one, both at a normal end
  // and when stopped.
  Sequence Nested(int frames) {
    Guard guard{"outer"};
    co_await Count("in", frames);
    told += "after ";
    co_await NextFrame();
  }
  Sequence Wait(double seconds, bool real) {
    if (real) co_await RealSeconds(seconds);
    else co_await Seconds(seconds);
    told += "over ";
  }
  // Calls stop while its own body is running. The body cannot be destroyed under itself, so it
  // goes on to the next wait and must not come back from there.
  Sequence StopSelf(std::function<void()> stop) {
    Guard guard{"self"};
    co_await NextFrame();
    stop();
    told += handle.IsRunning() ? "running " : "stopped ";
    co_await NextFrame();
    told += "never ";
  }
  // Waiting for a handle yields true if that sequence ran to its end and false if it was stopped.
  Sequence Watch(SequenceHandle other) {
    bool ended = co_await other;
    told += ended ? "ended " : "stopped ";
  }
};

struct Early : Actor {
  static constexpr int stepOrder = -1;
};

// The name is taken by value, so the sequence keeps its own copy across its waits.
Sequence Write(std::string name) {
  for (;;) {
    co_await NextFrame();
    told += name;
  }
}
Sequence Open(std::shared_ptr<int> doors) {
  co_await Until([doors] { return *doors > 0; });
  told += "in ";
  co_await Until([doors] { return *doors > 0; });  // still open: no frame passes
  told += "through ";
}
Sequence Fail() {
  co_await NextFrame();
  throw std::runtime_error("no pawn");
}
Sequence Rescue() {
  try {
    // What Fail throws after its wait arrives here as from an ordinary call, so the handler can
    // take it.
    co_await Fail();
  } catch (const std::exception& error) { told += error.what(); }
}
Sequence Record() {
  for (;;) {
    co_await AfterDraw();
    told += "read ";
  }
}

// The world is declared before the actor, because members are made in that order and the actor
// needs it.
struct Rehearsal {
  World world;
  Actor& actor = world.Create("actor").Add<Actor>();
  Rehearsal() { Steps(); }
  // Returns what was told since the last Steps, which includes anything written before this frame
  // began.
  std::string Frame(double seconds = 0.1) {
    world.RunFrame(seconds);
    return Steps();
  }
};

}  // namespace

TEST_CASE("a sequence runs at once up to its first wait and goes on once a frame") {
  Rehearsal stage;
  auto handle = stage.actor.Start(stage.actor.Count("a", 2));
  CHECK(Steps() == "a0 ");
  CHECK(stage.Frame() == "a1 ");
  CHECK(handle.IsRunning());
  // The last count and the end fall in the same frame, as no wait follows.
  CHECK(stage.Frame() == "a2 ~a ");
  CHECK_FALSE(handle.IsRunning());
  CHECK_FALSE(handle.WasStopped());
}

TEST_CASE("a nested sequence that never waits costs no frame, and stops with the outer one") {
  Rehearsal stage;
  stage.actor.Start(stage.actor.Nested(0));
  // Everything up to the outer sequence's own wait happens within Start.
  CHECK(Steps() == "in0 ~in after ");
  CHECK(stage.Frame() == "~outer ");
  auto handle = stage.actor.Start(stage.actor.Nested(3));
  CHECK(stage.Frame() == "in0 in1 ");
  handle.Stop();
  CHECK(Steps() == "~in ~outer ");  // before Stop returned, the inner one first
  handle.Stop();
  // Stopping twice is harmless, and nothing is left to run in the next frame.
  CHECK(stage.Frame() == "");
}

TEST_CASE("a timed wait ends in the first frame whose clock has reached its end") {
  struct Case {
    double seconds;
    bool real;
    float scale;
    int frames;
  };
  // Frames last 0.1 s: 0.25 s is reached in the third, at half speed in the fifth. Real time
  // ignores the scale, even a scale of 0, and a wait of 0 s still takes one frame.
  for (Case c : {Case{0.25, false, 1, 3},
                 {0.25, true, 1, 3},
                 {0, false, 1, 1},
                 {0.25, false, 0.5f, 5},
                 {0.25, true, 0.5f, 3},
                 {5, false, 100, 1},
                 {0.25, true, 0, 3}}) {
    CAPTURE(c.seconds);
    CAPTURE(c.scale);
    SetTimeScale(c.scale);
    Rehearsal stage;
    stage.actor.Start(stage.actor.Wait(c.seconds, c.real));
    // Counts the frame that tells "over " as well, and gives up at 20 should the wait never end.
    int frames = 1;
    while (frames < 20 && stage.Frame() != "over ") ++frames;
    CHECK(frames == c.frames);
  }
  // The time scale outlives each stage, so it is put back for the cases that follow.
  SetTimeScale(1);
}

TEST_CASE("a condition is tested each frame, and costs none where it holds already") {
  Rehearsal stage;
  auto doors = std::make_shared<int>(0);
  stage.actor.Start(Open(doors));
  CHECK(stage.Frame() == "");
  *doors = 1;
  // Both waits pass in one frame, since the second finds its condition true already.
  CHECK(stage.Frame() == "in through ");
}

TEST_CASE("a sequence that stops itself runs on to its next wait and is destroyed there") {
  Rehearsal stage;
  Actor& actor = stage.actor;
  struct Case {
    const char* how;
    std::function<void()> stop;
  };
  Case cases[] = {
      {"by its handle", [&] { actor.handle.Stop(); }},
      {"with all of its owner", [&] { actor.StopSequences(); }},
      {"hides its object", [&] { actor.object().SetActive(false); }},
      {"destroys its owner", [&] { Destroy(actor); }},
  };
  for (const Case& c : cases) {
    CAPTURE(c.how);
    // The third case leaves the object hidden, and on a hidden object nothing would start.
    // Destroying the actor has to come last, as nothing can be started on it afterwards.
    actor.object().SetActive(true);
    actor.handle.Restart(actor, actor.StopSelf(c.stop));
    // The handle says stopped at once, while the guard goes only at the next wait.
    CHECK(stage.Frame() == "stopped ~self ");
    CHECK(stage.Frame() == "");
  }
}

TEST_CASE("an owner that goes stops its sequences; one that is only disabled keeps them") {
  Rehearsal stage;
  stage.actor.Start(stage.actor.Count("a", 9));
  stage.actor.SetEnabled(false);
  // The count goes on although its owner is disabled.
  CHECK(stage.Frame() == "a0 a1 ");
  stage.actor.object().SetActive(false);
  CHECK(Steps() == "~a ");
  stage.actor.object().SetActive(true);
  // Switching the object on again does not bring back a stopped sequence.
  CHECK(stage.Frame() == "");
  stage.actor.Start(stage.actor.Count("b", 9));
  Steps();
  Destroy(stage.actor);
  CHECK(Steps() == "~b ");
}

TEST_CASE("on an inactive object nothing starts") {
  Rehearsal stage;
  stage.actor.object().SetActive(false);
  base::LogCapture log;
  auto handle = stage.actor.Start(stage.actor.Count("a", 1));
  CHECK_FALSE(handle.IsRunning());
  // Not even the guard's mark appears, so the body was never entered.
  CHECK(Steps() == "");
}

TEST_CASE("awaiting a handle tells whether that one ended or was stopped, in the same frame") {
  Rehearsal stage;
  Actor& other = stage.world.Create("other").Add<Actor>();
  SequenceHandle watched = other.Start(other.Count("a", 1));
  stage.actor.Start(stage.actor.Watch(watched));
  // The watcher goes on in the very frame in which the other one ends, not in the next.
  CHECK(stage.Frame() == "a0 a1 ~a ended ");
  watched = other.Start(other.Count("b", 5));
  stage.actor.Start(stage.actor.Watch(watched));
  Destroy(other);
  CHECK(stage.Frame() == "b0 ~b stopped ");
}

TEST_CASE("due sequences go by the order number of their owner, then by who began to wait first") {
  Rehearsal stage;
  stage.actor.Start(Write("a"));
  stage.actor.Start(Write("b"));
  auto& early = stage.world.Create("early").Add<Early>();
  early.Start(Write("c"));
  // c was started last but its owner has the smaller order number; a and b share theirs and keep
  // the order of their waits.
  CHECK(stage.Frame() == "cab");
  CHECK(stage.Frame() == "cab");
}

TEST_CASE("an exception ends its sequence and reaches the log, or whoever awaits it") {
  Rehearsal stage;
  base::LogCapture log;
  auto handle = stage.actor.Start(Fail());
  stage.actor.Start(Rescue());
  CHECK(stage.Frame() == "no pawn");
  CHECK_FALSE(handle.IsRunning());
  // One line for two failures: the exception that Rescue caught does not reach the log.
  CHECK(log.Text() == "actor (Actor) sequence: no pawn\n");
}

TEST_CASE("a tween ends on exactly 1, and what it moves moves in the frame of the call") {
  Rehearsal stage;
  stage.Frame(0.1);
  std::vector<float> places;
  stage.actor.Start(Tween(0.25f, [&](float t) { places.push_back(t); }));
  CHECK(places.size() == 1);
  for (int i = 0; i < 5; ++i) stage.Frame(0.1);
  // Steps of 0.1 s cover 0.25 s in three, so the call itself counts as the first and does not
  // merely report 0.
  CHECK(places.size() == 3);
  // 0.3 / 0.25 would be 1.2, so the last value is cut to 1.
  CHECK(places.back() == 1.0f);
}

TEST_CASE("after drawing comes after drawing") {
  Rehearsal stage;
  // Stands in the world's draw step, so its word marks the moment of drawing.
  stage.world.frame().At(Step::Draw, [] { told += "draw "; });
  stage.actor.Start(Record());
  CHECK(stage.Frame() == "draw read ");
  CHECK(stage.Frame() == "draw read ");
}
