#pragma once
// Somebody at the mouse, in a match against the computer.

#include "engine/ui/keys.h"
#include "match/hud/game_hud.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/arena.h"

struct PlayerAtMouse : Arena {
  PlayerAtMouse();

  void Point(base::Vec2 pixel);
  void Click(base::Vec2 pixel);
  void Click(core::Position tile) { Click(PixelOf(tile)); }
  void Press(engine::Key key);
  void ClickOn(engine::Object* part);       // must be shown
  void ClickButton(std::string_view name);
  void ClickSpell(base::Name spellId);      // of the selected pawn
  base::Vec2 PixelOf(core::Position tile) const;

  const core::Pawn& Pawn(std::string_view champion) const;  // the player's own
  void Select(base::Name pawnId);
  void Enter(const core::GameAction& action);  // by clicks alone

  match::PlayerInputController* input;
  match::GameHUD* hud;
  engine::Object* canvas;
};
