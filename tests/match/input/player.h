#pragma once
// Somebody at the mouse, in a match against the computer.

#include "match/input/at_mouse.h"
#include "match/orchestration/arena.h"

struct PlayerAtMouse : AtMouse<Arena> {
  PlayerAtMouse();

  match::PlayerInputController* input;
  match::GameHUD* hud;
  engine::Object* canvas;
};
