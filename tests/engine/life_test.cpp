// When which callback runs, and what may happen inside them.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/objects/world.h"

using namespace engine;

namespace {

// Writes down its callbacks: "a.created a.enabled ".
std::string calls;

// Records its callbacks in the shared string and then runs act, which lets a case interfere from
// within a callback.
struct Probe : Component {
  std::function<void(std::string_view)> act;  // what else happens in a callback
  void Note(std::string_view what) {
    calls += std::string(object().Name()) + "." + std::string(what) + " ";
    if (act) act(what);
  }
  void Created() override { Note("created"); }
  void Enabled() override { Note("enabled"); }
  void Started() override { Note("started"); }
  void Disabled() override { Note("disabled"); }
  void Destroyed() override { Note("destroyed"); }
};

std::string steps;
struct Stepper : Component {
  char id = '?';
  void Started() override {
    steps += id;
    steps += "s ";
  }
  void Frame() override {
    steps += id;
    steps += "f ";
  }
  void Late() override {
    steps += id;
    steps += "l ";
  }
};
// Makes a child inside its own frame step. The id is set after Add has returned and still shows up
// in "ns", because Started does not run within Add.
struct Maker : Stepper {
  static constexpr int stepOrder = -1;
  void Frame() override {
    Stepper::Frame();
    if (id == 'm') object().AddChild("made").Add<Stepper>().id = 'n';
    // The changed letter tells the first frame from later ones and keeps it from making another
    // child.
    id = 'M';
  }
};

// Hands over the record and empties it, so each check sees only what happened since the last one.
std::string Calls() { return std::exchange(calls, {}); }

// A tree of probes "a(b(c)d)", not yet active.
struct Tree {
  World world;
  std::map<std::string, Ref<Probe>> probes;

  // Reads the shape letter by letter: a letter makes an object under the current parent, "(" goes
  // down into the last one made, ")" goes back up. For "a(b(c)d)" b and d are children of a, and c
  // is a child of b.
  explicit Tree(std::string_view shape) {
    Calls();
    Object* at = nullptr;
    Object* last = nullptr;
    for (char c : shape) {
      if (c == '(') at = last;
      else if (c == ')') at = at->Parent();
      else {
        last = &world.Create("", at);
        // Switched off before its probe is added, so that building the tree calls nothing.
        if (!at) last->SetActive(false);
        last->Rename(std::string(1, c));
        probes[std::string(1, c)] = &last->Add<Probe>();
      }
    }
  }
  // The name must be in the shape and its probe still alive, since the reference is followed
  // unchecked.
  Probe& operator[](const char* name) { return *probes[name]; }
  Object& Root() { return *world.Roots()[0]; }
};

}  // namespace

TEST_CASE("activation runs created for the whole subtree, then enabled, before it returns; started follows") {
  Tree tree("a(b(c)d)");
  tree["d"].object().SetActive(false);
  CHECK(Calls() == "");
  tree.Root().SetActive(true);
  // d is switched off itself, so it is left out of both passes.
  CHECK(Calls() == "a.created b.created c.created a.enabled b.enabled c.enabled ");
  tree.world.RunFrame(0.1);
  CHECK(Calls() == "a.started b.started c.started ");
  tree.Root().SetActive(false);
  CHECK(Calls() == "a.disabled b.disabled c.disabled ");
  tree["d"].object().SetActive(true);
  // Its parent is still off, so d is not active yet and its first callback has to wait.
  CHECK(Calls() == "");
  tree.Root().SetActive(true);
  // Created runs once in a lifetime: d gets it now, the others are merely enabled again.
  CHECK(Calls() == "d.created a.enabled b.enabled c.enabled d.enabled ");
  Destroy(tree.Root());
  // Disabled comes within the call, destroyed at the end of the next frame. d was never started,
  // since no frame ran while it was on.
  CHECK(Calls() == "a.disabled b.disabled c.disabled d.disabled ");
  tree.world.RunFrame(0.1);
  CHECK(Calls() == "a.destroyed b.destroyed c.destroyed d.destroyed ");
}

