/*
 * Fills a reward tile from an item: picture or placeholder, border colour and the gem in the
 * corner.
 */
#include "ui/identity/reward_icon.h"

#include "engine/assets/theme.h"
#include "ui/identity/rarity_icon.h"

namespace ui {

using namespace engine;

namespace {

// A modest border leaves most of its picture empty.
float ZoomFor(const Sprite& icon) {
  // Distances from the picture's middle to the edges of its pixels. If 100 units hold pixels from
  // 20 to 70, low is 30 and high 20; the larger counts, so the zoom is 50 / 30 = 1.67.
  Vec2 half = icon.size / 2, low = half - icon.offset, high = icon.offset + icon.pixels.Size() - half;
  return base::Clamp(std::min(half.x / std::max(low.x, high.x), half.y / std::max(low.y, high.y)), 1.f, 1.7f);
}

}  // namespace

void RewardIcon::Created() {
  if (!itemId.empty()) Show(CosmeticIconResolver::Resolve(itemId));
}

void RewardIcon::Show(const CosmeticInfo& item) {
  // If Created runs after this, an itemId left here would replace the item.
  itemId.clear();
  SetSprite(picture, item.Icon);
  SetScale(picture, item.Icon ? ZoomFor(*item.Icon) : 1);
  SetActive(picture, static_cast<bool>(item.Icon));
  SetActive(unknown, !item.Icon);
  if (frame) frame->borderColor = item.Rarity ? CosmeticRarityInfo::Border(*item.Rarity) : ThemeColor("border");
  RarityIcon::AttachCorner(this, item.Rarity, gemSize);
}

}  // namespace ui
