#pragma once
// Shares the screen's width between the editor's two sidebars and the board between them.

#include "features/common.h"

namespace features {

struct PuzzleEditorSidebarLayout : Component {
  static constexpr bool needsRectangle = true;

  Ref<Object> leftSidebar, rightSidebar, gridArea;
  float leftFraction = 0.24f, leftMin = 380, leftMax = 560;
  float rightFraction = 0.27f, rightMin = 420, rightMax = 620;
  float gap = 8;
  FIELDS(PuzzleEditorSidebarLayout, leftSidebar, rightSidebar, gridArea, leftFraction, leftMin, leftMax, rightFraction,
         rightMin, rightMax, gap)

  void Apply();

  void Enabled() override { Apply(); }
  void Resized() override { Apply(); }
};

}  // namespace features
