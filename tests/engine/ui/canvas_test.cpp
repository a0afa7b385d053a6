// What canvases show, and in which order.
#include <doctest/doctest.h>

#include "engine/graphics/atlas.h"
#include "engine/graphics/counters.h"
#include "engine/stage.h"
#include "engine/ui/canvases.h"
#include "engine/ui/group.h"
#include "engine/ui/mesh_effects.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"

using namespace engine;

namespace {

// Anchors and pivot at zero make place count from the parent's lower left corner, in the parent's
// units. Siblings are drawn in the order they are added, so a later Put covers an earlier one
// where they overlap.
template <class T = Picture>
T& Put(Part parent, Rect place, Color color = {}) {
  Object& object = parent->AddChild("part");
  object.transform().SetAnchors({0, 0}, {0, 0});
  object.transform().SetPivot({0, 0});
  object.transform().SetAnchoredPosition(place.Min());
  object.transform().SetSizeDelta(place.Size());
  T& graphic = object.Add<T>();
  graphic.color = color;
  return graphic;
}

// A null parent makes a canvas at the root. Scaling::Pixels keeps one unit equal to one pixel, so
// the places given to Put can be read back as pixel coordinates. Fit gives the canvas its size at
// once, before a frame has run.
Canvas& AddCanvas(Part parent, int order) {
  Canvas& canvas = World::Current().Create("Canvas", parent).Add<Canvas>();
  canvas.order = order;
  canvas.scaling = Scaling::Pixels;
  canvas.Fit();
  return canvas;
}

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

}  // namespace

// The expected factors compare the screen with 1920x1080. At 960x1080, match 0 takes the width
// ratio, 960/1920 = 0.5, and match 1 the height ratio, 1. At 960x2160 the ratios are 0.5 and 2,
// and a match of 0.5 gives their geometric mean, 1, where a plain average would give 1.25. Expand
// takes the smaller ratio, 0.5, whatever match says, and Pixels stays at 1.
TEST_CASE("a canvas follows the screen as its scaling says") {
  struct Case {
    Vec2 screen;
    Scaling scaling;
    float match, factor;
  };
  World world;
  // The screen is shared by the whole process, so the test puts the old one back at its end.
  Screen before = CurrentScreen();
  for (const Case& c : {Case{{1920, 1080}, Scaling::Match, 0.5f, 1}, Case{{960, 1080}, Scaling::Match, 0, 0.5f},
                        Case{{960, 1080}, Scaling::Match, 1, 1}, Case{{960, 2160}, Scaling::Match, 0.5f, 1},
                        Case{{960, 2160}, Scaling::Expand, 1, 0.5f}, Case{{960, 2160}, Scaling::Pixels, 1, 1}}) {
    SetScreen({.size = c.screen});
    Canvas& canvas = world.Create("window").AddChild("Canvas").Add<Canvas>();
    canvas.scaling = c.scaling;
    canvas.match = c.match;
    world.RunFrame(0.1);
    CHECK(canvas.transform().Scale().x == doctest::Approx(c.factor));
    // Corner 0 is the lower left and corner 2 the upper right. Whatever the factor, the scaled
    // canvas must cover the screen exactly.
    auto corners = canvas.transform().Corners();
    CHECK(corners[0].x == doctest::Approx(0));
    CHECK(corners[2].x == doctest::Approx(c.screen.x));
    CHECK(corners[2].y == doctest::Approx(c.screen.y));
  }
  SetScreen(before);
}

TEST_CASE("who follows the screen finds all canvases fitted to it already") {
  World world;
  Screen before = CurrentScreen();
  SetScreen({.size = {1920, 1080}});
  Canvas& canvas = world.Create("Canvas").Add<Canvas>();
  int told = 0;
  // The check runs inside the signal: at 960 pixels the corner must already be right when
  // listeners are called, without a frame in between.
  base::Connection following = ScreenChanged().Connect([&] {
    ++told;
    CHECK(canvas.transform().Corners()[2].x == doctest::Approx(960));
  });
  SetScreen({.size = {960, 540}});
  // Here the size stays the same and just worldScale differs, which must not signal; told
  // therefore stays at 1. That count also proves that the check in the callback did run.
  SetScreen({.size = {960, 540}, .worldScale = 0.5f});
  CHECK(told == 1);
  // Disconnecting comes first, or restoring the screen would call the listener again and compare
  // the corner with the wrong width.
  following.Disconnect();
  SetScreen(before);
}

