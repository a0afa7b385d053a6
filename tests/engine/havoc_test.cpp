// Callbacks may do anything to the tree, at any moment. It has to stay whole.
#include <doctest/doctest.h>

#include <random>

#include "base/log.h"
#include "engine/objects/world.h"

using namespace engine;

namespace {

// Seeded anew for each round, so a seed named in a failure replays the same choices.
std::mt19937 dice;
int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }

struct Vandal;
// Weak references: an entry turns null when its vandal is destroyed and stays in the list until
// the sweep after the frame.
std::vector<Ref<Vandal>> vandals;
int depth = 0, enabled = 0;

// Checks in its callbacks that enabling and disabling alternate, and uses each of them but
// Destroyed as a chance to disturb the tree.
struct Vandal : Component {
  bool isOn = false, isCreated = false;
  Ref<Vandal> friendly;
  SequenceHandle sequence;
  FIELDS(Vandal, friendly)

  void Created() override {
    CHECK_FALSE(isCreated);
    isCreated = true;
    vandals.push_back(this);
    Act();
  }
  void Enabled() override {
    CHECK_FALSE(isOn);
    isOn = true;
    ++enabled;
    Act();
  }
  void Started() override { Act(); }
  void Frame() override {
    CHECK(isOn);
    Act();
  }
  void Late() override {
    CHECK(isOn);
    Act();
  }
  void Disabled() override {
    CHECK(isOn);
    isOn = false;
    --enabled;
    Act();
  }
  void Destroyed() override { CHECK_FALSE(isOn); }

  // Acts from a destructor, so the tree also changes while a sequence is being torn down. The
  // owner is held by reference because it may be gone by then.
  struct Guard {
    Ref<Vandal> owner;
    ~Guard() {
      if (owner) owner->Act();
    }
  };
  Sequence Loiter(int frames) {
    Guard guard{this};
    while (frames-- > 0) {
      Act();
      co_await NextFrame();
    }
    if (Roll(2)) co_await Loiter(1);
  }

  void Act() {
    // Acts one time in three. An act can set off callbacks that act again, and the depth limit
    // ends such chains after four levels.
    if (depth > 3 || Roll(3)) return;
    ++depth;
    // The entry drawn may already be dead, in which case the vandal turns on its own object.
    Ref<Vandal> other = vandals.empty() ? nullptr : vandals[Roll(static_cast<int>(vandals.size()))];
    Object& target = other ? other->object() : object();
    switch (Roll(11)) {
      case 0:
        // The limit counts dead entries too, until the next sweep; it keeps the tree from growing
        // without end.
        if (vandals.size() < 200) target.AddChild("child").Add<Vandal>();
        break;
      case 1: Destroy(target); break;
      case 2: target.SetActive(!target.IsActiveSelf()); break;
      // The new parent may be the target itself or something below it. CountOn would find a wrong
      // parent afterwards.
      case 3: target.SetParent(Roll(2) ? &object() : nullptr, Object::Keep::World); break;
      case 4:
        if (vandals.size() < 200) Clone(target, Roll(2) ? Part(object()) : nullptr);
        break;
      case 5:
        if (other) other->SetEnabled(!other->IsEnabled());
        break;
      case 6:
        if (other) Remove(other);
        break;
      case 7: sequence.Restart(*this, Loiter(Roll(4))); break;
      case 8:
        if (other) other->sequence.Stop();
        break;
      case 9: target.SetSiblingIndex(static_cast<std::size_t>(Roll(5))); break;
      case 10:
        if (vandals.size() < 200) target.Add<Vandal>().friendly = other;
        break;
    }
    --depth;
  }
};

// Walks a subtree, checks each object against its parent and its place among its siblings, and
// returns how many vandals are on.
int CountOn(const Object& object, const Object* parent) {
  CHECK(object.Parent() == parent);
  CHECK_FALSE(object.IsDoomed());
  CHECK(object.IsActive() == (object.IsActiveSelf() && (!parent || parent->IsActive())));
  int on = 0;
  for (const auto& component : object.Components()) {
    // The cast holds because vandals are the one kind of component added in this world.
    auto& vandal = static_cast<Vandal&>(*component);
    CHECK(vandal.isOn == vandal.IsOn());
    CHECK(vandal.IsOn() == (vandal.IsEnabled() && object.IsActive()));
    on += vandal.isOn;
  }
  for (std::size_t i = 0; i < object.ChildCount(); ++i) {
    CHECK(object.Child(i)->SiblingIndex() == i);
    on += CountOn(*object.Child(i), &object);
  }
  return on;
}

}  // namespace

TEST_CASE("whatever callbacks do to the tree, it stays whole") {
  for (unsigned seed = 1; seed <= 20; ++seed) {
    CAPTURE(seed);
    dice.seed(seed);
    vandals.clear();
    enabled = 0;
    base::LogCapture log;
    World world;
    // Tops the list up to 20 before each frame, so a round goes on even after the vandals have
    // destroyed one another. The loop ends because Created enters each newcomer in the list.
    for (int frame = 0; frame < 40; ++frame) {
      while (vandals.size() < 20) world.Create("root").AddChild("child").Add<Vandal>();
      world.RunFrame(0.1);
      std::erase_if(vandals, [](Ref<Vandal> vandal) { return !vandal; });
      int on = 0;
      for (Object* root : world.Roots()) on += CountOn(*root, nullptr);
      // Two independent counts: one read from the tree, the other kept by the callbacks. A missed
      // or doubled callback would part them.
      CHECK(on == enabled);
      CHECK(world.All<Vandal>(Inactive::Include).size() >= static_cast<std::size_t>(on));
    }
  }
}
