/*
 * Checks where the tutorial overlay puts its dark, its bubble, its arrows and its click hints. The
 * mask and the bubble placement are tested as plain geometry with numbers that can be worked out
 * by hand. The other tests use Lit, which spawns the real overlay over a running game, and let a
 * few frames pass wherever the overlay has to notice a change by itself.
 */
#include "app/tutorials/newcomer.h"
#include "features/tutorials/click_hint.h"

using namespace features;
using doctest::Approx;
using enum TutorialRidozSide;

namespace {

struct Lit : RunningGame {
  Lit() {
    world().Create("Camera").Add<engine::Camera>();
    engine::Object& canvas = *engine::Spawn("tutorials/overlay");
    overlay = canvas.Get<TutorialOverlay>();
    overlay->ShowTransparentBlocker();
    target = &overlay->overlayRoot->AddChild("Target");
    SetSize(target, {400, 250});
  }
  Object* Mark(std::string_view name) { return overlay->object().FindDeep(name); }

  TutorialOverlay* overlay;
  Object* target;
};

}  // namespace

TEST_CASE("the dark is cut around its holes, and lets pointers through only there") {
  engine::World world;
  auto& mask = world.Create("Mask").Add<TutorialHoleMask>();
  SetSize(mask, {100, 100});
  // The count is of quads with four vertices each. The mask spans -50 to 50, and the edges of the
  // holes cut it into a grid whose hole cells are left out. One inner hole gives 3 x 3 - 1 = 8;
  // the hole from 40 to 90 is clipped at 50 and gives 2 x 2 - 1 = 3. Edges 0.0005 apart count as
  // one, so two neighbours give 4 x 3 - 2 = 10.
  const std::pair<std::vector<Rect>, std::size_t> quads[] = {
      {{}, 1}, {{{40, 40, 50, 50}}, 3}, {{{0, 0, 10, 10}, {10.0005f, 0, 10, 10}}, 10}, {{{0, 0, 10, 10}}, 8}};
  for (const auto& [holes, count] : quads) {
    mask.SetHoles(holes);
    CHECK(mask.CurrentMesh().vertices.size() == count * 4);
  }
  // The last hole set spans 0 to 10. Its lower edges belong to the hole, while x = 10 is already
  // dark.
  CHECK_FALSE(mask.IsHit({0, 0}));
  CHECK(mask.IsHit({10, 5}));
}

TEST_CASE("a bubble stands beside its hole, or where it covers least") {
  const BubblePlacement bubble{{0, 0, 2000, 1000}, {400, 200}};
  auto is = [](BubblePlace place, Vec2 center, TutorialRidozSide side) {
    return place.center == center && place.side == side;
  };
  const Rect middle{900, 450, 100, 100};
  // A gap of 24 and half the bubble's width separate the hole from the bubble's centre: 1000 + 24
  // + 200 = 1224. Near the right edge it changes sides: 1900 - 24 - 200 = 1676.
  CHECK(is(bubble.Beside(middle, {}, true), {1224, 500}, Right));
  CHECK(is(bubble.Beside({1900, 450, 100, 100}, {}, true), {1676, 500}, Left));
  // Shifted up by 500, the centre would be at 1000. It is held at 900, where the bubble touches
  // the top, or 80 lower when the last argument is true.
  CHECK(bubble.Beside(middle, {0, 500}, true).center.y == 820);
  CHECK(bubble.Beside(middle, {0, 500}, false).center.y == 900);

  CHECK(is(bubble.Best(middle, {}, {}), {1224, 500}, Right));
  CHECK(is(bubble.Best(middle, {}, std::array{Rect{1010, 0, 990, 1000}}), {676, 500}, Left));
  // Only 300 is free on either side of this hole, less than the bubble's 400. It is pushed against
  // the screen's edge, 2000 - 200 = 1800, and overlaps the hole by 100.
  CHECK(is(bubble.Best({300, 150, 1400, 700}, {}, {}), {1800, 500}, Right));
  CHECK(is(bubble.Best({1500, 880, 100, 100}, {}, {}), {1550, 756}, Left));  // at the top: below comes first
}

TEST_CASE("a bubble finds the last free room, with its narrator on the other side") {
  const BubblePlacement bubble{{0, 0, 2000, 1000}, {400, 200}};
  // What stays free is x 1500 to 2000 for y 260 to 620, and above that a column exactly 400 wide,
  // so the bubble must travel far from its wish at x = 300.
  const Rect kept[] = {{0, 0, 1500, 1000}, {1500, 620, 100, 380}, {1500, 0, 500, 260}};
  BubblePlace place = bubble.Near({300, 500}, Left, kept);
  CHECK(place.covered == 0);
  CHECK(place.side == Right);
  CHECK(bubble.Best({0, 0, 100, 100}, {}, kept).covered == 0);
}

TEST_CASE("an enlarged bubble gets smaller before it hides something") {
  Lit lit;
  lit.overlay->bubbleScale = 1.35f;
  auto scale = [&] { return lit.overlay->hintBubble->transform().LocalScale().x; };
  lit.overlay->ShowMessageOnly("Here", true, {0.5f, 0.5f});
  CHECK(scale() == Approx(1.35f));
  Rect screen = lit.overlay->overlayRoot->transform().Rect();
  // Leaves a strip 800 wide. The bubble may give up its enlargement to fit there, but doesn't go
  // below its normal size.
  lit.overlay->SetBubbleAvoidRects(std::array{Rect{screen.x, screen.y, screen.width - 800, screen.height}});
  CHECK(scale() < 1.2f);
  CHECK(scale() >= 1);

  lit.overlay->SetBubbleAvoidRects({});
  SetSize(lit.target, {screen.width - 1300, screen.height});
  lit.overlay->ShowAtUI(lit.target, 0, false, "Here", true);
  CHECK(scale() < 1.2f);
  SetSize(lit.target, {100, 100});
  // Nothing is shown anew here: the overlay must notice the target's new size while running.
  lit.Run(0.1);
  CHECK(scale() == Approx(1.35f));  // there is room again
}