TEST_CASE("what is scaled to nothing is still measured inside") {
  World world;
  Object& card = world.Create("Canvas").AddChild("Card");
  card.transform().MakeRectangle();
  Object& icon = card.AddChild("Row").AddChild("Icon");
  icon.Parent()->transform().SetLocalPosition({30, 0, 0});
  icon.Parent()->transform().SetLocalScale(2);
  icon.transform().SetLocalPosition({5, 1, 0});
  // From the inside out: {1, 1} plus the icon's {5, 1} is {6, 2}, doubled by the row {12, 4}, and
  // moved by 30 it is {42, 4}. The card's own scale has no part in this.
  CHECK(LocalToLocal(icon, {1, 1}, card) == Vec2{42, 4});
  // With a scale of zero the card cannot be inverted, so a way through world coordinates would
  // fail. The answer has to come from the steps between icon and card alone.
  card.transform().SetLocalScale(0);
  CHECK(LocalToLocal(icon, {1, 1}, card) == Vec2{42, 4});
}

TEST_CASE("canvases cover each other by order, then by hierarchy; nested ones count among all") {
  Stage stage({64, 64});
  Canvas &low = AddCanvas(nullptr, 0), &high = AddCanvas(nullptr, 5);
  Rect all{0, 0, 64, 64};
  Picture& first = Put(low.object(), all, red);
  // Each call draws a new frame, so a field changed just before is already seen. The middle pixel
  // is covered by each picture, and its colour names the one on top.
  auto top = [&] { return At(stage.Draw(), 32, 32); };
  CHECK(top() == "255 0 0");
  Put(low.object(), all, green);
  CHECK(top() == "0 255 0");
  Put(high.object(), all, blue);
  CHECK(top() == "0 0 255");
  // A canvas on the red picture itself lifts it out of its parent's order: 9 beats the 5 of the
  // blue one.
  Canvas& raised = first.object().Add<Canvas>();
  raised.order = 9;
  CHECK(top() == "255 0 0");
  // Without an order of its own the nested canvas falls back to its place within low, under green
  // and under the higher canvas.
  raised.ownOrder = false;
  CHECK(top() == "0 0 255");
  high.SetEnabled(false);
  CHECK(top() == "0 255 0");
  // The order outweighs the hierarchy: low now has 100 against 5, so green stays on top although
  // the blue canvas is back.
  low.order = 100;
  high.SetEnabled(true);
  CHECK(top() == "0 255 0");
}

TEST_CASE("groups fade all below them, without a new mesh") {
  Stage stage({64, 64});
  Canvas& canvas = AddCanvas(nullptr, 0);
  Group &outer = canvas.object().Add<Group>(), &inner = Put(canvas.object(), {0, 0, 64, 64}, red).object().Add<Group>();
  stage.Draw();
  // The first draw builds the meshes. Resetting the counters after it leaves just what the later
  // changes cost.
  Count() = {};
  outer.alpha = inner.alpha = 0.5f;
  // Alphas multiply down the tree: 0.5 * 0.5 = 0.25, and a quarter of 255 rounds to 64.
  CHECK(At(stage.Draw(), 32, 32) == "64 0 0");
  // A group that is alone ignores the groups above it, so just its own 0.5 counts, which gives
  // 128.
  inner.isAlone = true;
  CHECK(At(stage.Draw(), 32, 32) == "128 0 0");
  // The picture now begins at x = 32 and uncovers the pixel at 16. Moving must not build a mesh
  // either.
  SetPosition(inner.object(), {32, 0});
  CHECK(At(stage.Draw(), 16, 32) == "0 0 0");
  CHECK(Count().meshes == 0);
}

