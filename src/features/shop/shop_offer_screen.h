#pragma once
// The templates that the shop makes its windows of: assets/ShopOfferScreen.json.

#include "content/device/layouts.h"

namespace features {

struct ShopOfferScreenSO : content::ScreenAsset<ShopOfferScreenSO> {
  static constexpr std::string_view ResourcePath = "ShopOfferScreen";

  engine::Ref<engine::Template> ownedSwitchPrefab, purchasePrefab, purchasePrefabMobile;
  FIELDS(ShopOfferScreenSO, ownedSwitchPrefab, purchasePrefab, purchasePrefabMobile)
};

}  // namespace features
