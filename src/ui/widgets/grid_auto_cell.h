#pragma once
// Makes the cells of the grid beside it share its width.

#include "engine/ui/layout.h"

namespace ui {

class GridAutoCell : public engine::Component, public engine::LayoutSource {
 public:
  static constexpr bool needsRectangle = true;
  std::int32_t columns = 3;
  float cellHeight = 246;
  float cellShape = 0;  // height by width, in place of that height
  FIELDS(GridAutoCell, columns, cellHeight, cellShape)

  void Enabled() override { Resized(); }
  void Resized() override;

  // Its cells ask for no width: they would keep a grid that was wide from ever getting narrower.
  engine::Room Wants(engine::Axis axis) override {
    return axis == engine::Horizontal ? engine::Room{0, 0, -1} : engine::Room{-1, -1, -1};
  }
  int LayoutPriority() const override { return 1; }
};

}  // namespace ui
