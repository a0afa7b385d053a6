#include "ui/identity/reward_icon.h"

#include "engine/assets/theme.h"
#include "ui/identity/rarity_icon.h"

namespace ui {

using namespace engine;

void RewardIcon::Created() {
  if (!itemId.empty()) Show(CosmeticIconResolver::Resolve(itemId));
}

void RewardIcon::Show(const CosmeticInfo& item) {
  itemId.clear();
  SetSprite(picture, item.Icon);
  SetActive(picture, static_cast<bool>(item.Icon));
  SetActive(unknown, !item.Icon);
  if (frame) frame->borderColor = item.Rarity ? CosmeticRarityInfo::Border(*item.Rarity) : ThemeColor("border");
  RarityIcon::AttachCorner(this, item.Rarity, gemSize);
}

}  // namespace ui
