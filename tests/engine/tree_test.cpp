// Places, finds and copies.
#include <doctest/doctest.h>

#include "engine/objects/world.h"

using namespace engine;
using base::Vec2, base::Vec3;

namespace {

struct Mark : Component {
  int value = 0;
  int runtime = 0;
  Ref<Object> target;
  Ref<Mark> other;
  std::vector<Ref<Mark>> many;
  // runtime is left out, so a copy starts with its default instead of the original's value.
  FIELDS(Mark, value, target, other, many)
};
struct SpecialMark : Mark {};

// Flat drops z, so only the place in the plane is compared.
bool Near(Vec3 a, Vec3 b) { return (a - b).Flat().Length() < 1e-4; }
std::string Show(Vec2 v) { return std::to_string(std::lround(v.x)) + "," + std::to_string(std::lround(v.y)); }

// Joins the names in the order of the list, so one string checks both what was found and its
// order.
std::string NamesOf(const auto& components) {
  std::string names;
  for (Component* component : components) names += component->object().Name();
  return names;
}

}  // namespace

TEST_CASE("points go to the world and back, also under turned and mirrored parents") {
  World world;
  Object& parent = world.Create("parent");
  Object& child = parent.AddChild("child");
  parent.transform().SetLocalPosition({10, 0});
  parent.transform().SetLocalAngle(90);
  parent.transform().SetLocalScale({2, -1, 1});
  child.transform().SetLocalPosition({3, 1});
  // Scale comes first, then the turn, then the move: (3, 1) becomes (6, -1), turned by 90 degrees
  // (1, 6), and moved by 10 it is (11, 6).
  CHECK(Near(child.transform().Position(), {11, 6}));
  CHECK(Near(child.transform().FromWorld(child.transform().ToWorld({4, 5})), {4, 5}));
  child.transform().SetPosition({0, 0});
  CHECK(Near(child.transform().Position(), {0, 0}));
  // The parent is turned and mirrored, so the local angle has to be worked out backwards for the
  // world's angle to read 30.
  child.transform().SetAngle(30);
  CHECK(child.transform().Angle() == doctest::Approx(30));
  auto version = child.transform().Version();
  parent.transform().SetLocalAngle(90);  // an equal value changes nothing
  CHECK(child.transform().Version() == version);
  parent.transform().SetLocalAngle(0);
  // A change to the parent moves the child too, so the child's version has to differ although
  // nobody touched the child.
  CHECK(child.transform().Version() != version);
}

TEST_CASE("moving under another parent keeps the local place or the one in the world") {
  World world;
  Object& a = world.Create("a");
  Object& b = world.Create("b");
  Object& child = a.AddChild("child");
  a.transform().SetLocalPosition({5, 0});
  b.transform().SetLocalPosition({-5, 0});
  b.transform().SetLocalScale(2);
  child.transform().SetLocalPosition({1, 1});
  // The child stood at (6, 1) in the world. Under b, at -5 with scale 2, that is (11 / 2, 1 / 2) =
  // (5.5, 0.5) locally, with half the scale.
  child.SetParent(&b, Object::Keep::World);
  CHECK(Near(child.transform().Position(), {6, 1}));
  CHECK(Near(child.transform().Scale(), {1, 1}));
  // Without Keep::World the local numbers stay as they are, and the place in the world may jump.
  child.SetParent(&a);
  CHECK(Near(child.transform().LocalPosition(), {5.5f, 0.5f}));
  a.SetParent(&child);  // nobody becomes its own ancestor
  CHECK(a.Parent() == nullptr);
}

