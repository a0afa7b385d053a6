/*
 * Opens tooltips on a canvas and checks where they lie, what they show and what closes them.
 * Explained spawns the TooltipManager in a game and makes elements that pointers can hit. Content
 * reaches the manager directly or through a HistoryTooltipTrigger, which answers to hovering,
 * tapping or a long press; rich content appears in a RichTooltipView, simple text in the manager's
 * own panel. Visibility, blockers and the mark of an action preview are state of that one manager,
 * so the steps within a case build on one another.
 */
#include <doctest/doctest.h>

#include "base/log.h"
#include "ui/game.h"
#include "ui/notice/on_screen.h"
#include "ui/tooltip/history_tooltip_trigger.h"
#include "ui/tooltip/rich_tooltip_view.h"
#include "ui/tooltip/tooltip_manager.h"

using namespace ui;
using base::Vec2;
using engine::DeviceEvent, engine::Object;

namespace {

struct Explained : Game {
  Object& canvas = AddCanvas();
  TooltipManager* tooltips;

  Explained() {
    tooltips = engine::Spawn<TooltipManager>("UI/Tooltips");
    // Lets the manager live through a frame before a case uses it.
    Run();
  }
  // A square of 100 around the place, that pointers hit.
  Object& Element(Vec2 place) {
    Object& element = canvas.AddChild("Element");
    element.Add<engine::Picture>();
    element.transform().SetPosition(place);
    return element;
  }
  // Searches the world at each call and may find nothing, which is why the first case requires a
  // result before using it.
  RichTooltipView* Rich() { return world.Find<RichTooltipView>(); }
  static base::Rect Box(engine::Component& component) {
    // Corners 0 and 2 are taken as lower left and upper right, which holds only for a box that
    // isn't turned.
    auto corners = component.transform().Corners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
  }
};

RichTooltipContent Content(const std::string& title) {
  RichTooltipContent content;
  content.Title = title;
  content.Lines = {{nullptr, {}, "une ligne"}, {nullptr, {}, "une autre"}};
  return content;
}

}  // namespace

TEST_CASE("a tooltip opens towards the middle of the screen, and stays on it") {
  Explained screen;
  // The side is 1 for a tooltip above its anchor, -1 for one below and 0 for one beside it. With
  // forceAbove it must go above even near the upper edge.
  struct Case {
    Vec2 anchor;
    int side;
    bool forceAbove = false;
  };
  // The screen is 1920 by 1080 with y growing upwards. Anchors low on it want the tooltip above,
  // high ones below, and those at middle height beside them.
  for (auto [anchor, side, forceAbove] : {Case{{960, 540}, 0},
                                          {{100, 600}, 0},
                                          {{1800, 500}, 0},
                                          {{900, 100}, 1},
                                          {{900, 1000}, -1},
                                          {{900, 1000}, 1, true},
                                          {{0, 0}, 1},
                                          {{1920, 1080}, -1},
                                          {{200, 60}, 1},
                                          {{1720, 1030}, -1}}) {
    CAPTURE(anchor.x);
    screen.tooltips->ShowRich(Content("Titre"), {anchor.x, anchor.y}, forceAbove);
    REQUIRE(screen.Rich());
    base::Rect box = screen.Box(*screen.Rich());
    // The tenth allows for rounding, here and at the other three edges.
    CHECK(box.x >= -0.1f);
    CHECK(box.y >= -0.1f);
    CHECK(box.Right() <= 1920.1f);
    CHECK(box.Top() <= 1080.1f);
    // A tooltip beside its anchor has no pointer.
    CHECK(screen.Rich()->pointer->IsActive() == (side != 0));
    bool isInCorner = anchor.x == 0 || anchor.x == 1920;  // where the pointer ends before the round edge
    if (side != 0 && !isInCorner) CHECK(screen.Rich()->pointer->transform().Position().x == doctest::Approx(anchor.x));
    // Keeping the box on the screen goes before keeping the distance. At y = 1000 only 80 are left
    // above the anchor, so a forced tooltip may have to be pushed back over it.
    if (forceAbove || isInCorner) continue;
    // Left of the middle the box lies to the right, so an anchor at 100 gives a left edge at 110.
    // From 960 on it lies to the left, with its right edge at 950.
    if (side == 0) CHECK((anchor.x < 960 ? box.x - anchor.x : anchor.x - box.Right()) == doctest::Approx(10));
    // For an anchor at y = 100 the box begins at 128.
    if (side == 1)
      CHECK(box.y - anchor.y == doctest::Approx(10 + 18));  // with room for the pointer, 1.5 times as large
    // The same distance downwards: for an anchor at y = 1000 the box ends at 972.
    if (side == -1) CHECK(anchor.y - box.Top() == doctest::Approx(10 + 18));
  }
}