TEST_CASE("a key goes on with the words, but not from under a window") {
  Lit lit;
  int steps = 0;
  lit.overlay->OnContinueClicked.Connect([&] { ++steps; });
  lit.overlay->ShowFullscreenMessage("Here", true);
  engine::Object& window = *engine::Spawn("UI/LorePopup");
  lit.Do("key Enter; key Space");
  CHECK(steps == 0);
  window.SetActive(false);
  lit.Do("key Enter; key Space");
  CHECK(steps == 2);
}

TEST_CASE("the spotlight follows its target with hole, stars and arrows") {
  Lit lit;
  TutorialOverlay& overlay = *lit.overlay;
  const Rect extras[] = {{-800, 0, 50, 50}, {-700, 0, 50, 50}};
  // The flags belong to the extra holes in order. With just one given, the second hole gets no
  // ring at all.
  overlay.SetAdditionalHoles(extras, {true});
  overlay.SetAdditionalArrows(extras);
  overlay.ShowAtUI(lit.target, 0, false, "Here", true);
  CHECK(overlay.holeMask->Holes().size() == 3);
  CHECK(lit.Mark("StarTopLeft")->transform().AnchoredPosition().x == Approx(-20));
  CHECK(IsActive(lit.Mark("Ring_extra0")));
  CHECK_FALSE(lit.Mark("Ring_extra1"));
  CHECK_FALSE(IsActive(lit.Mark("Arrow")));
  CHECK(IsActive(lit.Mark("Arrow_extra1")));

  overlay.SetAdditionalArrows(std::span(extras, 1));
  // The last argument replaces the target's width by 120, and its zero keeps the height of 250.
  // With the target moved to x = 100 and a padding of 10, the hole starts at 100 - 60 - 10 = 30
  // and is 250 + 20 = 270 high.
  overlay.ShowAtUI(lit.target, 10, false, "Here", true, {}, {120, 0});
  SetPosition(lit.target, {100, 0});
  lit.Run(0.1);
  CHECK(overlay.holeMask->Holes()[0].x == Approx(30));
  CHECK(overlay.holeMask->Holes()[0].height == Approx(270));
  CHECK_FALSE(IsActive(lit.Mark("Arrow_extra1")));

  // Without a mask the dark is made of slabs. The left one reaches from the screen's edge at -960
  // to the hole at 30, hence 990.
  overlay.holeMask = nullptr;
  overlay.leftSlab = &overlay.overlayRoot->AddChild("Slab").Add<Picture>();
  lit.Run(0.1);
  CHECK(overlay.leftSlab->transform().Size().x == Approx(990));

  overlay.ShowAtUI(nullptr, 0, false, "Nowhere", false);
  CHECK(overlay.Mode() == TutorialOverlay::TargetMode::Fullscreen);
  CHECK(overlay.fullScreenBlocker->color.a > 0.5f);
}

TEST_CASE("a free arrow puts its tip on a point of the world, and its size doesn't last") {
  Lit lit;
  // Showing it twice would reveal a scale or an offset that adds up.
  for (int twice = 0; twice < 2; ++twice)
    lit.overlay->ShowMessageWithWorldArrow("There", false, {}, {}, {30, 40}, {}, 1.5f);
  CHECK(lit.Mark("Arrow")->transform().LocalScale().x == 1.5f);
  CHECK(lit.overlay->overlayRoot->Get<SpotlightArrows>()->Tip().Length() < 0.01f);
  lit.overlay->ShowMessageOnly("Words", false, {});
  CHECK(lit.Mark("Arrow")->transform().LocalScale().x == 1);
}

TEST_CASE("a thing carries one click hint, which hops a little") {
  Lit lit;
  ClickHint* hint = ClickHint::AttachUI(lit.target, 50, {1, 1}, {0, 10});
  REQUIRE(hint);
  // The second call gets the existing hint back, even though it asks for another size.
  CHECK(ClickHint::AttachUI(lit.target, 80, {}, {}) == hint);
  float highest = 0;
  for (int frame = 0; frame < 50; ++frame) {
    lit.Run(lit.step);
    highest = std::max(highest, hint->transform().AnchoredPosition().y);
  }
  // The hint rests at its offset of 10 and rises about 9 above it. Frames may miss the exact peak,
  // hence the tolerance.
  CHECK(highest == Approx(19).epsilon(0.02));

  Object& thing = lit.world().Create("Thing");
  SetScale(thing, 4);
  ClickHint::AttachWorld(thing, {}, 1, {}, 0);
  ClickHint* moved = ClickHint::AttachWorld(thing, {2, 3}, 2, {}, 0);
  CHECK(thing.ChildCount() == 1);
  CHECK(moved->transform().Position() == base::Vec3{2, 3});
  // The parent is four times as large, yet the hint must measure 2 in the world, so its own scale
  // has to make up for the parent's.
  CHECK(moved->transform().Scale().x * ClickHint::PlusSprite()->WorldSize().x == Approx(2));
}
