/*
 * Answers requests to list and buy offers and to list and open chests. Buying and opening work on
 * a copy of the user, which is changed in memory and saved once, before signals are raised and
 * messages sent. Sell decides on a purchase and Purchase keeps and tells it; OpenChest leaves the
 * drawing to Plunder.
 */
#include "server/shop/shop_desk.h"

#include "core/model/server_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/shop/goods.h"

namespace server {
namespace {

// Serves both actions: purchaseItem uses the item and the currency, openChest the chestUid.
struct ShopRequest {
  std::string itemId, currency, chestUid;
  FIELDS(ShopRequest, itemId, currency, chestUid)
};

// Rounded up, so that nothing that has a price is free.
int Discounted(int price, const Offer& offer) { return (price * (100 - offer.discount) + 99) / 100; }

// Gold comes first for an offer that has both prices.
std::string UsualCurrency(const Offer& offer) { return offer.gold > 0 ? "GOLD" : "DIAMONDS"; }

// Price and FinalPrice are in the usual currency, while the last fields give both currencies, with
// 0 for one that the offer can't be paid in. At 50 percent off, 99 becomes (99 * 50 + 99) / 100 =
// 50.
core::ShopItemInfo Listed(const Offer& offer, const User& user) {
  Goods goods = LookUp(offer.type, offer.id);
  int price = offer.gold > 0 ? offer.gold : offer.diamonds;
  return {.ItemId = offer.id,
          .ItemType = offer.type,
          .DisplayName = goods.name,
          .PawnId = net::UnlessEmpty(goods.pawnId),
          .CurrencyType = UsualCurrency(offer),
          .Price = price,
          .DiscountPercent = offer.discount,
          .FinalPrice = Discounted(price, offer),
          .IsOwned = Owns(user, offer.type, offer.id),
          .PriceGold = offer.gold,
          .PriceDiamonds = offer.diamonds,
          .FinalPriceGold = Discounted(offer.gold, offer),
          .FinalPriceDiamonds = Discounted(offer.diamonds, offer)};
}

}  // namespace

ShopDesk::ShopDesk(const DeskParts& parts) : _parts(parts) {
  Actions& actions = _parts.actions;
  actions.On("getShop", [this](const UserId& sender) { TellOffers(_parts.users.Get(sender)); });
  actions.On<ShopRequest>("purchaseItem", [this](const UserId& sender, const ShopRequest& ask) {
    Purchase(_parts.users.Get(sender), ask.itemId, ask.currency);
  });
  actions.On("getChests", [this](const UserId& sender) {
    _parts.connections.Send(sender, net::ChestList{_parts.users.Get(sender).chests});
  });
  actions.On<ShopRequest>("openChest", [this](const UserId& sender, const ShopRequest& ask) {
    OpenChest(_parts.users.Get(sender), ask.chestUid);
  });
}

void ShopDesk::TellOffers(const User& user) {
  const Shop& shop = _parts.data.shop;
  std::vector<core::ShopItemInfo> items;
  for (const Offer& offer : shop.offers)
    if (IsOnSale(offer)) items.push_back(Listed(offer, user));
  _parts.connections.Send(user.id, net::ShopResult{shop.commonItems.hiddenChampions, std::move(items),
                                                   core::FreeRotationInfo{.FreePawnIds = shop.freeRotation}});
}

// Goes by the champion that the goods belong to, so hiding one also takes his skins and voice
// lines off sale. Goods without a champion have an empty pawnId and stay.
bool ShopDesk::IsOnSale(const Offer& offer) const {
  return std::ranges::count(_parts.data.shop.commonItems.hiddenChampions, LookUp(offer.type, offer.id).pawnId) == 0;
}

// Sell leaves the user untouched when it refuses, so the balances in the answer are right either
// way.
void ShopDesk::Purchase(User user, const std::string& itemId, const std::string& currency) {
  int diamondsBefore = user.diamonds;
  std::string error = Sell(user, itemId, currency);
  if (error.empty()) _parts.users.Save(user);
  // The signal goes by the balance, not by the currency asked for, since that may have been left
  // empty. It comes after the save, so listeners who look the user up find the purchase.
  if (user.diamonds < diamondsBefore) paidInDiamonds.Raise(user.id);
  _parts.connections.Send(user.id, net::PurchaseResult{.success = error.empty(),
                                                       .error = net::UnlessEmpty(error),
                                                       .gold = user.gold,
                                                       .diamonds = user.diamonds,
                                                       .itemId = itemId});
}

// Returns an error, or an empty text once the price is paid and the item unlocked. All checks come
// before the first change. The king's skins need no champion.
std::string ShopDesk::Sell(User& user, const std::string& itemId, const std::string& currency) const {
  const std::vector<Offer>& offers = _parts.data.shop.offers;
  auto offer = std::ranges::find(offers, itemId, &Offer::id);
  if (offer == offers.end() || !IsOnSale(*offer)) return "notForSale";
  if (Owns(user, offer->type, itemId)) return "alreadyOwned";
  if (offer->type == "PAWN_SKIN" && !Owns(user, championType, LookUp(offer->type, itemId).pawnId))
    return "championNotOwned";

  std::string paidIn = currency.empty() ? UsualCurrency(*offer) : currency;
  // A currency that is neither of the two gets the price 0, as does one that the offer has no
  // price in. Both end as "wrongCurrency", which must be checked before the balance, because any
  // balance covers 0.
  int price = Discounted(paidIn == "GOLD" ? offer->gold : paidIn == "DIAMONDS" ? offer->diamonds : 0, *offer);
  int& balance = paidIn == "GOLD" ? user.gold : user.diamonds;
  if (price <= 0) return "wrongCurrency";
  if (balance < price) return "insufficientBalance";
  balance -= price;
  Unlock(user, offer->type, itemId);
  return "";
}

// Opens a chest once, however often it is asked for.
void ShopDesk::OpenChest(User user, const std::string& chestUid) {
  const Economy& economy = _parts.data.economy;
  // The same request again, perhaps because the answer got lost, gets the stored loot and draws
  // nothing. Only the latest chest is remembered; an older one is unknown by then.
  if (user.lastChest && user.lastChest->chestUid == chestUid) return TellChest(user);
  auto chest = std::ranges::find(user.chests, chestUid, &net::PendingChestInfo::chestUid);
  if (chest == user.chests.end() || !economy.loot.chests.contains(chest->chestId))
    return _parts.connections.Send(
        user.id,
        net::ChestOpened{.error = "unknownChest", .gold = user.gold, .diamonds = user.diamonds, .chestUid = chestUid});
  // Copied because erase invalidates the iterator. A chest that the loot table doesn't have was
  // turned down above and stays with the user.
  std::string chestId = chest->chestId;
  user.chests.erase(chest);
  Haul haul = Plunder(user, chestId, economy.loot, _parts.random);
  // XP is gained before the save, so the removed chest, its loot and the new levels are kept
  // together.
  std::vector<net::LevelRewardInfo> levels = GainXp(user, haul.xp, economy);
  user.lastChest = {.success = true, .chestUid = chestUid, .chestId = chestId, .loot = std::move(haul.loot)};
  _parts.users.Save(user);
  chestOpened.Raise(user.id);

  TellChest(user);
  if (haul.xp > 0) _parts.connections.Send(user.id, XpMessage(user, haul.xp, "chest", economy));
  if (!levels.empty()) _parts.connections.Send(user.id, LevelUpMessage(user, levels));
}

// Needs lastChest to be set. The balances are filled in from the user as he is now, so a repeated
// answer shows the gold he has, not what he had at the opening.
void ShopDesk::TellChest(const User& user) const {
  net::ChestOpened message = *user.lastChest;
  message.gold = user.gold;
  message.diamonds = user.diamonds;
  _parts.connections.Send(user.id, message);
}

}  // namespace server