TEST_CASE("a tooltip leaves the element free that it explains") {
  Explained screen;
  for (Vec2 place : {Vec2{960, 900}, {960, 150}, {200, 560}, {1700, 500}}) {
    CAPTURE(place.x);
    Object& element = screen.Element(place);
    // Passes the element's whole rectangle instead of a point, so the tooltip has to keep clear of
    // all of it.
    screen.tooltips->ShowRich(Content("Titre"), OnScreen(element));
    base::Rect box = screen.Box(*screen.Rich()), explained = OnScreen(element);
    // Two boxes are apart as soon as they are apart in one direction, so lying beside, above or
    // below will each do.
    bool isBeside = box.x >= explained.Right() || box.Right() <= explained.x;
    CHECK((isBeside || box.y >= explained.Top() || box.Top() <= explained.y));
  }
}

TEST_CASE("a tooltip shows what it was given last, and hides what is missing") {
  Explained screen;
  RichTooltipContent first = Content("Un");
  // A glow moves the title from the plain text to the neon one, and only one of the two may be
  // active.
  first.TitleGlow = base::Color{1, 0, 0, 1};
  first.TitleSize = 14;
  first.Footer = {"a", "b"};
  screen.tooltips->ShowRich(first, {960, 540});
  RichTooltipView& view = *screen.Rich();
  CHECK_FALSE(view.title->object().IsActive());
  CHECK(view.titleNeon->text == "Un");
  CHECK(view.titleNeon->size == 12);
  // The glow colour is lightened for the letters, as by mixing in 0.65 of white: 0 becomes 0.65.
  CHECK(view.titleNeon->color == base::Color{1, 0.65f, 0.65f, 1});
  CHECK(view.footer->text == "a\nb");
  CHECK(view.linesParent->ChildCount() == 3);  // with the pattern of a line
  CHECK_FALSE(view.chipsRow->IsActive());
  CHECK_FALSE(view.noteBlock->IsActive());
  // These lines have no icon, so they show a dot instead.
  CHECK(view.linesParent->Child(1)->Find("Dot")->IsActive());

  // Gives less than the first, so that whatever it lacks must vanish from the same view, which is
  // used again.
  RichTooltipContent second;
  second.Title = "Deux";
  second.Rows = {{"Base", "2", {1, 0, 0, 1}}};
  screen.tooltips->ShowRich(second, {960, 540});
  CHECK(screen.Rich() == &view);
  CHECK(view.title->text == "Deux");
  CHECK_FALSE(view.titleNeon->object().IsActive());
  CHECK_FALSE(view.linesBlock->IsActive());
  CHECK_FALSE(view.footer->object().IsActive());
  // The pattern and one row.
  CHECK(view.rowsParent->ChildCount() == 2);
}

