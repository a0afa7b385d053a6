/*
 * Declares the component that shows one puzzle at a time. Show replaces everything in it, and Late
 * only keeps the title's height in step with its width.
 */
#pragma once
// The right column of the training: the chosen puzzle, and the button that starts it.

#include "engine/ui/fitter.h"
#include "engine/ui/scroll_view.h"
#include "features/community/board/puzzle_board_preview.h"
#include "features/training/champion_tutorial_catalog.h"

namespace features {

class TrainingPreview : public Component {
 public:
  // Shared by the picture and the board: it is active when there is either of them to show.
  Ref<Object> illustrationHost;
  Ref<PuzzleBoardPreview> boardPreview;
  Ref<Picture> illustration;
  Ref<engine::AspectFitter> illustrationFitter;
  Ref<Text> tagText, puzzleTitleText, objectiveText, descriptionText, hintText, solveLabel;
  Ref<engine::LayoutElement> puzzleTitleLayout;
  // Values below 1 count as 1.
  int puzzleTitleMaxLines = 2;
  Ref<engine::ScrollView> descriptionScroll;
  Ref<Button> solveButton;
  Ref<Object> solveGlow;
  FIELDS(TrainingPreview, illustrationHost, boardPreview, illustration, illustrationFitter, tagText,
         puzzleTitleText, objectiveText,
         descriptionText, hintText, solveLabel, puzzleTitleLayout, puzzleTitleMaxLines, descriptionScroll, solveButton,
         solveGlow)

  void Show(const TrainingEntry& entry, TrainingList list, int index);
  void Late() override;

 private:
  void ShowBoard(const PuzzleSO* puzzle);
  void ShowPicture(Ref<Sprite> picture);
  void ShowSolveButton(bool unlocked, bool exists);
  void FitPuzzleTitle();

  // The width the title was last fitted to. It starts at -1, which no laid out title has, so the
  // first Late fits it.
  float _titleFitWidth = -1;
};

}  // namespace features
