// Controls: what a player does to them and what code hears of it.
#include <doctest/doctest.h>

#include "engine/ui/button.h"
#include "engine/ui/desk.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"

using namespace engine;

namespace {

// OPERATIONS makes Buy known by name, so that click='Buy' in a template can reach it. The type has
// to be registered before the template that names it as a view is spawned.
struct ShopPage : Component {
  int bought = 0;
  OPERATIONS(ShopPage, Buy)
  void Buy() { ++bought; }
};

// 100 units for values from 0 to 10 make one whole step 10 units wide. The names given to handle
// and fill are the ids of the children.
constexpr const char* slider =
    R"(<picture slider="yes" size="100 20" min="0" max="10" isWhole="yes" handle="knob" fill="bar">
    <picture id="bar" inset="0"/><picture id="knob" size="10 20"/></picture>)";

// The list starts inactive and holds a single toggle, although there are three options. It hangs
// from the lower edge: the box spans y = 70 to 90 on the desk's screen, so "Un" lies at 50 to 70
// and "Deux" at 30 to 50.
constexpr const char* dropdown =
    R"(<picture dropdown="yes" size="100 20" offset="0 30" options="Un|Deux|Trois" caption="chosen" list="choices">
    <text id="chosen" inset="0"/>
    <picture id="choices" active="no" anchor="bottom" pivot="0.5 1" stretch="x" height="50" scrollView="yes" content="all" clip="rectangle">
      <column id="all" anchor="top" stretch="x" height="0" fit="height" controlHeight="no" expandWidth="yes">
        <picture height="20" toggle="yes"><text inset="0"/></picture>
      </column>
    </picture></picture>)";

// Five rows of 50 are 250 high in a view of 100, so 150 is the farthest the content can scroll.
constexpr const char* list =
    R"(<picture scrollView="yes" size="100 100" content="all" verticalBar="bar" clip="rectangle">
    <column id="all" anchor="top" stretch="x" height="0" fit="height" controlHeight="no" expandWidth="yes">
      <repeat count="5"><rect height="50"/></repeat>
    </column>
    <picture id="bar" anchor="right" size="10 100" scrollbar="yes" handle="grip"><picture id="grip" inset="0"/></picture>
  </picture>)";

}  // namespace

TEST_CASE("a button shows what the pointer does to it and acts when it is clicked") {
  // The order matters: Desk spawns its template in the constructor and looks up ShopPage there.
  Register<ShopPage>();
  Desk desk("<rect view='ShopPage'><picture button='yes' click='Buy' size='50 50' fade='0'/></rect>");
  Button& button = desk.Get<Button>();
  auto& page = desk.Get<ShopPage>();
  auto& picture = desk.Get<Picture>();
  int heard = 0;
  WhenClicked(
      button, page, [&] { ++heard; }, "click");
  // The second listener has the same key, "click", and replaces the first. One click is therefore
  // heard once, not twice.
  WhenClicked(
      button, page, [&] { ++heard; }, "click");
  // A missing button is tolerated. Buy is still called once per click, through the template.
  WhenClicked(nullptr, page, &ShopPage::Buy);
  CHECK(picture.shade == button.normal);
  desk.Move({100, 50});
  CHECK(picture.shade == button.highlighted);
  desk.Press({100, 50});
  CHECK(picture.shade == button.pressed);
  desk.Release({100, 50});
  CHECK(page.bought == 1);
  CHECK(heard == 1);
  CHECK(Selected(desk.world) == &button);
  // The clicked button stays selected, yet neither Space nor Enter may press it.
  desk.Hit(Key::Space);
  desk.Hit(Key::Enter);
  CHECK(page.bought == 1);

  Group& group = page.object().Add<Group>();
  // A group above the button switches it off without touching the button's own fields.
  group.isInteractable = false;
  desk.Click({100, 50});
  CHECK(page.bought == 1);
  CHECK(picture.shade == button.disabled);
  // Invoke acts even while the button is off, unlike a click.
  button.Invoke();
  CHECK(page.bought == 2);
  // A click beside any control clears the selection.
  desk.Click({1, 1});
  CHECK(Selected(desk.world) == nullptr);
}

TEST_CASE("a face that is off dims together with its foot") {
  Desk desk(
      "<panel button='yes' target='face' sinks='4' isInteractable='no' fade='0' size='50 50'><panel id='face' inset='0 "
      "4 0 0'/></panel>");
  // The target is the face, but this reads the graphic of the button's own object, the foot, which
  // has to take the same shade.
  CHECK(desk.Get<Button>().object().Get<Graphic>()->shade == desk.Get<Button>().disabled);
}

TEST_CASE("colours fade from one state to the next, in real time") {
  Desk desk("<picture button='yes' size='50 50' fade='0.1' normal='#000000' highlighted='#FFFFFF'/>");
  // With game time stopped, just real time can move the fade. A frame lasts 0.05 s, half of the
  // 0.1 s, so red is at 0.5 after the first and at 1 after the second. The time scale is shared,
  // so it is set back at the end.
  SetTimeScale(0);
  desk.Move({100, 50});
  CHECK(desk.Get<Picture>().shade.r == doctest::Approx(0.5f));
  desk.Run();
  CHECK(desk.Get<Picture>().shade.r == 1);
  SetTimeScale(1);
}

