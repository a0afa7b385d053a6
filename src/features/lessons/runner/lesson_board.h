#pragma once
// Sets up the small board of a chapter: `NewBoard`, a `Unit` for each pawn, then `Begin`.

#include "features/lessons/runner/lesson_orders.h"

namespace features {

class LessonBoard : public LessonOrders {
 public:
  static constexpr Vec2 PreviewSize{1280, 500};  // of recordings, in pixels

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

  std::shared_ptr<content::MapData> _map;
  core::Pawns _pawns;
};

}  // namespace features
