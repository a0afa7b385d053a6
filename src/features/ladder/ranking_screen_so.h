#pragma once
// What the ladder screen is made of: assets/RankingScreen.json. Without it the older panel stands in.

#include "content/device/layouts.h"
#include "features/common.h"

namespace features {

struct RankingScreenSO : content::ScreenAsset<RankingScreenSO> {
  static constexpr std::string_view ResourcePath = "RankingScreen";

  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  Ref<Sprite> goldIcon, xpIcon, diamondIcon, chestIcon;
  FIELDS(RankingScreenSO, panelPrefab, panelPrefabMobile, goldIcon, xpIcon, diamondIcon, chestIcon)
};

}  // namespace features
