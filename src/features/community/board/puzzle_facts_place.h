#pragma once
// On phones a puzzle's facts stand beside its board; in a high window below it, so that the board gets the whole width.

#include "engine/app/device.h"
#include "engine/ui/layout_group.h"
#include "features/common.h"

namespace features {

struct PuzzleFactsPlace : Component {
  static constexpr bool needsRectangle = true;
  float highFrom = 330;
  Vec2 cellBelow{285, 57};
  Ref<Object> board;
  Ref<engine::Grid> facts;
  FIELDS(PuzzleFactsPlace, highFrom, cellBelow, board, facts)

  void Resized() override {
    if (!engine::IsPhone() || !board || !facts || transform().Size().y < highFrom) return;
    Vec2 size = cellBelow * 2 + facts->spacing;
    facts->columns = 2;
    facts->cell = cellBelow;
    facts->transform().SetSizeDelta(size);
    board->transform().SetOffsets({0, size.y + facts->spacing.y}, {});
  }
};

}  // namespace features
