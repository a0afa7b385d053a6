#pragma once
// Walks the character beside it after the player, also to where the player fell.

#include "features/common.h"

namespace features {

class SmallGameChaseAI : public Component {
 public:
  float speedRatio = 0.75f;  // of the player's speed
  float stopDistanceTiles = 0.75f;
  float repathInterval = 0.4f;
  float aggroRangeTiles = 0;  // 0: from anywhere
  FIELDS(SmallGameChaseAI, speedRatio, stopDistanceTiles, repathInterval, aggroRangeTiles)

  void Frame() override;

 private:
  double _nextRepath = 0;
};

}  // namespace features
