#pragma once
// A match against a computer that does nothing, played through its real panels: by mouse, or on a phone by finger.

#include "app/running_game.h"
#include "match/hud/game_hud.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"

struct MatchAtHand : RunningGame {
  explicit MatchAtHand(bool isPhone = false, match::GameMode mode = match::GameMode::Solo);

  core::Pawn& Own(std::string_view champion);  // "king" too
  core::Pawn& Enemy(std::string_view champion);
  core::Pawn& Replace(std::string_view champion, base::Name by, core::EvolutionLevel level);
  void SetEnergy(int energy);
  void UseScreen(base::Vec2 size);

  static std::string PlaceOf(engine::Part part);  // for scripts; it must be shown
  std::string PlaceOf(core::Position tile);
  base::Vec2 PixelOf(core::Position tile);
  std::string PortraitOf(const core::Pawn& pawn);  // on its pastille
  void Click(engine::Part part) { Do("click " + PlaceOf(part)); }
  void Click(core::Position tile) { Do("click " + PlaceOf(tile)); }
  void Select(const core::Pawn& pawn);  // and waits until the camera rests

  engine::Object* Part(std::string_view path) { return hud->object().Find(path); }
  std::span<const core::GameAction> Plan() const { return game->PendingActions(); }
  core::Position FreeTileBeside(const core::Pawn& pawn) const;

  match::GameManager* game;
  match::GameHUD* hud;
  match::PlayerInputController* input;
};
