#pragma once
// How splendid a kind of chest is.

#include "features/common.h"
#include "ui/identity/reward_screen.h"

namespace features {

struct ChestFx {
  Color accent, light;
  int particles, rings, confetti;
  float flashPeak, beamWidth, chestScale;
  int rayLayers, motes, orbit;
  bool ripple;
};

const ChestFx& FxFor(ui::ChestTier tier);

struct ChestLook {
  static constexpr float BaseY = -205, Height = 380;  // where a chest stands, and how high a common one is

  static ChestLook Of(std::string_view chestId);

  std::string chestId;
  const ui::ChestArt* art = nullptr;
  ui::ChestTier tier = ui::ChestTier::Commun;
  ChestFx fx = FxFor(tier);

  std::string Name() const { return ui::ChestName(chestId, art); }
  std::string TierLabel() const;
  Vec2 Mouth() const { return {0, fx.chestScale * Height * 0.45f + BaseY}; }
};

}  // namespace features
