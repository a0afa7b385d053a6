#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "match/board/ground/camera_adaptateur_sprite_world.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/table.h"

using namespace match;
using base::Rect, base::Vec2, doctest::Approx;

TEST_CASE("narrow screens show more height") {
  CameraAdaptateurSpriteWorld adapter;
  struct {
    float aspect, z, size;
  } cases[] = {{1.7778f, -10, 8}, {0.5625f, -30, 12}, {2, -9.091f, 7.455f}, {4, -0.909f, 2.545f}, {0.5f, -31.029f, 12.206f}};
  for (auto [aspect, z, size] : cases) {
    CAPTURE(aspect);
    CHECK(adapter.EvaluateZ(aspect) == Approx(z).epsilon(0.001));
    CHECK(adapter.EvaluateOrthoSize(aspect) == Approx(size).epsilon(0.001));
  }
}

TEST_CASE("the view stays at the board") {
  CameraLimits limits{.map = Rect{-10, -5, 20, 10}, .room = {}};
  CHECK(limits.Clamp({{100, 100}, 2}, 2).center == Vec2{6, 3});
  CHECK(limits.Clamp({{100, 100}, 8}, 2).center == Vec2{5, 2.5f});  // the whole map is seen: a quarter of its size
  limits.room = Rect{-8, -4, 16, 8};
  CameraView inside = limits.Clamp({{100, 100}, 8}, 2);
  CHECK(inside.size == 4);
  CHECK(inside.center == Vec2{0, 0});
}

TEST_CASE("the view follows what is planned") {
  Table table;
  PlanningInput& input = table.world.Create("Input").Add<PlanningInput>();
  engine::Object* camera = engine::Spawn("match/camera", &table.world.Create("View"));
  auto* controller = camera->Get<CameraController>();
  table.Run(0.1f);
  CHECK(controller->DefaultView().size == Approx(8).epsilon(0.001));
  CHECK(controller->DefaultView().center.x == Approx(1.05));

  core::Pawn& pawn = table.Place("wakz", {0, 0});
  input.OnInputStateChanged.Raise(InputState::PawnSelected, &pawn, nullptr);
  CHECK(controller->Target().size == Approx(6.4).epsilon(0.001));
  CHECK(controller->Target().center.x < 0);
  core::Spell spell;
  spell.Range = 15;
  input.OnInputStateChanged.Raise(InputState::SpellTargeting, &pawn, &spell);
  CHECK(controller->Target().center == controller->DefaultView().center);
  input.OnInputStateChanged.Raise(InputState::Idle, nullptr, nullptr);
  CHECK(controller->Target().size == controller->DefaultView().size);
}
