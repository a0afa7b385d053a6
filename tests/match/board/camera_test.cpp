/*
 * Checks how the camera picks its view from the shape of the screen, the limits of the map, the
 * phase of planning and the player's scrolling and keys. The first two tests call plain
 * calculations. The others spawn a camera in a table's world, run a frame and then compare the
 * controller's target with its default view. Screen and device input are shared by the whole
 * program, so a test that changes them has to put them back.
 */
#include "engine/graphics/camera.h"
#include "engine/assets/template.h"
#include "engine/ui/devices.h"
#include "engine/ui/pointers.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/table.h"

using namespace match;
using base::Rect, base::Vec2, doctest::Approx;

TEST_CASE("narrow screens show more height") {
  CameraAdaptateurSpriteWorld adapter;
  struct {
    // Two straight lines meet at 1.7778. Wider than that, z rises by about 4.09 for each unit of
    // aspect: 2 gives -10 + 0.2222 * 4.09 = -9.091. Narrower, the steeper line goes on below
    // 0.5625, so 0.5 isn't clamped.
    float aspect, z, size;
  } cases[] = {
      {1.7778f, -10, 8}, {0.5625f, -30, 12}, {2, -9.091f, 7.455f}, {4, -0.909f, 2.545f}, {0.5f, -31.029f, 12.206f}};
  for (auto [aspect, z, size] : cases) {
    CAPTURE(aspect);
    CHECK(adapter.EvaluateZ(aspect) == Approx(z).epsilon(0.001));
    CHECK(adapter.EvaluateOrthoSize(aspect) == Approx(size).epsilon(0.001));
  }
}

TEST_CASE("the view stays at the board") {
  // Size is half the height of the view, and the width follows from the aspect. At size 2 and
  // aspect 2 the view reaches 4 to the side and 2 up, so its centre stops at 10 - 4 = 6 and 5 - 2
  // = 3.
  CameraLimits limits{.map = Rect{-10, -5, 20, 10}, .room = {}};
  CHECK(limits.Clamp({{100, 100}, 2}, 2).center == Vec2{6, 3});
  CHECK(limits.Clamp({{100, 100}, 8}, 2).center == Vec2{5, 2.5f});  // the whole map is seen: a quarter of its size
  limits.room = Rect{-8, -4, 16, 8};
  // The room is 8 high and 16 wide, which at aspect 2 allows a size of 4 both ways. The view then
  // fills the room exactly and can't leave its centre.
  CameraView inside = limits.Clamp({{100, 100}, 8}, 2);
  CHECK(inside.size == 4);
  CHECK(inside.center == Vec2{0, 0});
}

TEST_CASE("on phones a small board is seen from nearer, as far as it fits between the panels") {
  Table table;
  engine::Object* camera = engine::Spawn("match/camera", &table.world.Create("View"));
  auto* controller = camera->Get<CameraController>();
  table.Run(0.1f);
  float usual = controller->DefaultView().size;
  controller->nearest = 1.6f;
  controller->clearPart = {0, 0, 1000, 1000};
  // The new values count once the bounds are computed again.
  controller->RecomputeBounds();
  CHECK(controller->DefaultView().size == Approx(usual / 1.6f).epsilon(0.001));
  controller->clearPart = {0, 0, 0.01f, 0.01f};
  controller->RecomputeBounds();
  CHECK(controller->DefaultView().size == Approx(usual).epsilon(0.001));
}

TEST_CASE("a closer look at the board follows the shape of the screen, until the player moves it") {
  Table table;
  engine::Screen before = engine::CurrentScreen();
  engine::Object* camera = engine::Spawn("match/camera", &table.world.Create("View"));
  auto* controller = camera->Get<CameraController>();
  // No frame runs between the change of screen and the reading, so the camera has to follow the
  // change at once.
  auto sizeOn = [&](Vec2 screen) {
    engine::SetScreen({.size = screen});
    return camera->Get<engine::Camera>()->size;
  };
  table.Run(0.1f);
  controller->SetLessonFraming(true, 1);
  float narrow = sizeOn({1024, 768}), wide = sizeOn({2560, 1080});
  CHECK(narrow > wide);
  controller->SetLessonFraming(true, 1);  // as if the lesson had begun there
  CHECK(controller->Target().size == Approx(wide));
  CHECK(sizeOn({1024, 768}) == Approx(narrow));
  engine::SetScreen(before);
}

TEST_CASE("the view keeps still while a turn is planned") {
  Table table;
  PlanningInput& input = table.world.Create("Input").Add<PlanningInput>();
  engine::Object* camera = engine::Spawn("match/camera", &table.world.Create("View"));
  auto* controller = camera->Get<CameraController>();
  table.Run(0.1f);
  CHECK(controller->DefaultView().size == Approx(8).epsilon(0.001));
  CHECK(controller->DefaultView().center.x == Approx(1.05));

  engine::IsOverUi(table.world);  // in the game there are pointers from the start
  core::Pawn& pawn = table.Place("wakz", {0, 0});
  core::Spell spell;
  // Gives the target's size as a part of the default one: 1 is the default view, less is closer.
  auto raise = [&](InputState state, const core::Spell* aimed) {
    input.OnInputStateChanged.Raise(state, &pawn, aimed);
    return controller->Target().size / controller->DefaultView().size;
  };
  CHECK(raise(InputState::PawnSelected, nullptr) == 1);
  engine::Input().Add({.kind = engine::DeviceEvent::Scroll, .wheel = {0, 240}});
  table.Run(0.1f);
  float closer = controller->Target().size / controller->DefaultView().size;
  // Without a real zoom the comparisons below would hold even if the view had been reset.
  REQUIRE(closer < 0.6f);
  CHECK(raise(InputState::PawnSelected, nullptr) == closer);
  CHECK(raise(InputState::SpellTargeting, &spell) == closer);
  CHECK(raise(InputState::SpellTargeting, nullptr) == 1);  // it has moved, and strikes farther than was seen
}

TEST_CASE("the key that goes on in a lesson doesn't move the board") {
  Table table;
  PlanningInput& input = table.world.Create("Input").Add<PlanningInput>();
  auto* controller = engine::Spawn("match/camera", &table.world.Create("View"))->Get<CameraController>();
  table.Run(0.1f);
  auto press = [&](engine::DeviceEvent::Kind kind) {
    engine::Input().Add({.kind = kind, .key = engine::Key::Right});
    table.Run(0.1f);
    return controller->Target().center.x > controller->DefaultView().center.x;
  };
  engine::IsOverUi(table.world);  // in the game there are pointers from the start
  input.InputBlocked = true;
  CHECK_FALSE(press(engine::DeviceEvent::KeyDown));
  input.InputBlocked = false;  // that was the last line
  // The key is still down while the block is gone, the moment at which a held key could begin to
  // push the view.
  table.Run(0.1f);
  CHECK_FALSE(press(engine::DeviceEvent::KeyUp));
  CHECK(press(engine::DeviceEvent::KeyDown));
  // The input outlives this table, and a key left down would reach later tests.
  press(engine::DeviceEvent::KeyUp);
}
