#pragma once
// The player's level and its bar, which fills from where it stood before the match.

#include "engine/text/text.h"
#include "match/common.h"

namespace match {

class LevelBlock : public Component {
 public:
  Ref<engine::Text> levelNumberText, levelCaptionText, xpProgressText;
  Ref<engine::Graphic> xpFill;
  Ref<Object> levelBadge;
  FIELDS(LevelBlock, levelNumberText, levelCaptionText, xpProgressText, xpFill, levelBadge)

  void AnimateLevel(int earnedXp, float delay);  // the profile holds that experience already
  void Stop() { _filling.Stop(); }

 private:
  struct Standing {
    int level, xp, need;
  };
  Sequence Animate(Standing after, int earned, float delay);
  Sequence Fill(float from, float to, float seconds);
  void CelebrateLevel(int level);

  engine::SequenceHandle _filling;
};

}  // namespace match
