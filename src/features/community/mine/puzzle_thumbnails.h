#pragma once
// Boards of a few pixels, for rows. Each is drawn again only when its puzzle has changed.

#include <map>
#include <memory>

#include "features/community/mine/my_puzzles_view.h"

namespace features {

class PuzzleThumbnails {
 public:
  static constexpr int ThumbCellPx = 6, ThumbGapPx = 1;

  explicit PuzzleThumbnails(const MyPuzzlesColors& colors) : _colors(colors) {}
  Ref<engine::Texture> Thumbnail(const core::PuzzleData& puzzle, PuzzleCast cast);  // none without a size or an id

 private:
  struct Drawn {
    std::pair<core::DateText, core::PuzzleStatus> stamp;
    std::unique_ptr<engine::Texture> texture;
  };
  engine::Image Draw(const core::PuzzleData& puzzle, PuzzleCast cast) const;
  Color UnitColor(const PuzzleUnitMap::Unit& unit, PuzzleCast cast) const;

  const MyPuzzlesColors& _colors;
  std::map<std::string, Drawn> _thumbs;
};

}  // namespace features
