/*
 * Draws a puzzle's board as a plain grid of coloured cells with crowns and portraits, unless the
 * view has a miniature preview that takes over. RenderBoard sizes the grid, gets its cells and
 * fills them from a PuzzleUnitMap, which finds units by tile. PuzzleCast turns pawn ids into
 * champions. TakeResize tells whether the available area has changed enough since it was last
 * recorded.
 */
#include "features/community/board/plain_board.h"

#include <cmath>

#include "base/maths.h"
#include "content/device/art.h"
#include "content/pawns/pawn_database.h"
#include "features/community/lists/puzzle_list_view.h"
#include "features/parts.h"

namespace features {
namespace {

using core::PuzzleData, core::PuzzlePawnData;

constexpr float deadAlpha = 0.4f, smallestCell = 6;
constexpr int longestDrawnSide = 128;  // sizes come from outside

double MeanRow(const std::vector<PuzzlePawnData>& pawns) {
  double sum = 0;
  for (const PuzzlePawnData& pawn : pawns) sum += pawn.Position.Y;
  // The list must not be empty, as the division would give NaN; the map's constructor checks both
  // lists first.
  return sum / static_cast<double>(pawns.size());
}

}  // namespace

const content::PawnSO* PuzzleCast::ResolvePawn(std::string_view pawnId) const {
  base::Name id = base::Name::Find(pawnId);
  if (!pawns || !id) return nullptr;
  // The king has a field of its own and is compared before the general lookup.
  if (pawns->kingPawn && pawns->kingPawn->pawnId == id) return pawns->kingPawn;
  return pawns->GetPawnById(id);
}

bool PuzzleCast::IsKing(std::string_view pawnId) const {
  const content::PawnSO* champion = ResolvePawn(pawnId);
  // An id that resolves to no champion counts as a king if it contains "king" in any case.
  return champion ? champion->isKing : base::Lower(pawnId).find("king") != std::string::npos;
}

bool HasDrawableBoard(const PuzzleData& puzzle) {
  // Both sides must lie between 1 and 128, which also keeps width times height small enough for an
  // int.
  auto [shorter, longer] = std::minmax(puzzle.GridWidth, puzzle.GridHeight);
  return shorter >= 1 && longer <= longestDrawnSide;
}

core::TileType TileAt(const PuzzleData& puzzle, core::Position tile) {
  // Tiles are stored row by row: with a width of 5, tile (2, 1) has index 7. X must lie within the
  // width, or the index would point into another row. A negative index becomes huge in the cast
  // and reads as Normal, like a tile past the end of a short list.
  auto index = static_cast<std::size_t>(tile.Y * puzzle.GridWidth + tile.X);
  return index < puzzle.Tiles.size() ? puzzle.Tiles[index] : core::TileType::Normal;
}

PuzzleUnitMap::PuzzleUnitMap(const PuzzleData& puzzle)
    : _height(puzzle.GridHeight),
      _playerHigh(!puzzle.PlayerPawns.empty() && !puzzle.EnemyPawns.empty() &&
                  MeanRow(puzzle.PlayerPawns) > MeanRow(puzzle.EnemyPawns)) {
  // The map points into the puzzle's lists, so the puzzle must outlive it. Of two player pawns on
  // one tile the later one wins, and an enemy does not displace a unit already there.
  for (const PuzzlePawnData& pawn : puzzle.PlayerPawns) _units[{pawn.Position.X, pawn.Position.Y}] = {&pawn, true};
  for (const PuzzlePawnData& pawn : puzzle.EnemyPawns)
    _units.try_emplace({pawn.Position.X, pawn.Position.Y}, Unit{&pawn, false});
}

const PuzzleUnitMap::Unit* PuzzleUnitMap::At(core::Position tile) const {
  auto found = _units.find({tile.X, tile.Y});
  return found == _units.end() ? nullptr : &found->second;
}

void CommunityCatalogUnitView::SetUnit(const content::PawnSO* champion, core::EvolutionLevel level, Color ringColor,
                                       bool isDead) {
  SetBorder(ring, ringColor);
  Ref<Sprite> portrait = champion ? content::Load(champion->GetPortrait(level)) : nullptr;
  // Without a champion or portrait the art is hidden and just the ring remains.
  SetActive(art, static_cast<bool>(portrait));
  SetSprite(art, portrait);
  SetColor(art, Color{}.WithAlpha(isDead ? deadAlpha : 1));
  auto* artFitter = art ? art->object().Get<engine::AspectFitter>() : nullptr;
  // A portrait of 200 by 300 gives an aspect of about 0.67; the height check prevents a division
  // by zero.
  if (artFitter && portrait && portrait->size.y > 0) artFitter->aspect = portrait->size.x / portrait->size.y;
}

void PreviewedBoard::RenderBoard(const PuzzleData& puzzle, PuzzleCast cast) {
  SetActive(_view.boardFrame, !_view.boardPreview && HasDrawableBoard(puzzle));
  // The preview gets the puzzle even if it has no drawable board, since that check guards only the
  // plain grid.
  if (_view.boardPreview) return _view.boardPreview->Show(puzzle, cast.pawns);
  if (!_view.boardGrid || !HasDrawableBoard(puzzle)) return;

  Arrange(puzzle.GridWidth, puzzle.GridHeight);
  _cells.Show(static_cast<std::size_t>(puzzle.GridWidth * puzzle.GridHeight), _view.cellTemplate, _view.boardGrid,
              "Cell", [](auto&&...) {});
  PuzzleUnitMap units(puzzle);
  for (int i = 0; i < static_cast<int>(_cells.Count()); ++i) {
    CommunityCatalogCellView& cell = _cells[static_cast<std::size_t>(i)];
    // Cells run row by row from the top: at a width of 5, cell 7 is column 2 in the second row,
    // which RowFromTop turns into a board row.
    core::Position tile{i % puzzle.GridWidth, units.RowFromTop(i / puzzle.GridWidth)};
    SetColor(cell.background, _view.TileColor(puzzle, tile));
    SetActive(cell.energyBorder, TileAt(puzzle, tile) == core::TileType::Energy);
    FillCell(cell, units.At(tile), cast);
  }
}

void PreviewedBoard::Arrange(int width, int height) {
  Vec2 area = _view.boardArea ? _view.boardArea->transform().Size() : Vec2{};
  // An area that is missing or at most 1 in either direction is no use for sizing, so the assumed
  // one replaces it.
  if (area.x <= 1 || area.y <= 1) area = _assumedArea;
  Vec2 cells{static_cast<float>(width), static_cast<float>(height)}, one{1, 1};
  Vec2 gaps = one * (2 * _view.boardPadding) + (cells - one) * _view.boardSpacing;
  // Five columns in a width of 400 with padding 10 and spacing 2 lose 28 to gaps, leaving 74.4 per
  // cell, floored to 74 if neither height nor maximum is tighter.
  float largest = std::min({(area.x - gaps.x) / cells.x, (area.y - gaps.y) / cells.y, _view.maxCellSize});
  // The minimum of 6 takes precedence over fitting, so a large board can outgrow its area.
  float cell = std::max(std::floor(largest), smallestCell);
  auto margin = static_cast<float>(base::Round(_view.boardPadding));
  static_cast<engine::GridSettings&>(*_view.boardGrid) = {.padding = {margin, margin, margin, margin},
                                                          .cell = one * cell,
                                                          .spacing = one * _view.boardSpacing,
                                                          .columns = width};
  SetSize(_view.boardFrame, gaps + cells * cell);
}

void PreviewedBoard::FillCell(CommunityCatalogCellView& cell, const PuzzleUnitMap::Unit* unit, PuzzleCast cast) {
  bool isKing = unit && cast.IsKing(unit->pawn->PawnId);
  // Both are set before the return, so an empty tile clears what the cell showed earlier.
  SetActive(cell.crown, isKing);
  SetActive(cell.unit, unit && !isKing);
  if (!unit) return;
  const PuzzlePawnData& pawn = *unit->pawn;
  Color crown = unit->isPlayer ? _view.playerCrown : _view.enemyCrown;
  // A fallen king keeps its crown at 0.4 of the colour's own alpha.
  if (isKing) SetColor(cell.crown, crown.WithAlpha(crown.a * (pawn.StartsDead ? deadAlpha : 1)));
  else if (cell.unit)
    cell.unit->SetUnit(cast.ResolvePawn(pawn.PawnId), pawn.Level, unit->isPlayer ? _view.playerRing : _view.enemyRing,
                       pawn.StartsDead);
}

// The miniature follows its rectangle by itself.
bool PreviewedBoard::TakeResize() {
  if (!_view.boardArea || _view.boardPreview) return false;
  Vec2 size = _view.boardArea->transform().Size();
  // A small change is not recorded, so several add up: two steps of 0.6 in one direction are
  // reported at the second.
  if ((size - _boardAreaSize).Length() <= 1) return false;
  _boardAreaSize = size;
  return true;
}

}  // namespace features
