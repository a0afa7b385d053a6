/*
 * Puts a camera, gestures, input, arrows and the HUD around the arena and then starts a solo
 * match, so that a test can play it with the mouse.
 */
#include "match/input/player.h"

#include "engine/assets/template.h"
#include "match/board/ground/touch_gesture_detector.h"
#include "match/input/action_arrow_renderer.h"

using namespace engine;

PlayerAtMouse::PlayerAtMouse() {
  auto& camera = world.Create("Camera").Add<Camera>();
  camera.size = 8;
  camera.transform().SetPosition({1.05f, -0.5f, 0});
  world.Create("Gestures").Add<match::TouchGestureDetector>();
  input = &world.Create("Input").Add<match::PlayerInputController>();
  input->mouseYOffset = 0;
  world.Create("Arrows").Add<match::ActionArrowRenderer>();
  canvas = &world.Create("Interface");
  Spawn("hud/hud", canvas);
  hud = match::GameHUD::Live();
  REQUIRE(hud);
  Input().ReleaseAll();
  // Comes last, so that the match starts with everything above already in the world.
  StartSolo();
}
