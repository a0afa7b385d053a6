#pragma once
// What the rest of the menu knows of its layout on phones.

#include "engine/assets/asset.h"
#include "menu/common.h"

namespace menu {

struct MobileMenuChromeSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "MobileMenuChrome";
  bool centerBuildingChoices = true;
  float buildingChoiceScale = 1.6f, buildingChoiceVeilAlpha = 0.6f;
  FIELDS(MobileMenuChromeSO, centerBuildingChoices, buildingChoiceScale, buildingChoiceVeilAlpha)

  static const MobileMenuChromeSO& Load() {
    static const MobileMenuChromeSO defaults;
    Ref<MobileMenuChromeSO> authored = engine::Load<MobileMenuChromeSO>(ResourcePath);
    return authored ? *authored : defaults;
  }
};

struct MobileMenuChrome {
  static inline float ExtraTop = 0, ExtraBottom = 0;  // how much taller the bars have become
  static inline Ref<Component> Instance;              // whoever lays the menu out; none on desktops
};

}  // namespace menu
