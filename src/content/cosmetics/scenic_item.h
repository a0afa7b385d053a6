#pragma once
// What boats and mascots have in common: a skeleton that stands beside the board, in menus and in the throne room.

#include <vector>

#include "base/vector.h"
#include "content/cosmetics/cosmetic_rarity.h"
#include "content/sound_entry.h"

namespace content {

struct ScenicItem {
  std::string displayName;
  CosmeticRarity rarity = CosmeticRarity::Common;
  SpriteId portrait;
  TemplateId prefab;
  SkeletonId skeletonDataAsset;
  std::string lobbyAnimation = "idle";
  base::Vec3 localOffset;  // on the player's own side of the board
  base::Vec3 localScale{1, 1, 1};
  base::Vec3 opponentOffset;
  base::Vec3 opponentScale{1, 1, 1};
  base::Vec2 previewOffset;
  base::Vec3 previewScale{1, 1, 1};
  float lobbyScale = 1;
  float throneScale = 1;
  float uiPreviewScale = 1;
  base::Vec2 uiPreviewOffset;
  FIELDS(ScenicItem, displayName, rarity, portrait, prefab, skeletonDataAsset, lobbyAnimation, localOffset, localScale,
         opponentOffset, opponentScale, previewOffset, previewScale, lobbyScale, throneScale, uiPreviewScale,
         uiPreviewOffset)

  // The drawing tool names everything of an item alike, "boat_radeau"; what is unset takes those.
  void UseDrawnArt(const std::string& kind, base::Name id);
};

// Of two with one skeleton the later counts.
template <class Item>
const Item* ItemWithSkeleton(const std::vector<Item>& items, SkeletonId skeletonData) {
  const Item* found = nullptr;
  for (const Item& item : items)
    if (skeletonData && item.skeletonDataAsset == skeletonData) found = &item;
  return found;
}

}  // namespace content