TEST_CASE("a simple tooltip holds a text, icons or effects") {
  Explained screen;
  SimpleTooltip& panel = *screen.tooltips->tooltipPanel;
  CHECK_FALSE(screen.tooltips->IsVisible());
  screen.tooltips->ShowSpellTooltip("Banane", "Tue.", {960, 540});
  float low = panel.transform().Size().y;
  CHECK(panel.tooltipTitle->text == "Banane");
  CHECK_FALSE(panel.tooltipIconsParent->IsActive());
  screen.tooltips->ShowSpellTooltip(
      "Banane", "Tue l'unité au centre et immobilise les 8 cases autour, encore et encore.", {960, 540});
  // The longer text wraps, and the panel must grow with it.
  CHECK(panel.transform().Size().y > low + 20);

  std::vector<OverflowEffectInfo> effects{{nullptr, {}, "Gel", "Ne bouge pas"}, {nullptr, {}, "Silence", ""}};
  // An empty title is replaced by the usual one for effects.
  screen.tooltips->ShowOverflowEffectsTooltip("", effects, {960, 540});
  CHECK(panel.tooltipTitle->text == "Autres effets");
  auto rows = panel.tooltipIconsParent->AllInChildren<engine::Text>();
  REQUIRE(rows.size() == 2);
  CHECK(rows[0]->text == "<b>Gel</b> — Ne bouge pas");
  // Without a description the dash goes too.
  CHECK(rows[1]->text == "<b>Silence</b>");

  screen.tooltips->ShowOverflowTooltip("Sorts", {}, {960, 540});
  // An empty list hides the parent that the effects before had made visible.
  CHECK_FALSE(panel.tooltipIconsParent->IsActive());
}

TEST_CASE("an open window keeps tooltips away") {
  Explained screen;
  Object& window = screen.world.Create("Window");
  // A registered window blocks only while it is active, so the first tooltip can still open.
  window.SetActive(false);
  screen.tooltips->RegisterBlocker(window);
  // Registering twice counts once: the single UnregisterBlocker below frees the tooltips again.
  screen.tooltips->RegisterBlocker(window);
  screen.tooltips->ShowRich(Content("Titre"), {960, 540});
  CHECK(screen.tooltips->RichVisible());
  window.SetActive(true);
  // The manager notices the opened window when a frame runs, and closes what is showing.
  screen.Run();
  CHECK_FALSE(screen.tooltips->IsVisible());
  screen.tooltips->ShowSpellTooltip("Banane", "", {960, 540});
  CHECK_FALSE(screen.tooltips->IsVisible());
  screen.tooltips->UnregisterBlocker(window);
  // The window is still active here, so it is the unregistering that ends the block.
  CHECK_FALSE(screen.tooltips->IsBlocked());
}

TEST_CASE("the preview of an action closes only its own tooltip") {
  Explained screen;
  screen.tooltips->ShowSpellTooltip("Banane", "", {960, 540});
  screen.tooltips->HideIfActionPreview();
  CHECK(screen.tooltips->IsVisible());
  // Marks the open tooltip as belonging to the preview. Without this mark HideIfActionPreview has
  // just left it open.
  screen.tooltips->SetActionPreviewSource();
  screen.tooltips->HideIfActionPreview();
  CHECK_FALSE(screen.tooltips->IsVisible());
}

TEST_CASE("with a mouse, a tooltip shows while the mouse is over its element") {
  Explained screen;
  auto& trigger = screen.Element({400, 300}).Add<HistoryTooltipTrigger>();
  auto& button = screen.Element({900, 300}).Add<engine::Button>();
  int clicks = 0, entered = 0;
  button.clicked.Connect([&] { ++clicks; });
  // Clicks on the trigger are passed to the button. The mouse never goes near the button at x =
  // 900, so the click counted below can only have come this way.
  trigger.SetForwardClickTarget(button);
  trigger.onHoverEnter = [&] { ++entered; };
  trigger.SetupRich("Titre", "Texte", [] { return Content("Riche"); });
  screen.Point(DeviceEvent::Move, {400, 300});
  CHECK(screen.tooltips->RichVisible());
  CHECK(entered == 1);
  screen.Point(DeviceEvent::Down, {400, 300});
  screen.Point(DeviceEvent::Up, {400, 300});
  CHECK(clicks == 1);
  CHECK(screen.tooltips->RichVisible());
  // The element reaches from x = 350 to 450, so 600 is outside it.
  screen.Point(DeviceEvent::Move, {600, 300});
  CHECK_FALSE(screen.tooltips->IsVisible());

  // When the content can't be made, the error is logged and the simple title and text serve
  // instead.
  trigger.SetupRich("Titre", "Texte",
                    []() -> std::optional<RichTooltipContent> { throw std::runtime_error("no such spell"); });
  base::LogCapture log;
  screen.Point(DeviceEvent::Move, {400, 300});
  CHECK(log.Has("no such spell"));
  CHECK(screen.tooltips->tooltipPanel->tooltipTitle->text == "Titre");
  trigger.object().SetActive(false);  // as a window does that Escape closes
  CHECK_FALSE(screen.tooltips->IsVisible());
}

