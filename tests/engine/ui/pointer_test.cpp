// What pointers tell the interface and the world.
#include <doctest/doctest.h>

#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selectable.h"

using namespace engine;

namespace {

// The recording handlers append here in the order in which they are called. Run clears it before
// each frame, so what is said between two runs is lost unless a test reads it first.
std::string told;

struct Hears : Component {
  void Say(std::string_view what) { told += std::string(object().Name()) + "." + std::string(what) + " "; }
};
struct Hovered : Hears, HoverHandler {
  // An enter while the pointer is held down is told as paint, which sets sweeping over an object
  // apart from arriving at it.
  void PointerEnter(PointerEvent& event) override { Say(event.isPressed ? "paint" : "enter"); }
  void PointerExit(PointerEvent&) override { Say("exit"); }
};
struct Pressed : Hears, PressHandler {
  void PointerDown(PointerEvent&) override { Say("down"); }
  void PointerUp(PointerEvent&) override { Say("up"); }
};
struct Clicked : Hears, ClickHandler {
  void PointerClick(PointerEvent& event) override { Say(event.clicks == 1 ? "click" : "again"); }
};
struct Dragged : Hears, DragHandler {
  void BeginDrag(PointerEvent&) override { Say("begin"); }
  void Drag(PointerEvent&) override { Say("drag"); }
  void EndDrag(PointerEvent&) override { Say("end"); }
};
struct Scrolled : Hears, ScrollHandler {
  void Scroll(PointerEvent& event) override { Say("wheel" + std::to_string(std::lround(event.wheel.y))); }
};

// Two windows side by side, each 100 wide; a button in the left one.
struct Table {
  World world;
  Object& canvas = world.Create("canvas");
  Object *left, *right, *button;

  Table() {
    SetScreen({.size = {200, 100}});
    canvas.Add<Canvas>().scaling = Scaling::Pixels;
    left = &Put(canvas, "left", {0, 0, 100, 100});
    right = &Put(canvas, "right", {100, 0, 100, 100});
    button = &Put(*left, "button", {10, 10, 50, 50});
    Run();
  }
  // Screen and input are global and outlive the table, so both go back to their defaults for the
  // next test.
  ~Table() {
    SetScreen({});
    Input() = {};
  }

  // With anchors and pivot at zero, place is measured from the parent's own corner and its size is
  // taken as it is. The button at {10, 10, 50, 50} therefore covers 10 to 60 both ways, which the
  // positions in the tests rely on.
  static Object& Put(Object& parent, std::string_view name, Rect place) {
    Object& object = parent.AddChild(name);
    object.transform().SetAnchors({0, 0}, {0, 0});
    object.transform().SetPivot({0, 0});
    object.transform().SetAnchoredPosition(place.Min());
    object.transform().SetSizeDelta(place.Size());
    object.Add<Picture>();
    return object;
  }

  // All events of one call fall into the same frame of 0.1 seconds. Without events the frame still
  // runs, which is how the tests let time pass.
  std::string Run(std::initializer_list<DeviceEvent> events = {}) {
    told.clear();
    for (const DeviceEvent& event : events) Input().Add(event);
    world.RunFrame(0.1);
    if (!told.empty()) told.pop_back();
    return told;
  }
};

// The number after the kind names the pointer: -1 is the mouse, 0 and above are fingers.
constexpr auto Move = DeviceEvent::Move, Down = DeviceEvent::Down, Up = DeviceEvent::Up;

}  // namespace

TEST_CASE("entering and leaving count for all ancestors") {
  Table table;
  for (Object* object : {&table.canvas, table.left, table.right, table.button}) object->Add<Hovered>();
  CHECK(table.Run({{Move, -1, {20, 20}}}) == "button.enter left.enter canvas.enter");
  CHECK(table.Run({{Move, -1, {80, 80}}}) == "button.exit");
  CHECK(table.Run({{Move, -1, {150, 50}}}) == "left.exit right.enter");
  CHECK(table.Run({{Move, -1, {20, 20}}}) == "right.exit button.enter left.enter");
  // The pointer rests while the button moves from under it, so frames without events have to look
  // up what lies there, too.
  table.button->transform().SetAnchoredPosition({40, 40});
  CHECK(table.Run() == "button.exit");
  // Run clears the log first, so a farewell spoken during SetActive would not show; the frame
  // itself tells only of right.
  table.left->SetActive(false);
  CHECK(table.Run({{Move, -1, {150, 50}}}) == "right.enter");
}

