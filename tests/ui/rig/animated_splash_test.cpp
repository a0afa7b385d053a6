/*
 * Tests the skeleton that stands in for a still splash picture when its skin has moving art.
 * Gallery puts a clickable picture on a canvas; Refresh then hides the picture and shows the
 * skeleton in its place. Later frames carry the picture's colour, size and sprite over to the
 * skeleton, and clicks have to reach both the art and the button.
 */
#include <doctest/doctest.h>

#include "engine/ui/button.h"
#include "ui/game.h"
#include "ui/rig/animated_splash.h"

using namespace ui;
using doctest::Approx;
using engine::Picture, engine::SkeletonGraphic;

namespace {

struct Gallery : Game {
  Picture* splash;
  int clicks = 0;
  Gallery() {
    splash = &AddCanvas().AddChild("Splash").Add<Picture>();
    splash->transform().SetSizeDelta({600, 900});
    splash->keepsAspect = true;
    splash->object().Add<engine::Button>().clicked.Connect([this] { ++clicks; });
    Set("primordialNarkuss");
  }
  // Enables the picture again, because moving art has switched it off.
  void Set(const std::string& skin) {
    splash->sprite = engine::Load<engine::Sprite>("splash/" + skin);
    splash->SetEnabled(true);
  }
  // Inactive objects are included, since the skeleton's object is switched off while a still skin
  // shows.
  SkeletonGraphic& Skeleton() { return *splash->object().InChildren<SkeletonGraphic>(engine::Inactive::Include); }
  AnimatedSplash& Splash() { return *splash->object().InChildren<AnimatedSplash>(engine::Inactive::Include); }
  void Click() {
    Point(engine::DeviceEvent::Down, {960, 540});
    Point(engine::DeviceEvent::Up, {960, 540});
  }
};

}  // namespace

TEST_CASE("moving splash art stands in its picture's place") {
  Gallery screen;
  AnimatedSplash::Refresh(screen.splash);
  CHECK_FALSE(screen.splash->IsEnabled());
  SkeletonGraphic& skeleton = screen.Skeleton();
  CHECK(skeleton.Animation() == "idle_special");
  // The width decides here: 600 gives 0.6, and 300 further down gives 0.3 although the height
  // stays at 900.
  CHECK(skeleton.transform().LocalScale().x == Approx(0.6));
  CHECK(skeleton.transform().LocalScale().y == Approx(0.6));
  screen.Run(2);
  CHECK(skeleton.Animation() == "idle");
  AnimatedSplash::Refresh(screen.splash);  // the same skin again is nothing new
  CHECK(skeleton.Animation() == "idle");

  screen.splash->color.a = 0.3f;
  screen.splash->transform().SetSizeDelta({300, 900});
  screen.Run();
  CHECK(skeleton.color.a == 0.3f);
  CHECK(skeleton.transform().LocalScale().y == Approx(0.3));

  screen.Set("ClassicWakz");  // which doesn't move
  // No Refresh is needed: a frame is enough to notice the still skin and give the picture its
  // place back.
  screen.Run();
  CHECK(screen.splash->IsEnabled());
  CHECK_FALSE(screen.Splash().object().IsActive());
  screen.Set("roiPrimordial");
  // The last argument leaves out the opening special. The skeleton found at the start is used
  // again for the new skin, so the reference still holds.
  AnimatedSplash::Refresh(screen.splash, 0, 0, false);
  CHECK(skeleton.Animation() == "idle");
}

TEST_CASE("a click makes splash art do its special, and still reaches the button below") {
  Gallery screen;
  AnimatedSplash::Refresh(screen.splash, 0, 0, false);
  screen.Click();
  CHECK(screen.Skeleton().Animation() == "idle_special");
  CHECK(screen.clicks == 1);
  screen.Run(2);

  AnimatedSplash::SetInteractive(screen.splash, false);
  engine::PointerEvent event;
  event.position = {960, 540};
  // Even with interaction off, a click handed over directly starts the special, provided that its
  // position lies on the art.
  CHECK(AnimatedSplash::ClickAt(screen.splash, event));
  CHECK(screen.Splash().SpecialPlaying());
  event.position = {10, 10};
  CHECK_FALSE(AnimatedSplash::ClickAt(screen.splash, event));
}

TEST_CASE("some splash art does its special by itself, every few seconds") {
  Gallery screen;
  AnimatedSplash::Refresh(screen.splash, 8, 5);
  screen.Run(7.8);
  CHECK(screen.Skeleton().Animation() == "idle");
  screen.Click();
  // Art that moves by itself doesn't answer the click, but the button does. The special comes in
  // its own time, between 7.8 and 8.2 s.
  CHECK(screen.Skeleton().Animation() == "idle");
  CHECK(screen.clicks == 1);
  screen.Run(0.4);
  CHECK(screen.Skeleton().Animation() == "idle_special");
}
