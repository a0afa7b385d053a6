#pragma once
// The plain way to present the players: their names slide in from the sides, and fade.

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "match/common.h"

namespace match {

// Times are seconds of game time.
struct SlidingNames {
  Ref<Object> affichageNameBlue, affichageNameRed;
  Ref<engine::Group> namePlayerBlueCanvasGroup, namePlayerRedCanvasGroup;
  Ref<engine::Text> namePlayerBlueText, namePlayerRedText;
  float nameTotalDuration = 2.67f, nameSlideInDuration = 0.67f;
  float nameSlideOffset = 500;  // canvas units
  float nameAlphaZeroEnd = 0.5f, nameAlphaFadeInEnd = 1, nameAlphaHoldEnd = 2, nameAlphaFadeOutEnd = 2.67f;

  void HideNames() const;
  Sequence PlayNameAnimation(bool isLocal, std::string name) const;
};

}  // namespace match