TEST_CASE("presses and clicks go to the nearest object that handles them, there to all components") {
  Table table;
  table.left->Add<Pressed>();
  table.left->Add<Clicked>();
  Clicked& inner = table.button->Add<Clicked>();
  table.button->Add<Clicked>();
  CHECK(table.Run({{Down, -1, {20, 20}}}) == "left.down");
  // The press went past the button, which handles none, up to left. The click finds its own
  // receiver and stops at the button, where both components hear it; two pixels of movement do not
  // spoil it.
  CHECK(table.Run({{Up, -1, {22, 20}}}) == "left.up button.click button.click");
  CHECK(table.Run({{Down, -1, {20, 20}}, {Up, -1, {20, 20}}}) == "left.down left.up button.again button.again");
  // Left handles clicks and holds both points, yet gets none: the click was meant for the button,
  // and the release missed that.
  CHECK(table.Run({{Down, -1, {20, 20}}, {Up, -1, {90, 90}}}) == "left.down left.up");
  inner.SetEnabled(false);
  CHECK(table.Run({{Down, -1, {20, 20}}, {Up, -1, {55, 55}}}) == "left.down left.up button.again");
  CHECK(table.Run({{Down, -1, {20, 20}}, {DeviceEvent::Cancel, -1, {20, 20}}}) == "left.down left.up");
  PointerEvent event;
  told.clear();
  CHECK(Click(table.button, event));
  CHECK(told == "button.again ");
}

TEST_CASE("a press that moves far becomes a drag where somebody drags, and else stays a click") {
  Table table;
  table.button->Add<Clicked>();
  table.button->Add<Pressed>();
  CHECK(table.Run({{Down, -1, {12, 12}}, {Move, -1, {50, 50}}, {Up, -1, {55, 55}}}) ==
        "button.down button.up button.click");
  table.left->Add<Dragged>();
  CHECK(table.Run({{Down, -1, {12, 12}}, {Move, -1, {15, 15}}, {Up, -1, {15, 15}}}) ==
        "button.down button.up button.again");
  // The button loses its press before the drag begins on its parent, and gets no click for it
  // later.
  CHECK(table.Run({{Down, -1, {12, 12}}, {Move, -1, {50, 50}}}) == "button.down button.up left.begin left.drag");
  CHECK(table.Run() == "");
  CHECK(table.Run({{Move, -1, {150, 50}}}) == "left.drag");
  // The release lies elsewhere than the last move, so the way there is told as a drag before the
  // end.
  CHECK(table.Run({{Up, -1, {20, 20}}}) == "left.drag left.end");

  table.right->Add<Clicked>();
  // Each finger has its own press: 0 rests on the button, 1 on right, and 2 turns into a drag of
  // left. At the release finger 0 gets its up but no click, while right, apart from that drag,
  // gets its click.
  table.Run({{Down, 0, {20, 20}}, {Down, 1, {150, 50}}, {Down, 2, {12, 12}}, {Move, 2, {50, 50}}});
  CHECK(table.Run({{Up, 0, {20, 20}}, {Up, 1, {150, 50}}, {Up, 2, {50, 50}}}) == "button.up right.click left.end");
}

TEST_CASE("a finger enters, presses, clicks and leaves") {
  Table table;
  for (Object* object : {table.left, table.button}) object->Add<Hovered>();
  table.button->Add<Pressed>();
  table.button->Add<Clicked>();
  CHECK(table.Run({{Down, 0, {20, 20}}}) == "button.enter left.enter button.down");
  CHECK(IsOverUi(table.world));
  CHECK(table.Run({{Up, 0, {20, 20}}}) == "button.up button.click button.exit left.exit");
  CHECK(IsOverUi(table.world));  // or the tap would reach the board as well
  table.Run({});
  CHECK_FALSE(IsOverUi(table.world));
  // The press began on left, outside the button, so the button is painted over but neither pressed
  // nor clicked.
  CHECK(table.Run({{Down, 0, {90, 90}}, {Move, 0, {20, 20}}, {Up, 0, {20, 20}}}) ==
        "left.enter button.paint button.exit left.exit");
}

namespace {

// The button does something, and so may what lies around it.
struct Quick : Table {
  struct Acts : Component, ClickHandler {
    std::function<void()> act;
    void PointerClick(PointerEvent&) override { act(); }
  };
  // Table's constructor has already set button here. The button's click reaches both this
  // component and the Clicked added below.
  Acts& first = button->Add<Acts>();
  int pointer;

  explicit Quick(
      int pointer, std::function<void()> act = [] {})
      : pointer(pointer) {
    for (Object* object : {left, right, button}) object->Add<Clicked>();
    first.act = std::move(act);
  }
  std::string Click(Vec2 place = {20, 20}) { return Run({{Down, pointer, place}, {Up, pointer, place}}); }
  void Uncover() { button->transform().SetAnchoredPosition({200, 0}); }
  void Cover() { right->transform().SetAnchoredPosition({0, 0}); }
};

}  // namespace