TEST_CASE("a turned clip inside a clip cuts what is drawn and what a pointer hits") {
  Stage stage({100, 100});
  Canvas& canvas = AddCanvas(nullptr, 0);
  Panel& disc = Put<Panel>(canvas.object(), {0, 0, 100, 100});
  disc.radius = 50;
  // The disc is neither drawn nor hit, yet its form still clips what lies below it.
  disc.isVisible = disc.isPointerTarget = false;
  disc.object().Add<Clip>().clip = ClipBy::Shape;
  Picture& turned = Put(disc.object(), {50, 50, 60, 60}, red);
  // With the pivot in the middle, the position {50, 50} becomes the centre of the square, and it
  // turns about that point.
  turned.transform().SetPivot({0.5f, 0.5f});
  turned.transform().SetLocalAngle(45);
  turned.object().Add<Clip>();
  // Large enough to cover the turned square completely, so inside both clips green hides red and
  // outside them the background stays black.
  Picture& content = Put(turned.object(), {-100, -100, 300, 300}, green);
  Image image = stage.Draw();
  Keep(image, "clip_in_clip");
  std::vector<Graphic*> hits;
  struct Case {
    int x, y;
    bool shows;
  };
  // The turned square reaches 30 * 1.41 = 42 from the centre along the axes, so {50, 88} and {12,
  // 50}, both 38 away, are inside. {75, 75} lies in the disc, 35 from its centre, but outside the
  // square, as 25 + 25 is more than 42. {3, 3} is outside both.
  for (auto [x, y, shows] :
       {Case{50, 50, true}, Case{50, 88, true}, Case{12, 50, true}, Case{75, 75, false}, Case{3, 3, false}}) {
    CAPTURE(x);
    CAPTURE(y);
    CHECK(At(image, x, y) == (shows ? "0 255 0" : "0 0 0"));
    // The same vector serves for each point, so FindHits has to drop the earlier hits: {75, 75}
    // follows points that did hit. The first entry is the graphic in front.
    stage.world.System<Canvases>().FindHits({static_cast<float>(x), static_cast<float>(y)}, hits);
    CHECK((!hits.empty() && hits[0] == &content) == shows);
  }
}

TEST_CASE("pictures fill up, stretch between their borders and keep their form") {
  Stage stage({120, 60});
  Canvas& canvas = AddCanvas(nullptr, 0);
  auto filled = [&](Rect place, FillWay way, float fill) {
    Picture& picture = Put(canvas.object(), place, red);
    picture.kind = PictureKind::Filled;
    picture.fillWay = way;
    picture.filled = fill;
  };
  // Filling to the right by half colours x from 0 to 20 of 40, so 10 is red and 30 is not.
  filled({0, 0, 40, 20}, FillWay::Right, 0.5f);
  // Clockwise filling starts at the top. A quarter is the upper right part alone; three quarters,
  // in the next picture, leave just the upper left part empty.
  filled({0, 20, 40, 20}, FillWay::Clockwise, 0.25f);
  filled({0, 40, 40, 20}, FillWay::Clockwise, 0.75f);
  Image pixels(4, 4);
  pixels.pixels.assign(pixels.pixels.size(), 255);
  // Clearing red and green of the four inner pixels turns them blue, with a white border one pixel
  // wide around them.
  for (int y : {1, 2})
    for (int x : {1, 2}) std::fill_n(pixels.At(x, y), 2, std::uint8_t{0});
  // Without Nearest, white and blue would blend where the small texture is enlarged, and exact
  // colours could not be compared.
  Texture texture("frame", pixels, {.filter = Filter::Nearest});
  Sprite frame(&texture, {0.5f, 0.5f}, 100, {1, 1, 1, 1});
  Picture& sliced = Put(canvas.object(), {40, 0, 40, 40});
  sliced.sprite = &frame;
  sliced.kind = PictureKind::Sliced;
  // One border pixel divided by 0.25 is 4 units wide, so x = 42 shows the border and 45 the blue
  // middle.
  sliced.density = 0.25f;
  Picture& square = Put(canvas.object(), {80, 0, 40, 60});
  square.sprite = &frame;
  // The square sprite becomes 40x40 in a rectangle of 40x60 and sits at its lower end: y = 45 is
  // empty. It is not sliced, so its border grows with it to a quarter, 10 units, and x = 85 is
  // white.
  square.keepsAspect = true;
  Image image = stage.Draw();
  struct Case {
    int x, y;
    const char* color;
  };
  for (auto [x, y, color] :
       {Case{10, 10, "255 0 0"}, Case{30, 10, "0 0 0"}, Case{30, 35, "255 0 0"}, Case{30, 25, "0 0 0"},
        Case{10, 35, "0 0 0"}, Case{30, 55, "255 0 0"}, Case{10, 45, "255 0 0"}, Case{10, 55, "0 0 0"},
        Case{42, 20, "255 255 255"}, Case{45, 20, "0 0 255"}, Case{100, 45, "0 0 0"}, Case{100, 20, "0 0 255"},
        Case{85, 20, "255 255 255"}}) {
    CAPTURE(x);
    CAPTURE(y);
    CHECK(At(image, x, y) == color);
  }
}

