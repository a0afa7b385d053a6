#pragma once
// An item as the purchase popup presents it.

#include "content/cosmetics/cosmetic_type.h"
#include "content/cosmetics/emotes.h"
#include "content/cosmetics/ridoz.h"
#include "content/pawns/pawn_so.h"
#include "core/model/server_records.h"
#include "features/common.h"

namespace features {

enum class ShopKind { KingSkin, Ridoz, Boat, Emote, Champion, ChampionSkin };
std::optional<content::CosmeticType> CosmeticTypeOf(ShopKind kind);  // none of champions and their skins
ShopKind ShopKindOf(content::CosmeticType type);

// As a card shows it.
struct ShopItemFace {
  std::string name;  // its id, where the catalogues don't know it
  Ref<Sprite> icon;  // the popup has it where there is neither a rig nor a splash
  std::optional<content::CosmeticRarity> rarity;
};

struct PurchaseRequest : ShopItemFace {
  ShopKind kind = ShopKind::KingSkin;
  std::string itemId;
  std::optional<core::ShopItemInfo> price;
  std::string typeLabel, description;
  Ref<Sprite> typeIcon;  // in place of the kind's own
  Ref<Sprite> splash;
  Ref<engine::SkeletonAsset> rig;
  std::string rigAnimation;
  Color glow{0.31f, 0.86f, 1, 0.35f};
  const content::PawnSO* champion = nullptr;  // where it is one
  const content::PawnSO* owner = nullptr;     // the same, or the champion whose skin it is
  const content::EmoteSO* emote = nullptr;
  std::vector<const content::RidozSO*> reraze;  // that may play the emote
  std::string equippedRidozId;
};

// Champions and their skins need the champion.
ShopItemFace FaceOf(ShopKind kind, const std::string& itemId, const content::PawnSO* champion = nullptr);
// With all that the catalogues know of the item.
PurchaseRequest PurchaseRequestFor(ShopKind kind, const std::string& itemId, const core::ShopItemInfo* price,
                                   const content::PawnSO* champion = nullptr);

}  // namespace features