TEST_CASE("a toggle's mark follows its value; only clicks and Set tell") {
  Desk desk("<picture toggle='yes' mark='check' size='50 50'><picture id='check'/></picture>");
  auto& toggle = desk.Get<Toggle>();
  int heard = 0;
  toggle.changed.Connect([&](bool) { ++heard; });
  CHECK_FALSE(IsActive(toggle.mark));
  desk.Click({100, 50});
  CHECK(toggle.isChecked);
  CHECK(IsActive(toggle.mark));
  CHECK(heard == 1);
  // SetChecked changes the value silently, and the mark follows in the next frame, hence the Run.
  SetChecked(toggle, false);
  desk.Run();
  CHECK_FALSE(IsActive(toggle.mark));
  CHECK(heard == 1);
  toggle.Set(true);
  // Setting the value it already has tells nothing, so two calls add one to the count.
  toggle.Set(true);
  CHECK(heard == 2);
}

TEST_CASE("a slider follows the pointer in its steps") {
  Desk desk(slider);
  auto& slider = desk.Get<Slider>();
  std::vector<float> heard;
  slider.changed.Connect([&](float value) { heard.push_back(value); });
  desk.Press({82, 50});  // it spans 50 to 150
  // 82 is 32 units from the left end, 3.2 steps, which rounds to 3. The handle then stands at 50 +
  // 30 = 80, not under the pointer, and the fill is 30 wide.
  CHECK(slider.value == 3);
  CHECK(slider.handle->transform().Position().x == doctest::Approx(80));
  CHECK(slider.fill->transform().Size().x == doctest::Approx(30));
  // Beyond the end the value stops at 10. Releasing there changes nothing and is not heard again.
  desk.Move({190, 50});
  desk.Release({190, 50});
  CHECK(heard == std::vector<float>{3, 10});
  // SetValue is silent and takes a frame to move the handle, to the middle at 100.
  SetValue(slider, 5);
  desk.Run();
  CHECK(slider.handle->transform().Position().x == doctest::Approx(100));
  CHECK(heard.size() == 2);
}

TEST_CASE("a list scrolls by wheel, drag, bar and code, and never past its ends") {
  Desk desk(list);
  auto& view = desk.Get<ScrollView>();
  // The content's upward shift: 0 at the beginning of the list, 150 at its end.
  auto top = [&] { return std::lround(view.content->transform().AnchoredPosition().y); };
  int heard = 0;
  view.moved.Connect([&](Vec2) { ++heard; });
  CHECK(top() == 0);
  // Positions run from 1 at the top to 0 at the bottom, the opposite way to the shift.
  CHECK(view.Position() == Vec2{0, 1});
  desk.Wheel({100, 50}, {0, -120});
  CHECK(top() == 40);
  CHECK(heard == 1);
  // Ten times as much wheel would go back by 400, but the list stops at its beginning.
  desk.Wheel({100, 50}, {0, 1200});
  CHECK(top() == 0);
  // Without inertia the content stays exactly where the drag leaves it.
  view.hasInertia = false;
  desk.Press({100, 20});
  desk.Move({100, 50});
  CHECK(top() == 30);
  // The release also moves the content: 45 further from 50 to 95, on top of the 30, is 75.
  desk.Release({100, 95});
  CHECK(top() == 75);
  view.SetPosition({0, 0});
  CHECK(top() == 150);
  desk.Run();
  CHECK(view.verticalBar->value == 0);
  // The grip's share of the bar is the visible share of the content, 100 / 250.
  CHECK(view.verticalBar->part == doctest::Approx(0.4f));
  // This is the upper end of the bar, which spans x = 140 to 150. Pressing it jumps there.
  desk.Press({146, 99});
  CHECK(top() == 0);
  // Row 2 spans 100 to 150, and the view moves just as far as needed to show it whole: by 50.
  view.ScrollTo(view.content->Child(2));
  CHECK(top() == 50);

  // One row of 50 is left, less than the view, so the shift returns to 0 and the bar hides.
  view.content->ClearChildren(1);
  RebuildLayout(view.content);
  CHECK(top() == 0);
  CHECK_FALSE(IsActive(view.verticalBar));
}

TEST_CASE("a list that was thrown runs on and comes to rest") {
  Desk desk(list);
  auto& view = desk.Get<ScrollView>();
  auto top = [&] { return view.content->transform().AnchoredPosition().y; };
  desk.Press({100, 20});
  for (float y : {30.0f, 40.0f, 50.0f}) desk.Move({100, y});
  desk.Release({100, 50});
  float released = top();
  desk.Run(2);
  CHECK(top() > released);
  // 200 frames are ten seconds. Rest means an exactly equal position afterwards, not a slow creep.
  desk.Run(200);
  float rest = top();
  desk.Run(5);
  CHECK(top() == rest);
}

