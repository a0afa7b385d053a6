/*
 * Gives each rarity its words and colours from a single table. Every accessor goes through LookOf,
 * so text and colours fall back to common together when the value is out of range.
 */
#include "content/cosmetics/cosmetic_rarity.h"

#include "content/services.h"

namespace content {
namespace {

struct Look {
  std::string_view slug, french;
  std::uint32_t border, fill, fillTop, highlight;
};

const Look& LookOf(CosmeticRarity rarity) {
  // Rows are found by the enum's numeric value and must stay in its order; a rarity added without
  // a row would show as common.
  static constexpr Look looks[] = {
      {"common", "COMMUN", 0x9AA0AB, 0x4A4E57, 0x5C616B, 0xE2E5EA},
      {"rare", "RARE", 0x72C43F, 0x3F6E25, 0x4F8530, 0xD4F7B4},
      {"epic", "ÉPIQUE", 0x5B74FF, 0x33409A, 0x4152B8, 0xDDE3FF},
      {"legendary", "LÉGENDAIRE", 0xFF7A1A, 0xA8460C, 0xC45812, 0xFFE7A6},
  };
  // A negative value becomes a huge index here, so one comparison catches both ends.
  auto index = static_cast<std::size_t>(rarity);
  return looks[index < std::size(looks) ? index : 0];
}

}  // namespace

std::string_view CosmeticRarityInfo::Slug(CosmeticRarity rarity) { return LookOf(rarity).slug; }
std::string_view CosmeticRarityInfo::FrenchName(CosmeticRarity rarity) { return LookOf(rarity).french; }
std::string CosmeticRarityInfo::Name(CosmeticRarity rarity) {
  return Localized("rarity." + std::string(Slug(rarity)), FrenchName(rarity));
}
std::string CosmeticRarityInfo::SkinName(CosmeticRarity rarity) {
  return Localized("rarity.skin." + std::string(Slug(rarity)), "SKIN " + std::string(FrenchName(rarity)));
}

base::Color CosmeticRarityInfo::Border(CosmeticRarity rarity) { return Hex(LookOf(rarity).border); }
base::Color CosmeticRarityInfo::Fill(CosmeticRarity rarity) { return Hex(LookOf(rarity).fill); }
base::Color CosmeticRarityInfo::FillTop(CosmeticRarity rarity) { return Hex(LookOf(rarity).fillTop); }
base::Color CosmeticRarityInfo::Highlight(CosmeticRarity rarity) { return Hex(LookOf(rarity).highlight); }

// Takes red from the top byte of 0xRRGGBB: 0x72C43F gives 114, 196 and 63, each divided by 255,
// and full opacity.
base::Color CosmeticRarityInfo::Hex(std::uint32_t rgb) {
  auto channel = [rgb](int bits) { return static_cast<float>(rgb >> bits & 255) / 255; };
  return {channel(16), channel(8), channel(0), 1};
}

}  // namespace content
