#pragma once
// Marks on tiles that come and go together.

#include "content/board/tile_indicators.h"
#include "match/common.h"

namespace match {

struct MarkPaint {
  int boost = 1;  // above marks of the same kind
  std::optional<Color> tint;
  content::SpriteId sprite;  // instead of the mark's own
};

class TileMarks {
 public:
  // Nothing for a mark without a picture.
  void Add(Position tile, const content::TileIndicator& indicator, const MarkPaint& paint = {});
  void Clear();
  void SetVisible(bool visible);
  void Hide(Position tile);  // until all are made visible
  bool IsEmpty() const { return _marks.empty(); }
  bool Has(Position tile) const;
  std::vector<Position> Tiles() const;

 private:
  struct Mark {
    Position tile;
    Ref<Object> object;
  };
  std::vector<Mark> _marks;
};

}  // namespace match