TEST_CASE("a component that destroys or hides its own object in created gets no further callback") {
  for (bool destroys : {false, true}) {
    Tree tree("a(b)");
    tree["a"].act = [&](std::string_view what) {
      if (what != "created") return;
      if (destroys) Destroy(tree.Root());
      else tree.Root().SetActive(false);
    };
    tree.Root().SetActive(true);
    tree.world.RunFrame(0.1);
    // There is no disabled, because a was never enabled, and nothing at all from b, whose created
    // had not run yet.
    CHECK(Calls() == (destroys ? "a.created a.destroyed " : "a.created "));
  }
  World world;
  Calls();
  struct Second : Probe {
    void Created() override { Destroy(object()); }
  };
  // Add still returns a usable component, although its object is already doomed: the memory stays
  // until the end of the frame. A reference to it reads as null at once.
  Ref<Second> second = &world.Create("x").Add<Second>();
  CHECK_FALSE(second);
  CHECK(world.Roots().empty());
  world.RunFrame(0.1);
  CHECK(Calls() == "x.destroyed ");
}

TEST_CASE("an object that another's created callback hides is not started") {
  Tree tree("a(b)");
  tree["a"].act = [&](std::string_view what) {
    if (what == "created") tree["b"].object().SetActive(false);
  };
  tree.Root().SetActive(true);
  tree.world.RunFrame(0.1);
  // b was hidden before its turn came in the created pass, so it gets no callback, not even
  // created.
  CHECK(Calls() == "a.created a.enabled a.started ");
}

TEST_CASE("an object reopened while it closes ends up open, with what it started since") {
  struct Window : Component {
    int opened = 0;
    bool reopens = false;
    SequenceHandle old, fresh;
    Sequence Wait() { co_await Seconds(100); }
    // The first opening fills old, the second, which happens inside Disabled, fills fresh.
    void Enabled() override { (++opened == 1 ? old : fresh) = Start(Wait()); }
    void Disabled() override {
      // The exchange clears the flag first, so the window reopens once and can be closed for good
      // afterwards.
      if (!std::exchange(reopens, false)) return;
      CHECK(old.IsRunning());  // still there to be asked
      object().SetActive(true);
    }
  };
  World world;
  auto& window = world.Create("window").Add<Window>();
  window.reopens = true;
  window.object().SetActive(false);
  CHECK(window.IsOn());
  CHECK(window.opened == 2);
  // The outer SetActive(false) finishes after the window has been reopened. It must stop what ran
  // before the closing and spare what was started since.
  CHECK(window.old.WasStopped());
  CHECK(window.fresh.IsRunning());
}

TEST_CASE("destruction takes an object out at once and frees it at the end of the frame") {
  Tree tree("a(bcd)");
  tree.Root().SetActive(true);
  Ref<Object> c = tree["c"].object();
  Ref<Probe> probe = tree["c"];
  tree["c"].act = [&](std::string_view what) {
    if (what == "disabled") CHECK(probe);  // references hold until the callback has run
  };
  // The references turn null with Destroy, so a plain pointer is needed to reach the object until
  // the frame ends.
  Probe* raw = probe.Get();
  Calls();
  Destroy(c);
  Destroy(raw->object());  // twice is harmless
  CHECK_FALSE(c);
  CHECK_FALSE(probe);
  CHECK(tree.Root().ChildCount() == 2);
  CHECK(tree.Root().Find("c") == nullptr);
  CHECK(tree.world.All<Probe>().size() == 3);
  CHECK(Calls() == "c.disabled ");

  // Whoever still stands in the object may go on: what it makes there goes with it.
  Ref<Object> late = raw->object().AddChild("late");
  raw->object().Add<Probe>();
  CHECK_FALSE(late);
  tree.world.RunFrame(0.1);
  // One c.destroyed, although a second probe was added: that one got no created and therefore no
  // destroyed either. The others are started as usual.
  CHECK(Calls() == "a.started b.started d.started c.destroyed ");
}

TEST_CASE("a row can go with the button that was clicked in it, and the list is made anew in the same call") {
  World world;
  Object& list = world.Create("list");
  base::Event<> clicked;
  struct Row : Component {
    std::function<void()> rebuild;
    void Click() { rebuild(); }
  };
  int built = 0;
  // The lambda calls for a copy of itself in each row, so it has to live in a named function
  // object that it captures by reference.
  std::function<void()> rebuild = [&] {
    list.ClearChildren();
    for (int i = 0; i < 3; ++i) {
      auto& row = list.AddChild("row").Add<Row>();
      // A row runs its own copy while ClearChildren destroys that very row. This works because
      // destroyed components stay in memory until the end of the frame.
      row.rebuild = rebuild;
      row.WhileEnabled(clicked, &Row::Click, "click");
    }
    ++built;
    CHECK(list.ChildCount() == 3);
  };
  rebuild();
  clicked.Raise();  // the first row's handler destroys all three; the new ones hear of the next click
  // Once by hand and once by the click: the two other old rows were gone before their turn, and
  // the new ones did not hear this click.
  CHECK(built == 2);
  CHECK(clicked.Count() == 3);
}

