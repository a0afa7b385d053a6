#pragma once
// How rare a cosmetic is, with the colours and words that every screen shows for it.

#include <string>

#include "base/vector.h"

namespace content {

enum class CosmeticRarity { Common, Rare, Epic, Legendary };
ENUM(CosmeticRarity, Common, Rare, Epic, Legendary)

// Any other value is shown as common.
struct CosmeticRarityInfo {
  static std::string_view Slug(CosmeticRarity rarity);
  static std::string_view FrenchName(CosmeticRarity rarity);
  static std::string Name(CosmeticRarity rarity);
  static std::string SkinName(CosmeticRarity rarity);

  static base::Color Border(CosmeticRarity rarity);
  static base::Color Fill(CosmeticRarity rarity);
  static base::Color FillTop(CosmeticRarity rarity);
  static base::Color Highlight(CosmeticRarity rarity);
  static base::Color Hex(std::uint32_t rgb);
};

}  // namespace content
