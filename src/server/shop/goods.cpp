/*
 * Finds names and champions for a type and an id, tells whether a user owns the item, and adds it
 * to the user. Find asks the catalogue that belongs to the type, and LookUp makes sure there is a
 * name in any case. Plunder builds on these: Draw picks a prize by weight, and GiveItem unlocks it
 * or pays gold for what was owned.
 */
#include "server/shop/goods.h"

#include "base/clock.h"
#include "base/date.h"
#include "base/random.h"
#include "content/catalogues.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/identity_catalogue.h"
#include "server/players/ownership.h"

namespace server {
namespace {

// A skin counts only if its id is the one asked for, whatever else GetSkin may return. A missing
// pawn gives unknown goods, and skins of the king name no champion.
Goods SkinOf(const content::PawnSO* pawn, base::Name id) {
  const content::SkinSO* skin = pawn ? pawn->GetSkin(id) : nullptr;
  if (!skin || skin->skinId != id) return {};
  return {pawn->GetLocalizedSkinName(skin), pawn->isKing ? "" : pawn->pawnId.String(), true};
}

Goods Named(const content::IdentityItem* item) { return item ? Goods{item->Name(), "", true} : Goods{}; }

// A type whose catalogue lacks the id falls through the other checks to the empty Goods at the
// end. Ridoz and boats are compared by id once more, as with skins.
Goods Find(std::string_view type, const std::string& id) {
  const content::Catalogues& all = content::Get();
  base::Name name = base::Name::Find(id);
  if (type == championType)
    if (const content::PawnSO* pawn = all.pawns.GetPawnById(name)) return {pawn->LocalizedName(), id, true};
  if (type == "PAWN_SKIN")
    for (const content::PawnSO* pawn : all.pawns.allPawns)
      if (Goods skin = SkinOf(pawn, name); skin.isKnown) return skin;
  if (type == "__KING_SKIN") return SkinOf(all.pawns.kingPawn, name);
  if (type == "RIDOZ")
    if (auto* ridoz = all.ridoz.GetById(name); ridoz && ridoz->ridozId == name) return {ridoz->displayName, "", true};
  if (type == "BOAT")
    if (auto* boat = all.boats.GetById(name); boat && boat->boatId == name) return {boat->displayName, "", true};
  if (type == "EMOTE")
    if (const content::EmoteSO* emote = all.emotes.GetById(name)) return {emote->emoteName, "", true};
  if (type == "AVATAR" && all.avatars.GetSprite(id)) return {all.avatars.NameOf(id), "", true};
  if (type == "BORDER") return Named(content::AvatarBorderCatalog().Get(id));
  if (type == "NAMESTYLE") return Named(content::NameStyleCatalog().Get(id));
  if (type == "PLATE") return Named(content::PlateCatalog().Get(id));
  if (type == content::ChampionVoiceCatalog::ItemType)
    if (auto* line = content::ChampionVoiceCatalog::Get(id)) return {line->frenchName, line->pawnId.String(), true};
  return {};
}

}  // namespace

Goods LookUp(std::string_view type, const std::string& id) {
  Goods found = Find(type, id);
  return found.isKnown ? found : Goods{.name = id};
}

// Types without a rule of their own share unlockedItems, which holds ids without types, so an id
// must not be used for two of these types.
bool Owns(const User& user, std::string_view type, std::string_view id) {
  if (type == "PAWN_SKIN" || type == "__KING_SKIN") return OwnsSkin(user, id);
  if (type == "RIDOZ") return OwnsRidoz(user, id);
  if (type == "BOAT") return OwnsBoat(user, id);
  if (type == "EMOTE") return OwnsEmote(user, id);
  return std::ranges::count(type == championType ? user.unlockedPawns : user.unlockedItems, id) > 0;
}

// Asks Owns first, so no id is added that already counts as owned.
bool Unlock(User& user, std::string_view type, const std::string& id) {
  if (Owns(user, type, id)) return false;
  (type == championType ? user.unlockedPawns : user.unlockedItems).push_back(id);
  return true;
}

// Each chest gets a new id, which tells apart two of the same kind when one is opened.
void GiveChest(User& user, const std::string& chestId, const std::string& source) {
  user.chests.push_back({base::NewUuid(), chestId, source, base::IsoText(base::UtcMilliseconds())});
}

namespace {

// Each prize is as likely as its share of the total weight. With weights 70, 25 and 5 and a lot of
// 80, the first leaves 10 and the second -15, so the second is drawn. A weight of 0 is never
// drawn.
const Prize& Draw(const std::vector<Prize>& pool, base::Random& random) {
  int total = 0;
  for (const Prize& prize : pool) total += prize.weight;
  int lot = random.Below(total);
  for (const Prize& prize : pool)
    if ((lot -= prize.weight) < 0) return prize;
  throw std::runtime_error("a pool of loot is empty");
}

// On entry the amount is the gold paid for a duplicate. With 50, an owned item adds 50 gold and
// the card keeps the number; a new one adds none and the card shows 1.
void GiveItem(User& user, net::ChestLootInfo& card) {
  Goods goods = LookUp(card.type, card.itemId);
  card.displayName = goods.name;
  card.pawnId = goods.pawnId;
  card.wasDuplicate = !Unlock(user, card.type, card.itemId);
  if (card.wasDuplicate) user.gold += card.amount;
  else card.amount = 1;
}

}  // namespace

// Draws one card from each pool of the chest. Items are given at once, so if two pools yield the
// same one, the second is a duplicate. An unknown chest or pool makes at() throw.
Haul Plunder(User& user, const std::string& chestId, const LootTable& table, base::Random& random) {
  Haul haul;
  for (const std::string& pool : table.chests.at(chestId)) {
    const Prize& prize = Draw(table.pools.at(pool), random);
    // Both bounds can come up: from 10 to 20 it is 10 plus a number below 11.
    net::ChestLootInfo card{.type = prize.type, .amount = prize.least + random.Below(prize.most - prize.least + 1)};
    if (!prize.items.empty()) {
      card.itemId = random.Pick(prize.items);
      GiveItem(user, card);
    }
    if (card.type == "GOLD") user.gold += card.amount;
    if (card.type == "DIAMONDS") user.diamonds += card.amount;
    if (card.type == "XP") haul.xp += card.amount;
    haul.loot.push_back(std::move(card));
  }
  return haul;
}

}  // namespace server
