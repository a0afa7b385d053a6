#pragma once
// The three stars of a result. Those held before are there at once, new ones pop in, missed ones stay as ghosts.

#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/puzzles/play/puzzle_result.h"

namespace features {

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

 private:
  Sequence AnimateStars(int first, int stars, bool isNewRecord);
  Sequence Pop(Ref<Graphic> star);
  Sequence Burst(Ref<Graphic> star);

  std::vector<Color> _starFillColors;  // as authored
  engine::SequenceHandle _animation;
};

}  // namespace features
