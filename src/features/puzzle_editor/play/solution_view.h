#pragma once
// Tells the author that the puzzle has a solution now, or a better one.

#include "core/model/puzzle_data.h"
#include "features/common.h"

namespace features {

struct PuzzleSolutionView : Component {
  Ref<Text> resolvedText, oldTurnsText, newTurnsText, keptText, readyText;
  Ref<Object> arrow, readyIcon;
  Ref<Button> retryButton, editButton, publishButton;
  FIELDS(PuzzleSolutionView, resolvedText, oldTurnsText, newTurnsText, keptText, readyText, arrow, readyIcon,
         retryButton, editButton, publishButton)

  void Show(const core::PuzzleData& puzzle, int turns, int previousBest);
};

}  // namespace features
