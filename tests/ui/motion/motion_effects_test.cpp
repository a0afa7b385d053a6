#include <doctest/doctest.h>

#include "ui/game.h"
#include "ui/motion/motion_effects.h"

using namespace ui;
using base::Vec2;
using doctest::Approx;

namespace {

struct Moving : Game {
  engine::Object& canvas = AddCanvas();
  engine::Object& frame = canvas.AddChild("Frame");  // 200 wide
  Moving() { frame.transform().SetSizeDelta({200, 100}); }
  engine::Object& Element(Vec2 size = {40, 40}) {
    engine::Object& element = frame.AddChild("Element");
    element.transform().SetSizeDelta(size);
    element.Add<engine::Picture>();
    return element;
  }
  // Frames reach exactly these real times.
  void At(double time) { world.RunFrame(time - world.clock().realTime); }
};

float AlphaOf(engine::Object& object) { return object.Get<engine::Graphic>()->color.a; }
float ScaleOf(engine::Object& object) { return object.transform().LocalScale().x; }
float AngleOf(engine::Object& object) { return object.transform().LocalRotation().z; }

}  // namespace

TEST_CASE("elements move by the clock") {
  Moving screen;
  engine::Object &pulse = screen.Element(), &bob = screen.Element(), &shake = screen.Element(),
                 &shine = screen.Element(), &spin = screen.Element(), &twinkle = screen.Element(),
                 &dot = screen.Element();
  SetAlpha(engine::Ref<engine::Graphic>(pulse.Get<engine::Graphic>()), 0.5f);
  pulse.Add<UiPulse>();
  bob.transform().SetAnchoredPosition({10, 20});
  bob.Add<UiBob>().tilt = 4;
  shake.Add<UiShake>();
  shine.Add<UiShine>();
  spin.Add<UiSpin>();
  twinkle.Add<UiTwinkle>();
  dot.AddChild("Ring").Add<engine::Picture>();
  engine::Object& live = screen.frame.AddChild("Live");
  live.SetActive(false);
  live.Add<LiveDotPulse>().ring = dot.Child(0);
  live.SetActive(true);
  screen.world.RunFrame(0);

  CHECK(ScaleOf(pulse) == Approx(1));
  CHECK(AlphaOf(pulse) == Approx(0.425));
  CHECK(bob.transform().AnchoredPosition() == Vec2{10, 23});
  CHECK(AngleOf(bob) == Approx(-2));
  CHECK(shine.transform().AnchoredPosition().x == Approx(-40));
  CHECK(ScaleOf(twinkle) == Approx(0.4));
  CHECK(AlphaOf(twinkle) == Approx(0));
  CHECK(AlphaOf(*dot.Child(0)) == Approx(0.9));

  screen.At(0.6);
  CHECK(ScaleOf(pulse) == Approx(1.05));
  CHECK(AlphaOf(pulse) == Approx(0.5));
  CHECK(AngleOf(spin) == Approx(-3.6));
  screen.At(0.9);
  CHECK(ScaleOf(*dot.Child(0)) == Approx(2.2));
  CHECK(AlphaOf(*dot.Child(0)) == Approx(0.45));
  screen.At(1.1);
  CHECK(ScaleOf(twinkle) == Approx(1));
  CHECK(AngleOf(twinkle) == Approx(22.5));
  screen.At(1.2);
  CHECK(shine.transform().AnchoredPosition().x == Approx(240));
  screen.At(2.3);
  CHECK(AngleOf(shake) == 0);
  screen.At(2.4);
  CHECK(AngleOf(shake) == Approx(2.48).epsilon(0.01));
}

TEST_CASE("lights follow each other") {
  Moving screen;
  auto& chevrons = screen.frame.Add<UiChevrons>();
  auto& arcane = screen.frame.Add<ArcaneFrame>();
  for (int i = 0; i < 2; ++i) {
    chevrons.chevrons.push_back(screen.Element().Get<engine::Picture>());
    arcane.orbs.push_back(screen.Element().Get<engine::Picture>());
  }
  arcane.runes = screen.Element();
  screen.world.RunFrame(0);
  CHECK(arcane.orbs[0]->color.a == Approx(1));
  CHECK(ScaleOf(arcane.orbs[0]->object()) == Approx(1.06));
  CHECK(arcane.orbs[1]->color.a == Approx(0.6625));
  CHECK(ScaleOf(arcane.orbs[1]->object()) == Approx(0.955));
  screen.At(1);
  float first = chevrons.chevrons[0]->color.a;
  screen.At(1.15);
  CHECK(chevrons.chevrons[1]->color.a == Approx(first));
  screen.At(12);
  CHECK(AngleOf(*arcane.runes) == Approx(-90));
}

TEST_CASE("only smoke holds its breath while the game is paused") {
  Moving screen;
  engine::Object& smoke = screen.Element();
  smoke.AddChild("Puff").Add<engine::Picture>();
  smoke.Add<SmokeScrollEffect>();
  engine::Object& spin = screen.Element();
  spin.Add<UiSpin>();
  screen.Run(1.5);  // the deepest breath out
  CHECK(AlphaOf(smoke) == Approx(0.85));
  CHECK(AlphaOf(*smoke.Child(0)) == Approx(0.85));
  engine::SetTimeScale(0);
  float angle = AngleOf(spin);
  screen.Run(0.7);
  CHECK(AlphaOf(smoke) == Approx(0.85));
  CHECK(AngleOf(spin) != angle);
  engine::SetTimeScale(1);
}
