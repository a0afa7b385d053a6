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

  void Created() override {
    if (board && facts)
      _beside = {facts->columns, facts->cell, facts->transform().SizeDelta(), board->transform().OffsetMin(),
                 board->transform().OffsetMax()};
  }

  void Resized() override {
    if (!engine::IsPhone() || !board || !facts) return;
    Vec2 size = cellBelow * 2 + facts->spacing;
    const Place below{2, cellBelow, size, {0, size.y + facts->spacing.y}, {}};
    const Place& place = transform().Size().y < highFrom ? _beside : below;
    facts->columns = place.columns;
    facts->cell = place.cell;
    facts->transform().SetSizeDelta(place.size);
    board->transform().SetOffsets(place.boardMin, place.boardMax);
  }

 private:
  struct Place {
    int columns = 0;
    Vec2 cell, size, boardMin, boardMax;
  };
  Place _beside;  // as authored
};

}  // namespace features
