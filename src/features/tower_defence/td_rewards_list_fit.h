#pragma once
// On phones the rewards scroll, and a whole number of their rows shows above the Play button.

#include "features/common.h"

namespace features {

class TDRewardsListFit : public Component {
 public:
  Ref<Object> viewport, content, playHost;
  float gapAbovePlay = 40;
  FIELDS(TDRewardsListFit, viewport, content, playHost, gapAbovePlay)

  static void Install(Object& column, Part playButton);
  void Apply();

  void Late() override { Apply(); }

 private:
  float TallestRow() const;

  float _lastHeight = -1;
};

}  // namespace features
