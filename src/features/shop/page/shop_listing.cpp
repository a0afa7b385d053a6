/*
 * Builds the shop's entries by walking the content catalogues, marking what the player owns and
 * attaching prices. BuildEntries is the central path: AllOf gathers a category's candidates,
 * prices are joined to them, then ShouldShow and, for sales, IsDiscounted drop the rest.
 * HasDiscounts and CountOwned take the same path with showOwned forced, so their answers follow
 * the list's own rules. No result is kept here between calls.
 */
#include "features/shop/page/shop_listing.h"

#include "content/catalogues.h"
#include "features/owned/purchase/price.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"

namespace features {
namespace {

using content::PawnSO, net::NetworkManager, net::Ownership;
using Entries = std::vector<ShopEntry>;

const Ownership& Own() { return NetworkManager::Instance().ownership; }

std::vector<const PawnSO*> ListedChampions() {
  NetworkManager& network = NetworkManager::Instance();
  std::vector<const PawnSO*> listed;
  for (const PawnSO* pawn : content::Get().pawns.allPawns)
    if (pawn && !pawn->isKing && pawn->showInCollection && !network.champions.IsHidden(pawn->pawnId.Text()))
      listed.push_back(pawn);
  return listed;
}

void AppendChampions(Entries& entries) {
  for (const PawnSO* pawn : ListedChampions())
    entries.push_back({ShopKind::Champion, pawn->pawnId.String(), Own().IsPawnOwned(pawn->pawnId.String()), pawn});
}

// The first skin comes with its champion.
void AppendChampionSkins(Entries& entries, bool includeUnownedChampions) {
  for (const PawnSO* pawn : ListedChampions()) {
    bool hasChampion = Own().IsPawnOwned(pawn->pawnId.String());
    if (!hasChampion && !includeUnownedChampions) continue;
    for (std::size_t i = 1; i < pawn->skinAssets.size(); ++i) {
      std::string id = pawn->skinAssets[i].skinId.String();
      // A skin counts as owned only together with its champion, whatever IsSkinOwned says by
      // itself.
      entries.push_back({ShopKind::ChampionSkin, id, hasChampion && Own().IsSkinOwned(id), pawn});
    }
  }
}

// The id field and the ownership test come in as member pointers, so one loop serves differently
// typed catalogues. These entries have a null champion.
template <class Items, class IdOf>
void Append(Entries& entries, ShopKind kind, const Items& items, IdOf id,
            bool (Ownership::*isOwned)(Ownership::Id) const) {
  for (const auto& item : items) {
    std::string itemId = (item.*id).String();
    entries.push_back({kind, itemId, (Own().*isOwned)(itemId)});
  }
}

Entries AllOf(ShopCategory category, bool showAllSkins) {
  using enum ShopCategory;
  const content::Catalogues& all = content::Get();
  const PawnSO* king = all.pawns.kingPawn;
  // Reduction takes in each of the lists; BuildEntries narrows them to discounted items later.
  auto lists = [category](ShopCategory one) { return category == one || category == Reduction; };
  Entries entries;
  if (lists(Champions)) AppendChampions(entries);
  if (lists(ChampionSkins)) AppendChampionSkins(entries, showAllSkins || category == Reduction);
  if (lists(KingSkins) && king)
    Append(entries, ShopKind::KingSkin, king->skinAssets, &content::SkinSO::skinId, &Ownership::IsSkinOwned);
  if (lists(Ridoz))
    Append(entries, ShopKind::Ridoz, all.ridoz.allReraze, &content::RidozSO::ridozId, &Ownership::IsRidozOwned);
  if (lists(Boat))
    Append(entries, ShopKind::Boat, all.boats.allBoats, &content::BoatSO::boatId, &Ownership::IsBoatOwned);
  if (lists(Emote))
    Append(entries, ShopKind::Emote, all.emotes.allEmotes, &content::EmoteSO::emoteId, &Ownership::IsEmoteOwned);
  return entries;
}

bool ShouldShow(const ShopEntry& entry, ShopFilter filter) {
  // An owned item needs no price to be listed. One that isn't owned is dropped when it has no
  // price in any currency.
  return entry.owned ? filter.showOwned : entry.price && !CurrenciesOf(*entry.price).empty();
}

bool IsDiscounted(const ShopEntry& entry) { return entry.price && entry.price->DiscountPercent >= 1; }

}  // namespace

Entries ShopListing::BuildEntries(ShopCategory category, ShopFilter filter) {
  Entries listed;
  for (ShopEntry& entry : AllOf(category, filter.showAllSkins)) {
    // Must come before the two tests below, which read entry.price. The record is copied, so the
    // entry holds no pointer into the ownership data.
    if (const core::ShopItemInfo* price = Own().PriceFor(entry.itemId)) entry.price = *price;
    if (ShouldShow(entry, filter) && (category != ShopCategory::Reduction || IsDiscounted(entry)))
      listed.push_back(std::move(entry));
  }
  return listed;
}

bool ShopListing::HasDiscounts(ShopFilter filter) {
  filter.showOwned = false;  // nothing owned is on offer
  return !BuildEntries(ShopCategory::Reduction, filter).empty();
}

int ShopListing::CountOwned(ShopCategory category, ShopFilter filter) {
  // Owned items have to pass ShouldShow to be counted, even while the player hides them. The
  // filter is a copy, so the player's choice stays.
  filter.showOwned = true;
  return static_cast<int>(std::ranges::count_if(BuildEntries(category, filter), &ShopEntry::owned));
}

}  // namespace features