TEST_CASE("a disabled component keeps its object's place; a removed one is gone at once") {
  Tree tree("a");
  tree.Root().SetActive(true);
  Calls();
  tree["a"].SetEnabled(false);
  tree["a"].SetEnabled(false);
  // Switching off twice calls back once.
  CHECK(Calls() == "a.disabled ");
  tree["a"].SetEnabled(true);
  CHECK(Calls() == "a.enabled ");
  Ref<Probe> probe = tree["a"];
  Remove(probe);
  CHECK_FALSE(probe);
  CHECK(tree.Root().Get<Probe>() == nullptr);
  tree.world.RunFrame(0.1);
  // Removal disables the component at once, but destroyed waits for the end of the frame.
  CHECK(Calls() == "a.disabled a.destroyed ");
}

TEST_CASE("started comes before the first frame or late step, never inside the call that made the component") {
  World world;
  world.Create("x").Add<Stepper>().id = 'x';
  world.Create("m").Add<Maker>().id = 'm';
  steps.clear();
  world.RunFrame(0.1);
  // n is made during the frame steps, so it misses that round. It is started before the late steps
  // and joins those.
  CHECK(steps == "ms xs mf xf ns Ml xl nl ");  // the smaller order number first
  steps.clear();
  world.RunFrame(0.1);
  // n comes after x, although it is a child of m: among equal order numbers age decides, not the
  // place in the tree.
  CHECK(steps == "Mf xf nf Ml xl nl ");
}

TEST_CASE("an exception in a callback is logged with the component's path, and the others go on") {
  struct Faulty : Component {
    void Frame() override { throw std::runtime_error("no board"); }
  };
  // Static, because a local struct cannot use the ordinary local variables of the function around
  // it.
  static int frames;
  struct Sound : Component {
    void Frame() override { ++frames; }
  };
  World world;
  world.Create("match").AddChild("view").Add<Faulty>();
  world.Create("other").Add<Sound>();
  base::LogCapture log;
  frames = 0;
  world.RunFrame(0.1);
  world.RunFrame(0.1);
  CHECK(log.Has("match/view (Faulty) Frame: no board"));
  // Both frames reached the other component, so the exception ended neither the frame nor the run.
  CHECK(frames == 2);
}

TEST_CASE("subscriptions end with what they were made for") {
  struct Listener : Component {
    int enabled = 0, alive = 0;
    base::Event<int>* event = nullptr;
    void Enabled() override {
      // Add enables the listener before the event is set, so the first Enabled has nothing to
      // connect to.
      if (event) WhileEnabled(*event, [this](int n) { enabled += n; });
    }
    void Connect() {
      // Two subscriptions with the same key leave one: otherwise alive would end at 22 instead of
      // 11.
      WhileAlive(
          *event, [this](int n) { alive += n; }, "once");
      WhileAlive(
          *event, [this](int n) { alive += n; }, "once");
    }
  };
  World world;
  base::Event<int> event;
  auto& listener = world.Create("x").Add<Listener>();
  listener.event = &event;
  listener.Connect();
  // Off and on again, so that Enabled runs now that the event is known.
  listener.SetEnabled(false);
  listener.SetEnabled(true);
  event.Raise(1);
  listener.object().SetActive(false);
  event.Raise(10);
  // The 10 came while the object was inactive: it reached the subscription that lasts as long as
  // the component, not the one that lasts while it is enabled.
  CHECK(listener.enabled == 1);
  CHECK(listener.alive == 11);
  Destroy(listener);
  CHECK(event.Count() == 0);
}

TEST_CASE("an object destroyed after some seconds counts them while it is inactive") {
  World world;
  Ref<Object> object = world.Create("x");
  DestroyAfter(object, 0.25f);
  SetActive(object, false);
  // 0.2 s is short of 0.25, 0.4 s is past it. The object is inactive all along, so its time must
  // run on regardless.
  world.RunFrame(0.2);
  CHECK(object);
  world.RunFrame(0.2);
  CHECK_FALSE(object);
}