TEST_CASE("the second half of a double click presses nothing that the first has opened or uncovered") {
  for (int pointer : {-1, 0}) {
    CAPTURE(pointer);
    for (auto change : {&Quick::Uncover, &Quick::Cover}) {
      Quick table(pointer);
      table.first.act = [&] { (table.*change)(); };
      Selectable& field = table.canvas.Add<Selectable>();
      CHECK(table.Click() == "button.click");
      Select(field);
      // Eight pixels beside the first click still count as the same place. All four clicks are
      // swallowed, and they must not take the selection from field either.
      for (int i = 0; i < 4; ++i) CHECK(table.Click({28, 20}) == "");
      CHECK(Selected(table.world) == &field);
      table.Run();
      CHECK(table.Click() != "");  // who keeps clicking is heard
    }
    Quick table(pointer);
    table.first.act = [&] { Destroy(table.left); };
    table.Click();
    // Left is gone and no interface lies at this place any more, but the second click is still
    // held back from the world.
    table.Click();
    CHECK(IsOverUi(table.world));  // or the world would take it
    table.Run();
    CHECK_FALSE(IsOverUi(table.world, {20, 20}));
  }
}

TEST_CASE("who clicks quickly means what he sees") {
  Quick table(-1);
  CHECK(table.Click() == "button.click");
  CHECK(table.Click() == "button.again");  // a stepper
  // The button ends at y = 60, so 62 lies on left. Both were visible before, so changing between
  // them quickly loses no click.
  CHECK(table.Click({20, 62}) == "left.click");
  CHECK(table.Click({20, 58}) == "button.click");

  // The first click at (20, 58) puts chosen exactly where the button was, so the second half there
  // is swallowed. (20, 62) was outside the old button, so neighbour is heard although it is just
  // as new.
  table.first.act = [&] {  // a list that is drawn anew
    Destroy(table.button);
    Table::Put(*table.left, "chosen", {10, 10, 50, 50}).Add<Clicked>();
    Table::Put(*table.left, "neighbour", {10, 60, 50, 30}).Add<Clicked>();
  };
  table.Click({20, 58});
  CHECK(table.Click({20, 58}) == "");  // or it would be taken back
  CHECK(table.Click({20, 62}) == "neighbour.click");
}

TEST_CASE("who empties a text field by the button in it may write there at once") {
  Table table;
  Selectable& field = table.left->Add<Selectable>();
  Button& clears = table.button->Add<Button>();
  clears.clicked.Connect([&] { table.button->SetActive(false); });
  // The first round hits the button, which hides itself and leaves nothing selected. The second
  // press at that place falls on left, which held the button, and selects the field despite its
  // haste.
  for (Selectable* selected : std::initializer_list<Selectable*>{nullptr, &field}) {
    table.Run({{Down, -1, {20, 20}}, {Up, -1, {20, 20}}});
    CHECK(Selected(table.world) == selected);
  }
}

TEST_CASE("a turn of the wheel or a drag ends a double click") {
  for (bool isDrag : {false, true}) {
    Quick table(-1);
    table.first.act = [&] { table.Cover(); };
    table.right->Add<Dragged>();
    // The first click lays right over the button. What comes next, wheel or drag, separates it
    // from the click after that, which would otherwise be a second half.
    table.Click();
    if (isDrag) table.Run({{Down, -1, {20, 20}}, {Move, -1, {60, 20}}, {Up, -1, {20, 20}}});
    else table.Run({{.kind = DeviceEvent::Scroll, .position = {20, 20}, .wheel = {0, -120}}});
    CHECK(table.Click() == "right.click");
  }
}

TEST_CASE("a double click is two presses at one place; who presses here and there means both") {
  Quick table(-1);
  auto isSecondHalf = [&](Vec2 place) {
    table.Click(place);
    return table.world.System<Pointers>().IsSecondHalf();
  };
  CHECK_FALSE(isSecondHalf({20, 20}));
  CHECK(isSecondHalf({28, 20}));
  CHECK_FALSE(isSecondHalf({65, 20}));
  CHECK_FALSE(isSecondHalf({90, 70}));
  // Five idle frames are half a second, after which the same place counts as new.
  for (int i = 0; i < 5; ++i) table.Run();
  CHECK_FALSE(isSecondHalf({90, 70}));
  // A button that cannot be used starts no double click, so even the second press here is a first
  // one.
  table.button->Add<Button>().isInteractable = false;
  for (int i = 0; i < 2; ++i) CHECK_FALSE(isSecondHalf({20, 20}));

  Quick phone(0);
  phone.Run({{Down, 0, {20, 20}}, {Down, 1, {20, 20}}});  // before the first one is lifted
  CHECK(phone.world.System<Pointers>().IsSecondHalf());

  Quick hasty(0);
  // Released off the button, this press made no click, so there is no first half for the next to
  // complete.
  hasty.Run({{Down, 0, {20, 20}}, {Move, 0, {90, 70}}, {Up, 0, {90, 70}}});  // slips off the button
  hasty.Click();
  CHECK_FALSE(hasty.world.System<Pointers>().IsSecondHalf());
}

