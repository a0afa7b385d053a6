#pragma once
// What the ladder screen is made of: assets/RankingScreen.json. Without it the older panel stands in.

#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

struct RankingScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "RankingScreen";

  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  Ref<Sprite> goldIcon, xpIcon, diamondIcon, chestIcon;
  FIELDS(RankingScreenSO, panelPrefab, panelPrefabMobile, goldIcon, xpIcon, diamondIcon, chestIcon)

  static Ref<RankingScreenSO> Load() { return engine::Load<RankingScreenSO>(ResourcePath); }
};

}  // namespace features
