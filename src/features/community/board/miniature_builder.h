#pragma once
// Draws a puzzle's tiles and units, back to front; badges and stars lie over all of them.

#include "content/puzzles/puzzle_so.h"
#include "features/community/board/miniature_pieces.h"
#include "features/community/board/puzzle_board_preview.h"

namespace features {

const content::TileTypeData* LookOfTile(const content::TileTheme& theme, core::TileType type);  // none for a hole

class MiniatureBuilder {
 public:
  MiniatureBuilder(MiniaturePieces& pieces, const PuzzleBoardPreviewSO& look, const content::TileTheme& theme,
                   const content::PuzzleSO& puzzle)
      : _pieces(pieces), _look(look), _theme(theme), _puzzle(puzzle) {}

  std::vector<Ref<Picture>> Build();  // gives the pictures of the auras

 private:
  struct UnitSpec {
    const content::PawnSO* So;
    core::Position Pos;
    core::EvolutionLevel Level;
    bool Player, Dead;
    base::Name SkinId;
    const core::Pawn* Model;

    Vec2 root;
    float figureScale = 0;  // 0: it has no figure
  };
  std::vector<UnitSpec> Collect(const core::GameState* state, base::Name kingSkin) const;
  const content::TileTypeData* TileData(core::Position tile) const {
    return LookOfTile(_theme, _puzzle.mapData->GetTileType(tile.X, tile.Y));
  }
  Color TintOf(const UnitSpec& unit) const { return unit.Dead ? _look.deadTint : Color{}; }
  void AddTile(core::Position tile);
  void AddGoal(core::Position tile);
  void AddUnit(UnitSpec& unit);
  void AddRing(const UnitSpec& unit);
  void AddAura(const UnitSpec& unit);
  void BakeEtat(const UnitSpec& unit);
  void AddStars(const UnitSpec& unit);

  MiniaturePieces& _pieces;
  const PuzzleBoardPreviewSO& _look;
  const content::TileTheme& _theme;
  const content::PuzzleSO& _puzzle;
  std::vector<Ref<Picture>> _auras;
};

}  // namespace features
