/*
 * Holds the templates, sprites and font with which rarities are shown, loaded as one asset by its
 * resource name, and picks the icon of a rarity.
 */
#pragma once
// What shows how rare things are: assets/RarityScreen.json.

#include "content/cosmetics/cosmetic_rarity.h"
#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"
#include "engine/text/font.h"

namespace ui {

using content::CosmeticRarity, content::CosmeticRarityInfo;

struct RarityScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "RarityScreen";

  engine::Ref<engine::Template> badgePrefab, revealFxPrefab, unlockPopupPrefab;
  std::array<engine::Ref<engine::Sprite>, 4> icons;
  engine::Ref<engine::Sprite> round, spark, dot;
  engine::Ref<engine::Font> font;
  bool revealFxEnabled = true;
  FIELDS(RarityScreenSO, badgePrefab, revealFxPrefab, unlockPopupPrefab, icons, round, spark, dot, font,
         revealFxEnabled)

  static engine::Ref<RarityScreenSO> Instance() { return engine::Load<RarityScreenSO>(ResourcePath); }
  // The rarity's number is the index, so the icons have to stand in the order of the enum. A
  // number of 4 or more gives null instead of a read past the array.
  engine::Ref<engine::Sprite> IconFor(CosmeticRarity rarity) const {
    auto index = static_cast<std::size_t>(rarity);
    return index < icons.size() ? icons[index] : nullptr;
  }
};

}  // namespace ui
