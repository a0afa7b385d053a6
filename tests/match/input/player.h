#pragma once
// Somebody at the mouse, in a match against the computer.

#include "engine/ui/keys.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/arena.h"

struct PlayerAtMouse : Arena {
  PlayerAtMouse();

  void Point(base::Vec2 pixel);
  void Click(base::Vec2 pixel);
  void Click(core::Position tile) { Click(PixelOf(tile)); }
  void Press(engine::Key key);
  void ClickButton(std::string_view name);  // must be there
  base::Vec2 PixelOf(core::Position tile) const;

  const core::Pawn& Pawn(std::string_view champion) const;  // the player's own
  void Select(base::Name pawnId);
  void Enter(const core::GameAction& action);  // by clicks alone

  match::PlayerInputController* input;
  engine::Object* canvas;
};
