#include "features/puzzle_editor/panels/sidebar_layout.h"

namespace features {
namespace {

void SetSides(Ref<Object> part, float left, float right) {
  if (!part) return;
  engine::Transform& rect = part->transform();
  rect.SetOffsets({left, rect.OffsetMin().y}, {right, rect.OffsetMax().y});
}

}  // namespace

void PuzzleEditorSidebarLayout::Apply() {
  float width = transform().Size().x;
  if (width <= 0) return;
  float left = base::Clamp(width * leftFraction, leftMin, leftMax);
  float right = base::Clamp(width * rightFraction, rightMin, rightMax);
  SetSides(leftSidebar, 0, left);
  SetSides(rightSidebar, -right, 0);
  SetSides(gridArea, left + gap, -(right + gap));
}

}  // namespace features
