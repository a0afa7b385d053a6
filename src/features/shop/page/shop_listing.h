#pragma once
// Which items the shop lists: what the game's catalogues have, joined with the server's prices and with what the player
// owns.

#include "content/pawns/pawn_so.h"
#include "core/model/server_records.h"
#include "features/shop/purchase/purchase_request.h"

namespace features {

enum class ShopCategory { Reduction, Champions, ChampionSkins, KingSkins, Ridoz, Boat, Emote };
ENUM(ShopCategory, Reduction, Champions, ChampionSkins, KingSkins, Ridoz, Boat, Emote)

struct ShopEntry {
  ShopKind kind = ShopKind::Champion;
  std::string itemId;
  bool owned = false;
  const content::PawnSO* champion = nullptr;  // the item itself, or who wears it
  std::optional<core::ShopItemInfo> price;
};

struct ShopFilter {
  bool showOwned = false;
  bool showAllSkins = true;  // also those of champions that the player doesn't own
};

struct ShopListing {
  static std::vector<ShopEntry> BuildEntries(ShopCategory category, ShopFilter filter);  // in the catalogues' order
  static bool HasDiscounts(ShopFilter filter);
  static int CountOwned(ShopCategory category, ShopFilter filter);
};

}  // namespace features
