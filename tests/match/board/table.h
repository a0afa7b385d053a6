#pragma once
// A board in a match of two, without a screen.

#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/board_pawns.h"

void SetUpMatchAssets();  // once for the program

struct Table : match::MatchInfo {
  Table();
  void Render() { board->RenderBoard(state); }
  void Run(float seconds);
  // "player1_wakz_0" and the like; a champion of the catalogue.
  core::Pawn& Place(std::string_view champion, core::Position tile, base::Name player = "player1");
  int OrderOf(base::Name pawnId, const char* part = nullptr);  // of its figure, or of what lies below that child

  const core::GameState* CurrentState() const override { return &state; }
  base::Name LocalPlayerId() const override { return viewer; }
  const match::PositionMirror& Mirror() const override { return mirror; }
  bool IsPuzzleMode() const override { return isPuzzle; }
  bool IsLiveSpectator() const override { return isSpectator; }

  base::Name viewer = "player1";
  match::PositionMirror mirror;
  bool isPuzzle = false, isSpectator = false;
  core::GameState state;
  engine::World world;
  match::BoardRenderer* board;
  match::MapManager* map;
};
