/*
 * Exercises widgets that draw, move or lay themselves out: the mesh of a line graph, generated
 * effect sprites, idle motion, tournament themes, lists built in code, reward chips and
 * notification pips. They are made directly in a world, on a Desk whose frames the test runs, or
 * within a Game, and then judged by geometry, pixels, colours or counts. Layout, scrolling and
 * motion take effect in frames, so the tests run the desk or the game before they look at those.
 */
#include <doctest/doctest.h>

#include "engine/ui/desk.h"
#include "engine/ui/fitter.h"
#include "ui/game.h"
#include "ui/motion/motion_effects.h"
#include "ui/pips/notification_pip.h"
#include "ui/tooltip/reward_tooltip.h"
#include "ui/ui_setup.h"
#include "ui/widgets/chest_opening_vfx.h"
#include "ui/widgets/line_graph.h"
#include "ui/widgets/tournament_ui.h"

using namespace ui;
using doctest::Approx;
using engine::Rect, engine::Vec2;
using Kit = TournamentUi;

TEST_CASE("a line graph draws strokes, joints and the area down to its level") {
  engine::World world;
  auto& graph = world.Create("Graph").Add<UILineGraph>();
  SetSize(graph, {200, 100});
  graph.transform().SetPivot({0, 0});
  graph.areaBaseline = 0.5f;
  // Sets the points and has the mesh built; a quad has four vertices, so the result counts the
  // drawn pieces.
  auto quads = [&](std::vector<Vec2> points) {
    SetPoints(graph, std::move(points));
    return graph.CurrentMesh().vertices.size() / 4;
  };
  CHECK(quads({}) == 0);
  CHECK(quads({{0, 1}}) == 0);
  // Three points make two area quads, two strokes and one joint where the strokes meet.
  CHECK(quads({{0, 0.5f}, {0.5f, 0.5f}, {1, 0.5f}}) == 2 + 2 + 1);
  CHECK(quads({{0.5f, 1}, {0.5f, 1}}) == 1);  // only the area, without width
  CHECK(quads({{0, 1}, {1, 0}}) == 2 + 1);  // its area lies on both sides of the level
  Rect bounds = graph.LocalBounds();
  // The tolerance leaves room for the thickness of the stroke, which may reach beyond the 200 x
  // 100 rectangle.
  CHECK(bounds.width == Approx(200).epsilon(0.02));
  CHECK(bounds.height == Approx(100).epsilon(0.04));
  // The first vertex lies on the level, 0.5 * 100, so the area comes before the stroke in the
  // mesh.
  CHECK(graph.CurrentMesh().vertices[0].position == Vec2{0, 50});
  std::uint32_t number = graph.MeshNumber();
  graph.CurrentMesh();
  // Asking again without a change must not build the mesh anew.
  CHECK(graph.MeshNumber() == number);
  graph.areaColor.a = 0;
  // With a transparent area only the single stroke is left.
  CHECK(graph.CurrentMesh().vertices.size() == 4);
  SetPoints(nullptr, {});
}

TEST_CASE("effect pictures have the shapes that their users count on") {
  using Vfx = ChestOpeningVfx;
  struct {
    engine::Ref<engine::Sprite> sprite;
    int x, y, alpha;
  } cases[] = {
      {Vfx::Dot(), 64, 64, 248},
      {Vfx::Dot(), 0, 64, 0},
      {Vfx::Fade(), 5, 0, 1},
      {Vfx::Fade(), 40, 63, 253},
      {Vfx::Vignette(), 128, 128, 0},
      {Vfx::Vignette(), 0, 0, 255},
      {Vfx::Ring(), 128, 128, 0},
      {Vfx::Ring(), 252, 128, 0},
      {Vfx::Rounded(), 32, 32, 255},
      {Vfx::Rounded(), 0, 32, 255},
      {Vfx::Rounded(), 0, 0, 0},
      {Vfx::RoundedOutline(), 2, 32, 255},
      {Vfx::RoundedOutline(), 3, 32, 0},
      {Vfx::RoundedOutline(), 32, 32, 0},
      {Vfx::Beam(), 32, 0, 245},
      {Vfx::Beam(), 32, 63, 0},
      {Vfx::Rays(), 128, 128, 0},
  };
  for (const auto& [sprite, x, y, alpha] : cases) {
    auto pixels = sprite->texture->Pixels().value();
    CAPTURE(pixels.width);
    CAPTURE(x);
    CAPTURE(y);
    // The probed pixels are full in their first channel even where they are transparent; the shape
    // lies in alpha alone.
    CHECK(pixels.At(x, y)[0] == 255);
    CHECK(int(pixels.At(x, y)[3]) == alpha);
  }
  // The ring is a band: strong at 237, yet clear at the centre and again at 252.
  CHECK(Vfx::Ring()->texture->Pixels()->At(237, 128)[3] > 240);
  CHECK(Vfx::Rounded()->border == engine::Edges{24, 24, 24, 24});
  CHECK(Vfx::Dot() == Vfx::Dot());
}

