#pragma once
// Which list is the campaign, and what its window is made of: assets/KillTheKingScreen.json.

#include "content/device/layouts.h"
#include "engine/graphics/sprite.h"
#include "features/common.h"

namespace features {

struct KillTheKingScreenSO : content::ScreenAsset<KillTheKingScreenSO> {
  static constexpr std::string_view ResourcePath = "KillTheKingScreen";
  base::Name list;
  std::string campaignId = "kill_the_king";  // on the server
  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  Ref<Sprite> tileLight, tileLocked, tileOrb;
  Ref<Sprite> goldIcon, diamondIcon, chestSprite;
  FIELDS(KillTheKingScreenSO, list, campaignId, panelPrefab, (panelPrefabMobile, MayMiss), tileLight, tileLocked,
         tileOrb, goldIcon, diamondIcon, chestSprite)
};

}  // namespace features
