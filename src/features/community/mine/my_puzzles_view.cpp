/*
 * Paints the status pills and draws the thumbnails of the rows. A thumbnail is built pixel by
 * pixel on the CPU: the whole image takes the gap colour, then each cell is filled with the colour
 * of its unit or its tile. The texture is kept by puzzle id and reused while its stamp matches.
 */
#include "features/community/mine/my_puzzles_view.h"

#include "base/maths.h"

namespace features {
namespace {

void FillBlock(engine::Image& image, int left, int bottom, int width, int height, Color color) {
  // Channels run from 0 to 1, so 0.2 becomes 51; the clamp keeps brighter values from wrapping
  // round in a byte.
  auto byte = [](float channel) { return static_cast<std::uint8_t>(base::Clamp(base::Round(channel * 255), 0, 255)); };
  const std::uint8_t pixel[] = {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
  for (int y = bottom; y < bottom + height; ++y)
    for (int x = left; x < left + width; ++x) std::ranges::copy(pixel, image.At(x, y));
}

}  // namespace

void MyPuzzlesView::ShowStatus(Part pill, Ref<Text> label, core::PuzzleStatus status) const {
  using enum core::PuzzleStatus;
  auto show = [&](std::string_view key, std::string_view french, const PuzzleBoxColors& colors) {
    SetText(label, ui::Loc::TOr(key, french));
    PuzzleSocialUtil::PaintBox(pill, label, colors);
  };
  switch (status) {
    case Published: return show("mypz.status.testing", "EN TEST", {testFill, testBorder, testText});
    case Validated: return show("mypz.status.validated", "VALIDÉ", Valid());
    case Hidden: return show("mypz.status.hidden", "MASQUÉ", {hiddenFill, hiddenBorder, hiddenText});
    case Rejected: return show("mypz.status.rejected", "REFUSÉ", Refused());
    case Withdrawn: return show("mypz.status.withdrawn", "RETIRÉ", Refused());
    default: return show("mypz.status.draft", "BROUILLON", {draftFill, draftBorder, draftText});
  }
}

// --- the small boards of its rows ---

Ref<engine::Texture> PuzzleThumbnails::Thumbnail(const core::PuzzleData& puzzle, PuzzleCast cast) {
  // Checked before the map is touched, so such a puzzle leaves no entry behind.
  if (!HasDrawableBoard(puzzle) || puzzle.PuzzleId.empty()) return nullptr;
  Drawn& drawn = _thumbs[puzzle.PuzzleId];
  // A new entry has no texture yet and is drawn whatever its stamp. Status is compared besides the
  // date, so a change in either one redraws.
  if (std::pair stamp(puzzle.UpdatedAt, puzzle.Status); !drawn.texture || drawn.stamp != stamp)
    drawn = {stamp, std::make_unique<engine::Texture>("MyPuzzleThumb_" + puzzle.PuzzleId, Draw(puzzle, cast),
                                                      engine::TextureOptions{.filter = engine::Filter::Nearest})};
  return drawn.texture.get();
}

engine::Image PuzzleThumbnails::Draw(const core::PuzzleData& puzzle, PuzzleCast cast) const {
  constexpr int step = ThumbCellPx + ThumbGapPx;
  // One more gap closes the far edge: 8 cells of 7 pixels and 1 make 57.
  engine::Image image(puzzle.GridWidth * step + ThumbGapPx, puzzle.GridHeight * step + ThumbGapPx);
  FillBlock(image, 0, 0, image.width, image.height, _colors.thumbnailGap);
  PuzzleUnitMap units(puzzle);
  for (int row = 0; row < puzzle.GridHeight; ++row)
    for (int x = 0; x < puzzle.GridWidth; ++x) {
      // The image is filled from the bottom and RowFromTop counts from the top, so with 8 rows,
      // image row 0 asks for row 7.
      core::Position tile{x, units.RowFromTop(puzzle.GridHeight - 1 - row)};
      const PuzzleUnitMap::Unit* unit = units.At(tile);
      FillBlock(image, x * step + ThumbGapPx, row * step + ThumbGapPx, ThumbCellPx, ThumbCellPx,
                unit ? UnitColor(*unit, cast) : _colors.TileColor(puzzle, tile));
    }
  return image;
}

Color PuzzleThumbnails::UnitColor(const PuzzleUnitMap::Unit& unit, PuzzleCast cast) const {
  constexpr float fadeOfTheDead = 0.6f;
  Color color = unit.isPlayer ? _colors.playerRing : _colors.enemyRing;
  // A king's colour replaces that of his side; the fading comes last and so applies to both.
  if (cast.IsKing(unit.pawn->PawnId)) color = unit.isPlayer ? _colors.playerCrown : _colors.enemyCrown;
  return unit.pawn->StartsDead ? base::Lerp(color, _colors.cellDark, fadeOfTheDead) : color;
}

}  // namespace features
