/*
 * Splits this object's width between two sidebars and the board. The handles and `ShowRight`
 * change the fold flags, and `Apply` then works out the whole layout again from flags, fractions
 * and limits.
 */
#include "features/puzzle_editor/panels/sidebar_layout.h"

namespace features {
namespace {

void SetSides(Ref<Object> part, float left, float right) {
  if (!part) return;
  engine::Transform& rect = part->transform();
  rect.SetOffsets({left, rect.OffsetMin().y}, {right, rect.OffsetMax().y});
}

}  // namespace

void PuzzleEditorSidebarLayout::Created() {
  for (auto [handle, isFolded] : {std::pair(leftHandle, &isLeftFolded), {rightHandle, &isRightFolded}})
    WhenClicked(handle, *this, [this, isFolded] {
      *isFolded = !*isFolded;
      Apply();
    });
}

void PuzzleEditorSidebarLayout::ShowRight() {
  if (std::exchange(isRightFolded, false)) Apply();
}

void PuzzleEditorSidebarLayout::Apply() {
  float width = transform().Size().x;
  // A width of zero would be clamped up to the minimum widths, so nothing is laid out yet.
  if (width <= 0) return;
  // By default a width of 1920 gives 460.8 and 518.4; at 1200 the minimums 380 and 420 win.
  float left = base::Clamp(width * leftFraction, leftMin, leftMax);
  float right = base::Clamp(width * rightFraction, rightMin, rightMax);
  SetSides(leftSidebar, 0, left);
  SetSides(rightSidebar, -right, 0);
  SetActive(leftSidebar, !isLeftFolded);
  SetActive(rightSidebar, !isRightFolded);
  // From here on these are the board's margins: 460.8 becomes 468.8, a folded side 0.
  left = isLeftFolded ? 0 : left + gap;
  right = isRightFolded ? 0 : right + gap;
  SetSides(gridArea, left, -right);
  SetPosition(leftHandle, {left, 0});
  SetPosition(rightHandle, {-right, 0});
  SetAngle(leftArrow, isLeftFolded ? 0 : 180);  // it points to where the panel goes
  SetAngle(rightArrow, isRightFolded ? 180 : 0);
}

}  // namespace features
