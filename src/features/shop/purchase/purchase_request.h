#pragma once
// An item as the purchase popup presents it.

#include "content/cosmetics/emotes.h"
#include "content/cosmetics/ridoz.h"
#include "content/pawns/pawn_so.h"
#include "core/model/server_records.h"
#include "features/common.h"
#include "features/shop/shop_kind.h"

namespace features {

struct PurchaseRequest {
  ShopKind kind = ShopKind::KingSkin;
  std::string itemId;
  std::optional<core::ShopItemInfo> price;
  std::string name, typeLabel, description;
  Ref<Sprite> typeIcon;  // in place of the kind's own
  Ref<Sprite> splash;
  Ref<engine::SkeletonAsset> rig;
  std::string rigAnimation;
  Ref<Sprite> icon;  // where there is neither a rig nor a splash
  Color glow{0.31f, 0.86f, 1, 0.35f};
  std::optional<content::CosmeticRarity> rarity;
  const content::PawnSO* champion = nullptr;  // where it is one
  const content::EmoteSO* emote = nullptr;
  std::vector<const content::RidozSO*> reraze;  // that may play the emote
  std::string equippedRidozId;
};

// With all that the catalogues know of the item. Champions and their skins need the champion.
PurchaseRequest PurchaseRequestFor(ShopKind kind, const std::string& itemId, const core::ShopItemInfo* price,
                                   const content::PawnSO* champion = nullptr);

}  // namespace features
