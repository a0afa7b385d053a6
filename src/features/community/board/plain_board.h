#pragma once
// A puzzle seen from above, with the player's side at the bottom: as a grid of cells, where a window has no miniature.

#include <map>

#include "core/model/puzzle_data.h"
#include "engine/ui/fitter.h"
#include "engine/ui/panel.h"
#include "features/community/lists/reused_views.h"

namespace content {
class PawnDatabase;
struct PawnSO;
}  // namespace content

namespace features {

struct PuzzleListView;

// The champions behind the ids of a puzzle; there may be no catalogue of them.
struct PuzzleCast {
  const content::PawnDatabase* pawns = nullptr;

  const content::PawnSO* ResolvePawn(std::string_view pawnId) const;
  bool IsKing(std::string_view pawnId) const;
};

bool HasDrawableBoard(const core::PuzzleData& puzzle);
core::TileType TileAt(const core::PuzzleData& puzzle, core::Position tile);

class PuzzleUnitMap {
 public:
  struct Unit {
    const core::PuzzlePawnData* pawn;
    bool isPlayer;
  };
  explicit PuzzleUnitMap(const core::PuzzleData& puzzle);
  const Unit* At(core::Position tile) const;
  int RowFromTop(int row) const { return _playerHigh ? row : _height - 1 - row; }  // gives the board's

 private:
  std::map<std::pair<int, int>, Unit> _units;
  int _height;
  bool _playerHigh;
};

struct CommunityCatalogUnitView : Component {
  Ref<engine::Panel> ring;
  Ref<Picture> art;
  FIELDS(CommunityCatalogUnitView, ring, art)

  void SetUnit(const content::PawnSO* champion, core::EvolutionLevel level, Color ringColor, bool isDead);
};

struct CommunityCatalogCellView : Component {
  Ref<Graphic> background, crown;
  Ref<Object> energyBorder;
  Ref<CommunityCatalogUnitView> unit;
  FIELDS(CommunityCatalogCellView, background, energyBorder, unit, crown)
};

// The board in a list's preview: the miniature if the view has one, else the cells.
class PreviewedBoard {
 public:
  PreviewedBoard(PuzzleListView& view, Vec2 assumedArea) : _view(view), _assumedArea(assumedArea) {}

  void RenderBoard(const core::PuzzleData& puzzle, PuzzleCast cast);
  bool TakeResize();  // whether the cells have to be drawn again

 private:
  void Arrange(int width, int height);
  void FillCell(CommunityCatalogCellView& cell, const PuzzleUnitMap::Unit* unit, PuzzleCast cast);

  PuzzleListView& _view;
  Vec2 _assumedArea, _boardAreaSize;
  ReusedViews<CommunityCatalogCellView> _cells;
};

}  // namespace features
