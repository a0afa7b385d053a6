#pragma once
// How an attempt at a puzzle went, and what the panel shows of it.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"

namespace match {
class PuzzleFlow;
}

namespace features {

struct PuzzleResult {
  const PuzzleSO& puzzle;
  bool success = false;
  int stars = 0, bestBefore = 0;
  int turns = 0;
  int index = 0;  // in its list
  bool isInList = false, hasNext = false;

  static PuzzleResult Of(const match::PuzzleFlow& puzzles, bool success);
  int TurnsToSave() const;  // for one more star
  std::string StarHint() const;
};

// The three stars of a result. Those held before are there at once, new ones pop in, missed ones stay as ghosts.
class PuzzleResultStars : public Component {
 public:
  std::vector<Ref<Graphic>> resultStarFills;
  Ref<Text> resultStarsHint;
  float starFirstDelay = 0.55f, starInterval = 0.22f, hintFadeSeconds = 0.3f;  // real seconds, as all times here
  float recordGhostAlpha = 0.3f;
  Ref<Sprite> burstSprite;
  Color burstColor{1, 0.9529412f, 0.76862746f, 1};
  int burstCount = 8;
  float burstDistance = 34, burstParticleSize = 7, burstDelay = 0.18f, burstDuration = 0.42f;
  FIELDS(PuzzleResultStars, resultStarFills, resultStarsHint, starFirstDelay, starInterval, hintFadeSeconds,
         recordGhostAlpha, burstSprite, burstColor, burstCount, burstDistance, burstParticleSize, burstDelay,
         burstDuration)

  void Show(const PuzzleResult& result);
  void Write(const PuzzleResult& result);  // its words anew

 private:
  Sequence AnimateStars(int first, int stars, bool isNewRecord);
  Sequence Pop(Ref<Graphic> star);
  Sequence Burst(Ref<Graphic> star);

  std::vector<Color> _starFillColors;  // as authored
  engine::SequenceHandle _animation;
};

// What the panel shows once a puzzle is decided: a crest, stars where there are medals, and where to go from here.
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
  void Write(const PuzzleResult& result);  // its words anew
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