TEST_CASE("on a phone, a tap or a long press opens a tooltip, and a tap elsewhere closes it") {
  // Set before the screen is built, so that everything on it starts out on a phone.
  engine::SetPhone(true);
  Explained screen;
  auto& plain = screen.Element({400, 300}).Add<HistoryTooltipTrigger>();
  plain.Setup("Simple", "");
  int told = 0;
  // Both callbacks share one counter, which must stay at zero.
  plain.onHoverEnter = plain.onHoverExit = [&] { ++told; };
  Object& control = screen.Element({900, 300});
  auto& button = control.Add<engine::Button>();
  int clicks = 0;
  button.clicked.Connect([&] { ++clicks; });
  control.Add<HistoryTooltipTrigger>().Setup("Bouton", "");

  // Presses, holds for the given time and releases, then tells whether a tooltip is open after the
  // release.
  auto tap = [&](Vec2 place, double seconds = 0) {
    screen.Point(DeviceEvent::Down, place, 0);
    screen.Run(seconds);
    screen.Point(DeviceEvent::Up, place, 0);
    return screen.tooltips->IsVisible();
  };
  Object& badge = screen.canvas.AddChild("Badge");  // all that can be hit of it lies deeper
  badge.Add<HistoryTooltipTrigger>().Setup("Effet", "");
  // Keeps its place at x = 650 under the new parent. The finger hits this child, and the trigger
  // has to be found on the badge above it.
  screen.Element({650, 300}).SetParent(&badge, Object::Keep::World);
  // On either element a tap opens, a second closes, a third opens again, and one far away closes.
  for (Vec2 place : {Vec2{400, 300}, {650, 300}}) {
    CHECK(tap(place));
    CHECK_FALSE(tap(place));
    CHECK(tap(place));
    CHECK_FALSE(tap({1500, 900}));
  }
  CHECK(told == 0);  // nothing hovers

  // Held for 0.3 seconds the button is clicked. Held for 0.7 it opens the tooltip and the click is
  // left out, so clicks stays at 1.
  CHECK_FALSE(tap({900, 300}, 0.3));
  CHECK(clicks == 1);
  CHECK(tap({900, 300}, 0.7));
  CHECK(clicks == 1);
  CHECK_FALSE(tap({900, 300}));  // closes it and acts
  CHECK(clicks == 2);

  screen.Point(DeviceEvent::Down, {900, 300}, 0);
  // Moving by 30 ends the long press, although x = 930 is still on the element, which reaches to
  // 950.
  screen.Point(DeviceEvent::Move, {930, 300}, 0);
  screen.Run(1);
  CHECK_FALSE(screen.tooltips->IsVisible());
  screen.Point(DeviceEvent::Up, {930, 300}, 0);

  screen.Point(DeviceEvent::Down, {900, 300}, 0);
  screen.Run(0.7);
  CHECK(screen.tooltips->IsVisible());
  // A second finger closes the tooltip as soon as it touches elsewhere, while the first still
  // holds the button.
  screen.Point(DeviceEvent::Down, {1200, 700}, 1);
  CHECK_FALSE(screen.tooltips->IsVisible());
}
