#pragma once
// Flat colours on the skeletons of a figure: silhouettes, and auras that read as a glowing outline.

#include "features/common.h"

namespace features {

struct ThroneRigFx {
  static constexpr std::string_view FillPath = "ThroneRoom/ThroneFill", AuraName = "Aura";
  static constexpr Color AuraGold{1, 0.85f, 0.42f, 0.9f}, AuraBlue{0.45f, 0.78f, 1, 0.9f},
      AuraRed{1, 0.42f, 0.49f, 0.9f}, SilhouetteColor{0.8f, 0.86f, 1, 1};

  static void SetFill(Part root, Color color);
  static void SetTint(Part root, Color color);
  static void SetAura(Part root, Color color, float width);
  static void ClearAura(Part root);
  static void Clear(Part root);  // aura and fill
};

}  // namespace features