TEST_CASE("a rectangle follows its anchors") {
  World world;
  Object& canvas = world.Create("canvas");
  canvas.transform().MakeRectangle();
  canvas.transform().SetPivot({0, 0});
  canvas.transform().SetSizeDelta({1000, 500});
  Transform& rect = canvas.AddChild("child").transform();
  struct Case {
    Vec2 min, max, pivot, position, delta;
    const char *size, *lowerLeft;
  };
  // The size is the span between the anchors plus the delta: 1000 - 20 = 980. In the third case
  // the pivot, the top left corner, lies at (0, 500) + (5, -10) = (5, 490), and 40 lower is 450.
  // In the last, the right edge is at 1000 - 7 = 993 and the left at 963.
  for (const Case& c : {
           Case{{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {100, 50}, "100,50", "450,225"},
           Case{{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -20}, "980,480", "10,10"},
           Case{{0, 1}, {1, 1}, {0, 1}, {5, -10}, {-10, 40}, "990,40", "5,450"},
           Case{{1, 0}, {1, 0}, {1, 0}, {-7, 7}, {30, 30}, "30,30", "963,7"},
       }) {
    rect.SetAnchors(c.min, c.max);
    rect.SetPivot(c.pivot);
    rect.SetAnchoredPosition(c.position);
    rect.SetSizeDelta(c.delta);
    CHECK(Show(rect.Size()) == c.size);
    CHECK(Show(rect.Corners()[0]) == c.lowerLeft);
    Vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
    // Writing back the offsets just read must change nothing, whatever the anchors and pivot.
    rect.SetOffsets(min, max);
    CHECK(Show(rect.Size()) == c.size);
    CHECK(Show(rect.Corners()[0]) == c.lowerLeft);
  }
  rect.SetAnchors({0, 0}, {1, 1});
  rect.SetOffsets({10, 10}, {-10, -10});
  // The margins of 10 on each side stay when the parent shrinks: 500 - 20 = 480.
  canvas.transform().SetSizeDelta({500, 500});
  CHECK(Show(rect.Size()) == "480,480");
  // SetSize takes the final size, not a delta, also between stretched anchors.
  rect.SetSize({100, 100});
  CHECK(Show(rect.Size()) == "100,100");
}

TEST_CASE("resized comes after layout, once a frame, and again while it changes sizes, three times at most") {
  struct Fitter : Component {
    int calls = 0;
    // Changes its own size at every call, so it would never settle; only the limit of three ends
    // the frame.
    void Resized() override {
      ++calls;
      transform().SetSize(transform().Size() + Vec2{1, 0});
    }
  };
  World world;
  Object& object = world.Create("x");
  object.transform().MakeRectangle();
  auto& fitter = object.Add<Fitter>();
  world.RunFrame(0.1);
  CHECK(fitter.calls == 3);
}

TEST_CASE("a parent hears of every change among its children that shows") {
  struct Column : Component {
    int changes = 0;
    void ChildrenChanged() override { ++changes; }
  };
  World world;
  Object& object = world.Create("column");
  object.transform().MakeRectangle();
  auto& column = object.Add<Column>();
  // Reads the count and sets it back to 0, so each check sees only what happened since the last
  // one.
  auto changes = [&] { return std::exchange(column.changes, 0); };
  Object& a = object.AddChild("a");
  CHECK(changes() == 1);
  Object& b = object.AddChild("b");
  changes();
  b.MoveFirst();
  CHECK(changes() == 1);
  a.transform().SetSize({10, 10});
  CHECK(changes() == 1);
  SetActive(a, false);
  CHECK(changes() == 1);
  // None of these three counts: a is inactive, so its size and scale don't show, and moving b
  // changes neither its size nor the order.
  a.transform().SetSize({20, 10});
  a.transform().SetLocalScale(2);
  b.transform().SetAnchoredPosition({5, 5});
  CHECK(changes() == 0);
  Destroy(b);
  CHECK(changes() == 1);
  // Leaving is reported even though a is inactive.
  a.SetParent(nullptr);
  CHECK(changes() == 1);
}

TEST_CASE("objects are found by names and paths, inactive ones included") {
  World world;
  Object& root = world.Create("root");
  Object& score = root.AddChild("Duel Score ");
  Object& deep = score.AddChild("Icon (2)");
  score.SetActive(false);
  // Names must match to the last character, and the space at the end is part of this one. A slash
  // leads on to the next level.
  CHECK(root.Find("Duel Score ") == &score);
  CHECK(root.Find("Duel Score") == nullptr);
  CHECK(root.Find("Duel Score /Icon (2)") == &deep);
  CHECK(root.FindDeep("Icon (2)") == &deep);
  CHECK(root.FindDeepPrefix("Icon") == &deep);
  // The search by prefix begins with the object itself, before its descendants.
  CHECK(root.FindDeepPrefix("ro") == &root);
  CHECK(world.FindObject("root") == &root);
  CHECK(world.FindObject("Icon (2)") == nullptr);  // scene-wide only active ones
  deep.Rename("Other");
  // A new name must be found at once, with no trace of the old one in the way.
  CHECK(score.Find("Other") == &deep);
}

TEST_CASE("components are found in hierarchy order, with or without inactive ones, also by their base") {
  World world;
  Object& a = world.Create("a");
  Object& c = world.Create("c");
  // The marks are added in the order c, b, a, so "abc" can only come from the hierarchy: a, then
  // its child b, then c.
  c.Add<Mark>();
  Object& b = a.AddChild("b");
  b.Add<SpecialMark>();
  a.Add<Mark>();
  CHECK(NamesOf(world.All<Mark>()) == "abc");
  CHECK(NamesOf(world.All<SpecialMark>()) == "b");
  c.MoveFirst();
  CHECK(NamesOf(world.All<Mark>()) == "cab");
  b.SetActive(false);
  CHECK(NamesOf(world.All<Mark>()) == "ca");
  CHECK(NamesOf(world.All<Mark>(Inactive::Include)) == "cab");
  CHECK(a.InChildren<SpecialMark>() == nullptr);
  CHECK(a.InChildren<SpecialMark>(Inactive::Include) != nullptr);
  // The way up begins at b itself, but b is inactive and passed over; the next line therefore
  // finds the mark of a.
  CHECK(b.InParents<SpecialMark>() == nullptr);
  CHECK(&b.InParents<Mark>()->object() == &a);
  CHECK(NamesOf(a.AllInChildren<Mark>(Inactive::Include)) == "ab");
}

TEST_CASE("siblings keep the order they are given") {
  World world;
  Object& list = world.Create("list");
  auto order = [&] {
    std::string names;
    for (Object* child : list.Children()) {
      // Each child's index must lead back to that child after every move.
      CHECK(list.Child(child->SiblingIndex()) == child);
      names += child->Name();
    }
    return names;
  };
  for (const char* name : {"a", "b", "c", "d"}) list.AddChild(name);
  list.Find("d")->MoveFirst();
  CHECK(order() == "dabc");
  // d moves towards the end here and c towards the front below. Taking a child out shifts those
  // behind it, so both directions are tried: dabc becomes abdc, then acbd.
  list.Find("d")->MoveAfter(*list.Find("b"));
  CHECK(order() == "abdc");
  list.Find("c")->MoveAfter(*list.Find("a"));
  CHECK(order() == "acbd");
  list.Find("a")->MoveLast();
  CHECK(order() == "cbda");
  // The argument is how many children stay, counted from the front.
  list.ClearChildren(1);
  CHECK(order() == "c");
}

TEST_CASE("a copy has its own parts: references inside the subtree lead into it, all others stay") {
  World world;
  Object& outside = world.Create("outside");
  Object& row = world.Create("row");
  Object& cell = row.AddChild("cell");
  auto& mark = row.Add<Mark>();
  auto& inner = cell.Add<SpecialMark>();
  mark.value = 7;
  mark.runtime = 7;
  mark.target = outside;
  mark.other = inner;
  // The list points to the object itself, into its subtree and to nothing; the copy has to keep
  // all three in place.
  mark.many = {&mark, &inner, nullptr};
  inner.target = row;
  inner.SetEnabled(false);
  cell.transform().SetLocalPosition({3, 4});

  // outside is both the new parent and the target of a reference. It is not part of the copied
  // subtree, so the reference still leads to the original.
  Object* copy = Clone(row, outside);
  auto& copied = *copy->Get<Mark>();
  CHECK(copy->Name() == "row");
  CHECK(copy->Parent() == &outside);
  CHECK(copied.value == 7);
  CHECK(copied.runtime == 0);  // not described
  CHECK(copied.target == &outside);
  CHECK(&copied.other->object() == copy->Find("cell"));
  CHECK(copied.many == std::vector<Ref<Mark>>{&copied, copied.other, nullptr});
  // The part inside pointed up to row, so its copy must point to the new root.
  CHECK(copied.other->target == copy);
  CHECK_FALSE(copied.other->IsEnabled());
  CHECK(copy->Find("cell")->transform().LocalPosition() == Vec3{3, 4});

  cell.SetActive(false);
  // The name is replaced when one is given, and the copy of an inactive object is inactive as
  // well.
  Object* resting = Clone(cell, outside, "second");
  CHECK(resting->Name() == "second");
  CHECK_FALSE(resting->IsActiveSelf());
  CHECK(Clone(nullptr, outside) == nullptr);
}

TEST_CASE("what lies in a dormant world never wakes, but its copies do") {
  // Static because a class within a function can't reach that function's ordinary variables. It is
  // set to 0 below, as it would keep its value if the test ran again.
  static int created;
  struct Waker : Component {
    void Created() override { ++created; }
  };
  created = 0;
  World world;
  // A dormant world doesn't become the current one, although it is made last.
  World shelf(World::Kind::Dormant);
  Object& prototype = shelf.Create("prototype");
  prototype.Add<Waker>();
  CHECK(created == 0);
  CHECK(&World::Current() == &world);
  // Without a parent the copy goes to the current world, not to that of the prototype, and there
  // Created runs.
  Object* copy = Clone(prototype);
  CHECK(created == 1);
  CHECK(&copy->world() == &world);
}
