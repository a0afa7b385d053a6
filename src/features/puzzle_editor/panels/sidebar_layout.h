#pragma once
// Shares the screen's width between the editor's two sidebars and the board between them. On phones each can be folded
// away by the handle at its edge.

#include <array>

#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"

namespace features {

struct PuzzleEditorSidebarLayout : Component {
  static constexpr bool needsRectangle = true;

  Ref<Object> leftSidebar, rightSidebar, gridArea;
  Ref<Button> leftHandle, rightHandle;
  Ref<Object> leftArrow, rightArrow;
  float leftFraction = 0.24f, leftMin = 380, leftMax = 560;
  float rightFraction = 0.27f, rightMin = 420, rightMax = 620;
  float gap = 8;
  bool isLeftFolded = false, isRightFolded = false;
  FIELDS(PuzzleEditorSidebarLayout, leftSidebar, rightSidebar, gridArea, leftHandle, rightHandle, leftArrow, rightArrow,
         leftFraction, leftMin, leftMax, rightFraction, rightMin, rightMax, gap, isLeftFolded, isRightFolded)

  void Apply();
  void ShowRight();

  void Created() override;
  void Enabled() override { Apply(); }
  void Resized() override { Apply(); }
};

}  // namespace features