TEST_CASE("a finger that stops a gliding list presses nothing, and the next one does") {
  Desk desk(R"(<picture scrollView="yes" size="100 100" isHorizontal="yes" content="page" clip="rectangle">
      <picture id="page" size="100 9000" anchor="top" button="yes"/></picture>)");
  int clicks = 0;
  desk.Get<Button>().clicked.Connect([&] { ++clicks; });
  auto touch = [&](DeviceEvent::Kind kind, Vec2 place) {
    Input().Add({.kind = kind, .pointer = 0, .position = place});
    desk.Run();
  };
  // Three moves of equal length, one per frame, give the list a steady speed at the moment the
  // finger lifts.
  auto fling = [&](Vec2 way) {
    Vec2 place{70, 20};
    touch(DeviceEvent::Down, place);
    for (int i = 0; i < 3; ++i) touch(DeviceEvent::Move, place += way);
    touch(DeviceEvent::Up, place);
  };
  // Taking the count and resetting it in one step lets each tap be judged alone. The page itself
  // is the button, so a fling that clicked would show up here too.
  auto tap = [&] {
    for (auto kind : {DeviceEvent::Down, DeviceEvent::Up}) touch(kind, {100, 50});
    return std::exchange(clicks, 0);
  };
  fling({0, 15});
  CHECK(tap() == 0);
  CHECK(tap() == 1);
  // The page is as wide as the view, so the sideways speed has nothing to move, and 0.5 per frame
  // upwards is too slow to count as gliding. The tap is then an ordinary click.
  fling({20, 0.5f});  // sideways all is in sight
  CHECK(tap() == 1);
}

TEST_CASE("a content that code shifts during a drag is not flung for that") {
  Desk desk(R"(<picture scrollView="yes" size="100 100" content="page" clip="rectangle">
      <picture id="page" size="100 3000" anchor="top"/></picture>)");
  auto& page = desk.Get<ScrollView>().content->transform();
  desk.Press({100, 80});
  desk.Move({100, 40});
  // Holding still for six seconds lets the speed of the drag itself die away before code moves the
  // page.
  desk.Run(120);
  // Taken for a movement of the finger, 1000 units in one frame of 0.05 s would be a speed of
  // 20000 and throw the list far away.
  page.SetAnchoredPosition({0, 1000});
  desk.Run();
  desk.Release({100, 40});
  desk.Run(60);
  CHECK(page.AnchoredPosition().y == doctest::Approx(1000));
}

TEST_CASE("a drag goes to the view that moves its way, also through another one") {
  Desk desk(R"(<picture scrollView="yes" hasInertia="no" size="100 100" content="page" clip="rectangle">
      <picture id="page" size="100 300" anchor="top">
        <picture scrollView="yes" hasInertia="no" size="100 300" isHorizontal="yes" isVertical="no" content="strip"><picture id="strip" size="300 300" anchor="left"/></picture>
      </picture></picture>)");
  auto& page = desk.Get<ScrollView>().content->transform();
  // The outer view comes first in the list, the one inside its page second.
  auto& strip = desk.root->AllInChildren<ScrollView>()[1]->content->transform();
  auto drag = [&](Vec2 to) {
    desk.Press({100, 50});
    desk.Move(to);
    desk.Release(to);
  };
  // 40 sideways against 5 upwards: the inner view takes the drag and the page stays. The second
  // drag, 30 upwards against 5, starts on the inner view too but has to reach the outer one.
  drag({60, 55});
  CHECK(strip.AnchoredPosition().x == doctest::Approx(-40));
  CHECK(page.AnchoredPosition().y == doctest::Approx(0));
  drag({105, 80});
  CHECK(page.AnchoredPosition().y == doctest::Approx(30));
}

TEST_CASE("a drop-down opens over everything, takes one choice and closes") {
  Desk desk(dropdown);
  auto& choice = desk.Get<Dropdown>();
  int heard = -1;
  choice.changed.Connect([&](int value) { heard = value; });
  CHECK(choice.caption->text == "Un");
  desk.Click({100, 80});
  CHECK(choice.IsOpen());
  desk.Click({10, 90});  // elsewhere
  CHECK_FALSE(choice.IsOpen());
  desk.Click({100, 80});
  desk.Hit(Key::Escape);
  // The control still claims Escape in the frame that closes the list, so that others who listen
  // for the key can leave it alone. One frame later the claim is gone.
  CHECK(Selected(desk.world)->KeepsEscape());
  desk.Run();
  CHECK_FALSE(Selected(desk.world)->KeepsEscape());
  CHECK_FALSE(choice.IsOpen());
  // Closing by a click elsewhere or by Escape is no choice and tells nothing.
  CHECK(heard == -1);
  desk.Click({100, 80});
  desk.Click({100, 40});
  CHECK_FALSE(choice.IsOpen());
  CHECK(heard == 1);
  CHECK(choice.caption->text == "Deux");
  choice.options.resize(1);
  // The box now spans y = 10 to 30, so the list opens upwards, and its only row is the one hit at
  // y = 40.
  choice.transform().SetAnchoredPosition({0, -30});  // no room below
  desk.Click({100, 20});
  desk.Click({100, 40});
  CHECK(heard == 0);
}