TEST_CASE("the wheel turns what lies below the mouse") {
  Table table;
  table.left->Add<Scrolled>();
  CHECK(table.Run({{.kind = DeviceEvent::Scroll, .position = {20, 20}, .wheel = {0, -120}}}) == "left.wheel-120");
}

TEST_CASE("a press can be kept from clicking, and its record ends with the finger") {
  Table table;
  struct LongPress : Component, PressHandler {
    Ref<PointerEvent> press;
    void PointerDown(PointerEvent& event) override { press = event; }
  };
  table.button->Add<Clicked>();
  LongPress& held = table.button->Add<LongPress>();
  table.Run({{Down, 3, {20, 20}}});
  REQUIRE(held.press);
  CHECK(held.press->pressed == table.button);
  held.press->mayClick = false;
  CHECK(table.Run({{Up, 3, {20, 20}}}) == "");
  CHECK_FALSE(held.press);
}

TEST_CASE("a click may destroy the row it lies in") {
  struct Remover : Component, ClickHandler {
    void PointerClick(PointerEvent&) override { Destroy(object().Parent()); }
  };
  Table table;
  table.canvas.Add<Hovered>();
  // Remover is added before Clicked, and the row is gone before Clicked has its turn, so the log
  // has no button.click. The canvas is left in the same frame, as nothing lies under the pointer
  // any more.
  table.button->Add<Remover>();
  table.button->Add<Clicked>();
  CHECK(table.Run({{Down, -1, {20, 20}}, {Up, -1, {20, 20}}}) == "canvas.enter canvas.exit");
  CHECK(table.canvas.ChildCount() == 1);
  CHECK(table.Run({{Down, -1, {150, 20}}}) == "canvas.enter");
}

TEST_CASE("the world is pointed at only where no interface lies above it") {
  Table table;
  Camera& camera = table.world.Create("camera").Add<Camera>();
  camera.size = 50;
  camera.transform().SetPosition({100, 50, -10});
  Object& pawn = table.world.Create("pawn");
  pawn.transform().SetPosition({90, 50});
  pawn.Add<BoxCollider>().size = {40, 40};
  pawn.Add<Clicked>();
  CHECK(table.Run({{Down, -1, {90, 50}}, {Up, -1, {90, 50}}}) == "");
  CHECK(IsOverUi(table.world));
  // Left and the button in it now let the pointer through, while right still blocks, as the last
  // check shows.
  table.left->Add<Group>().blocksPointer = false;
  CHECK(table.Run({{Down, -1, {90, 50}}, {Up, -1, {90, 50}}}) == "pawn.click");
  CHECK_FALSE(IsOverUi(table.world));
  pawn.Add<Dragged>();
  CHECK(table.Run({{Down, 0, {90, 50}}, {Down, 1, {80, 50}}, {Move, 1, {20, 50}}}) == "");  // two fingers zoom
  CHECK(table.Run({{Up, 1, {20, 50}}, {Up, 0, {90, 50}}}) == "");
  CHECK(table.Run({{Down, 0, {90, 50}}, {Move, 0, {50, 50}}, {Up, 0, {50, 50}}}) == "pawn.begin pawn.drag pawn.end");
  pawn.transform().SetPosition({20, 50});
  CHECK(table.Run({{Down, -1, {90, 50}}, {Up, -1, {90, 50}}}) == "");
  CHECK_FALSE(IsOverUi(table.world));  // the board takes it, however quick it is
  CHECK(IsOverUi(table.world, {150, 50}));
}

TEST_CASE("devices tell what is held and what changed in this frame") {
  Table table;
  table.Run({{.kind = DeviceEvent::KeyDown, .key = Key::Escape}});
  CHECK(Input()[Key::Escape].wentDown);
  table.Run({{.kind = DeviceEvent::KeyDown, .key = Key::Escape}});
  CHECK_FALSE(Input()[Key::Escape].wentDown);
  CHECK(Input()[Key::Escape].isHeld);
  Input().ReleaseAll();
  table.Run();
  CHECK(Input()[Key::Escape].wentUp);
  // Both ends of a fast click fall into one frame; neither may be lost, though nothing is held at
  // its end.
  table.Run({{Down, -1, {1, 2}}, {Up, -1, {3, 4}}});
  CHECK(Input()[LeftButton].wentDown);
  CHECK(Input()[LeftButton].wentUp);
  CHECK_FALSE(Input()[LeftButton].isHeld);
  CHECK(Input().MousePosition() == Vec2{3, 4});
}