TEST_CASE("idle elements swell and bob around their place, and go back to it") {
  Desk desk((RegisterUi(),
             "<rect uiBreathe='yes' uiBreathe.period='4'/><rect id='bob' offset='7 3' uiFloat='yes' randomPhase='no' "
             "uiFloat.period='4'/>"));
  auto& breath = desk.Get<UiBreathe>();
  auto& bob = desk.Get<UiFloat>();
  // Brings the clock to one second, whatever the desk has run before. That is a quarter of the
  // period of 4, where a sine peaks, so the bob stands at 3 + 8. Two seconds later it is in the
  // trough, at 3 - 8, while the breath is back at 1: it swells from its normal size and doesn't
  // shrink below it.
  desk.world.RunFrame(1 - desk.world.clock().realTime);
  CHECK(breath.transform().LocalScale().x == Approx(1.04));
  CHECK(bob.transform().AnchoredPosition() == Vec2{7, 11});
  desk.world.RunFrame(2);
  CHECK(breath.transform().LocalScale().x == Approx(1));
  CHECK(bob.transform().AnchoredPosition() == Vec2{7, -5});
  // Switching off restores scale and place at once, without another frame.
  breath.SetEnabled(false);
  bob.SetEnabled(false);
  CHECK(breath.transform().LocalScale().x == 1);
  CHECK(bob.transform().AnchoredPosition() == Vec2{7, 3});
}

TEST_CASE("tournaments have themes by name") {
  // 0.35 * 255 is 89.25, which becomes 59 in hexadecimal.
  CHECK(base::ColorText(TournamentTheme::For("sang").AccentA(0.35f)).starts_with("#FF6B7A59"));
  CHECK(TournamentTheme::For("").Background == TournamentTheme::Hex("3A2C14"));
  // An unknown name gets the accent of "or" instead of failing.
  CHECK(TournamentTheme::For("lune").Accent == TournamentTheme::For("or").Accent);
  CHECK(TournamentTheme::Hex("no colour") == base::Color{0, 0, 0, 0});
}

TEST_CASE("a list that was built in code scrolls, and its buttons work") {
  Desk desk((RegisterUi(), ""), {400, 300});
  engine::SetAssetRoots({"assets", "build/assets"});
  engine::Canvas& canvas = Kit::CreateCanvas(nullptr, "Overlay", 900);
  // Makes a canvas unit one pixel, so that the sizes below follow from the desk's 400 x 300.
  canvas.scaling = engine::Scaling::Pixels;
  engine::ScrollView& scroll = Kit::Scroll(canvas);
  Kit::Stretch(scroll.object(), 10, 20, 30, 40);
  Kit::VList(scroll.content, 5, 1, 2, 3, 4);
  int clicked = -1;
  // Each handler copies i, since a button must remember its own number after the loop has ended.
  for (int i = 0; i < 10; ++i)
    Kit::Size(Kit::NewButton(scroll.content, "", Kit::Surface2, Kit::TextColor, [&clicked, i] { clicked = i; }), -1, -1,
              -1, 60);
  Kit::SetButtonLabel(scroll.content->Child(2), "Trois");
  CHECK(scroll.content->Child(2)->InChildren<engine::Text>()->text == "Trois");
  desk.Run();
  // Stretch takes 10 + 30 from the width and 20 + 40 from the height.
  CHECK(scroll.transform().Size() == Vec2{360, 240});
  // The padding adds 2 + 4 to the height, 651 in all, and takes 1 + 3 from the width of each
  // button, hence 356.
  CHECK(scroll.content->transform().Size() == Vec2{360, 10 * 60 + 9 * 5 + 6});
  CHECK(scroll.content->Child(0)->transform().Size() == Vec2{356, 60});
  // The y axis points up: 260 lies 20 below the upper edge of the view at 280, on the first
  // button. After the wheel has turned, the same spot must hit the second one.
  desk.Click({200, 260});
  CHECK(clicked == 0);
  desk.Wheel({200, 260}, {0, -240});
  desk.Click({200, 260});
  CHECK(clicked == 1);

  Kit::Clear(scroll.content);
  CHECK(scroll.content->ChildCount() == 0);
  Kit::Clear(nullptr);
  Kit::SetButtonLabel(nullptr, "");
}

TEST_CASE("a reward that nobody knows shows its id as a warning") {
  Desk desk((RegisterUi(), ""));
  engine::Object& chip = Kit::RewardChip(desk.root, "moon", false, 48);
  CHECK(chip.InChildren<engine::Text>()->text == "moon");
  CHECK(chip.InChildren<engine::Text>()->color == Kit::Blood);
  engine::Object& known = Kit::RewardChip(desk.root, "rare", true, 48);
  CHECK(known.InChildren<engine::Text>()->color == Kit::TextColor);
  CHECK(known.Get<RewardChipHover>()->isChest);
  desk.Run();
  CHECK(engine::PreferredSize(known).y == 48);
  CHECK(known.Find("Icon")->transform().Size() == Vec2{40, 40});
}

TEST_CASE("a pip that is counted by hand still counts when its page comes back") {
  Game game;
  engine::Object& page = game.AddCanvas().AddChild("Page");
  auto* pip = engine::Spawn<NotificationPip>("elements/pip", page);
  pip->SetCount(3);
  page.SetActive(false);
  // Coming back enables the pip again, which must not reset a count that was set by hand.
  page.SetActive(true);
  CHECK(pip->Count() == 3);
  CHECK(IsActive(pip->body));
}

TEST_CASE("of all pips the last that appeared hops, then another") {
  Game game;
  engine::Object& canvas = game.AddCanvas();
  NotificationPip* pips[] = {engine::Spawn<NotificationPip>("elements/pip", canvas),
                             engine::Spawn<NotificationPip>("elements/pip", canvas)};
  // The counts are set in this order, so pips[1] is the last to appear.
  for (NotificationPip* pip : pips) pip->SetCount(1);
  auto hops = [&](NotificationPip* pip) { return pip->core->transform().AnchoredPosition().y > 0; };
  game.Run(0.2);
  // Doctest can't take && apart, so the inner parentheses turn the condition into one value.
  CHECK((!hops(pips[0]) && hops(pips[1])));
  // A count of zero takes the pip out of the running, and the turn passes to the one that is left.
  pips[1]->SetCount(0);
  game.Run(0.2);
  CHECK(hops(pips[0]));
}
