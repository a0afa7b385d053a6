#pragma once
// The player's king, and the light that he throws over the whole page.

#include "features/common.h"

namespace features {

class ProfileKing : public Component {
 public:
  Ref<Graphic> glowMain, glowSecond;
  float glowAlpha = 0.5f, glowSecondAlpha = 0.28f;
  Ref<Picture> kingSplash;
  Ref<Object> kingShade;  // the card in which he stands
  FIELDS(ProfileKing, glowMain, glowSecond, glowAlpha, glowSecondAlpha, kingSplash, kingShade)

  void ApplyKingSkin(std::string_view skinId);
  void ShowArt(bool isShown) { SetActive(kingShade, isShown); }
};

}  // namespace features
