/*
 * Derives the cell size of a grid from the width available.
 */
#include "ui/widgets/grid_auto_cell.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/layout_group.h"

namespace ui {

void GridAutoCell::Resized() {
  constexpr float narrowest = 80;
  auto* grid = object().Get<engine::Grid>();
  float width = transform().Size().x;
  if (!grid || width <= 1) return;
  grid->columns = std::max(columns, 1);
  auto count = static_cast<float>(grid->columns);
  float room = width - grid->padding.Width() - grid->spacing.x * (count - 1);
  // A width of 640 with padding 20, spacing 10 and 3 columns leaves 600, so 200 each. Rounding
  // down keeps the row from overflowing, unless the minimum applies.
  grid->cell.x = std::max(std::floor(room / count), narrowest);
  grid->cell.y = cellShape > 0 ? std::nearbyint(grid->cell.x * cellShape) : cellHeight;
}

}  // namespace ui
