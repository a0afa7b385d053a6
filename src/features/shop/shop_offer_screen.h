#pragma once
// The templates that the shop makes its windows of: assets/ShopOfferScreen.json.

#include "engine/assets/template.h"

namespace features {

struct ShopOfferScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "ShopOfferScreen";

  engine::Ref<engine::Template> ownedSwitchPrefab, purchasePrefab, purchasePrefabMobile;
  FIELDS(ShopOfferScreenSO, ownedSwitchPrefab, purchasePrefab, purchasePrefabMobile)

  static engine::Ref<ShopOfferScreenSO> Load() { return engine::Load<ShopOfferScreenSO>(ResourcePath); }
};

}  // namespace features
