#pragma once
// What the panel shows once a puzzle is decided: a crest, stars where there are medals, and where to go from here.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/button.h"
#include "features/puzzles/play/puzzle_result_stars.h"

namespace features {

class PuzzleEndPanels : public Component {
 public:
  Ref<Object> infoPuzzleNormalEnd, infoPuzzleMedal;
  Ref<Button> normalRestartButton, normalNextPuzzleButton, medalRestartButton;
  std::vector<Ref<Button>> backToListButtons;
  Ref<engine::SkeletonGraphic> normalResultSkeleton;  // serves both panels
  Ref<Text> normalResultText;
  std::string resultVictoryAnimation = "victory_main", resultDefeatAnimation = "defeat_main";
  Color resultVictoryColor{0, 0.624f, 1, 1}, resultDefeatColor{1, 0.25f, 0.35f, 1};
  Ref<PuzzleResultStars> resultStarsRoot;
  Vec2 starWingsPosition{0, 62};
  float starWingsScale = 0.26f;
  // For templates without the crest or its stars.
  Ref<Object> normalSuccessObject, normalFailObject, medalSuccessObject, medalFailObject, legacyMedalPanel;
  FIELDS(PuzzleEndPanels, infoPuzzleNormalEnd, infoPuzzleMedal, normalRestartButton, normalNextPuzzleButton,
         medalRestartButton, backToListButtons, normalResultSkeleton, normalResultText, resultVictoryAnimation,
         resultDefeatAnimation, resultVictoryColor, resultDefeatColor, resultStarsRoot, starWingsPosition,
         starWingsScale, (normalSuccessObject, MayMiss), (normalFailObject, MayMiss), (medalSuccessObject, MayMiss),
         (medalFailObject, MayMiss), (legacyMedalPanel, MayMiss))

  void Show(const PuzzleResult& result);
  void Hide();
  bool HasStarResult() const { return normalResultSkeleton && resultStarsRoot; }

 private:
  struct WingsPlace {
    Ref<Object> parent;
    Vec2 position;
    float scale = 1;
  };
  void ShowMedalEnd(const PuzzleResult& result);
  void ShowNormalEnd(const PuzzleResult& result);
  void PlaceWings(bool inStarEnd);
  void PlayResultWings(bool success);

  std::optional<WingsPlace> _wingsAuthored;
};

}  // namespace features