TEST_CASE("panels: round corners, borders, discs, clips of their form") {
  Stage stage({640, 240});
  ProvideAtlases();
  Canvas& canvas = AddCanvas(nullptr, 0);
  Put(canvas.object(), {0, 0, 640, 240}, {0.055f, 0.075f, 0.16f, 1});
  Panel& window = Put<Panel>(canvas.object(), {20, 20, 200, 200}, {0.063f, 0.09f, 0.227f, 1});
  window.radius = 18;
  window.border = 3;
  window.borderColor = {0.94f, 0.81f, 0.48f, 1};
  window.sheen = 0.5f;
  Panel& hollow = Put<Panel>(canvas.object(), {240, 20, 120, 60}, {1, 1, 1, 1});
  hollow.radius = 100;
  hollow.border = 4;
  hollow.borderColor = {0.31f, 0.56f, 0.88f, 1};
  hollow.color = {0, 0, 0, 1};
  hollow.body = 0.3f;
  Panel& shadow = Put<Panel>(canvas.object(), {240, 100, 120, 120}, {0, 0, 0, 1});
  shadow.radius = 60;
  shadow.softness = 40;
  Panel& round = Put<Panel>(canvas.object(), {400, 20, 200, 200}, {0.09f, 0.14f, 0.3f, 1});
  round.radius = 100;
  // A radius of half its size makes this panel a circle, and the clip cuts the portrait to it. The
  // portrait reaches beyond the panel by 20 at the sides and by 60 above and below.
  round.object().Add<Clip>().clip = ClipBy::Shape;
  Picture& portrait = Put(round.object(), {-20, -60, 240, 320});
  portrait.sprite = Load<Sprite>("cards/roiApprenti");
  portrait.keepsAspect = true;
  Image image = stage.Draw();
  Keep(image, "panels");
  // One unit inside the window's corner, a radius of 18 leaves the background: 0.055, 0.075 and
  // 0.16 times 255. The next point lies in the 3 wide border, halfway along the edge.
  CHECK(At(image, 21, 21) == "14 19 41");
  CHECK(At(image, 120, 21) == "240 207 122");
}

TEST_CASE("effects lean and outline a graphic, and follow their fields") {
  Stage stage({100, 60});
  Canvas& canvas = AddCanvas(nullptr, 0);
  Picture &leaning = Put(canvas.object(), {20, 10, 20, 40}, red), &lined = Put(canvas.object(), {70, 20, 20, 20}, red);
  leaning.object().Add<UiSkew>().angle = 45;
  auto& outline = lined.object().Add<Outline>();
  outline.color = {1, 1, 0, 1};
  outline.distance = {4, -4};
  struct Case {
    int x, y;
    const char* color;
  };
  // Each call draws once and reads its cases from that one image.
  auto check = [&](std::initializer_list<Case> cases) {
    Image image = stage.Draw();
    for (auto [x, y, color] : cases) {
      CAPTURE(x);
      CAPTURE(y);
      CHECK(At(image, x, y) == color);
    }
  };
  // An angle of 45 shifts each row by its height above the middle, y = 30. At 47 that is 17, so
  // the picture spans 37 to 57 there and leaves 25 empty. The outline shows on opposite sides, up
  // to 4 beyond the square of 70 to 90 by 20 to 40: above it at y = 42 and to the left at x = 67.
  check({{30, 30, "255 0 0"},
         {50, 47, "255 0 0"},
         {25, 47, "0 0 0"},
         {80, 30, "255 0 0"},
         {80, 42, "255 255 0"},
         {67, 30, "255 255 0"}});
  // Setting the field is enough; no call tells the graphic to rebuild, and the next draw must
  // notice it alone.
  leaning.object().Get<UiSkew>()->angle = 0;
  outline.SetEnabled(false);
  check({{25, 47, "255 0 0"}, {80, 42, "0 0 0"}});
}
