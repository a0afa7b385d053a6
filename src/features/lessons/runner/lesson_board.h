#pragma once
// Sets up the small board of a chapter: `NewBoard`, a `Unit` for each pawn, then `Begin`.

#include "features/lessons/runner/lesson_stage.h"

namespace features {

class LessonOrders;

class LessonBoard {
 public:
  static constexpr int blueTeam = 0, redTeam = 1;  // the learner, and the opponent
  static constexpr const char *Blue = "player1", *Red = "player2";
  static constexpr Vec2 PreviewSize{1280, 500};  // of recordings, in pixels

  LessonBoard(LessonStage& stage, LessonOrders& orders) : _stage(stage), _orders(orders) {}

  void NewBoard(int width, int height, std::vector<core::Position> energyTiles = {});
  // Gives the pawn's id, or none. A tag tells apart two of one champion on one side.
  base::Name Unit(int team, base::Name pawnId, int x, int y, int level = 1, std::string_view tag = {});
  core::Pawn* Placed(base::Name id);  // as it will begin
  Sequence Begin(int blueEnergy = 10, int redEnergy = 10);

  const content::MapData* LessonMap() const { return _map.get(); }

 private:
  const content::TileTheme* Theme() const;
  core::GameState FirstState(int blueEnergy, int redEnergy) const;
  void FrameBoard() const;
  void FrameForPreview() const;

  LessonStage& _stage;
  LessonOrders& _orders;
  std::shared_ptr<content::MapData> _map;
  core::Pawns _pawns;
};

}  // namespace features
