#include "features/shop/purchase/purchase_request.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using content::PawnSO, content::SkinSO, net::NetworkManager, ui::Loc;

std::vector<const content::RidozSO*> OwnedReraze() {
  NetworkManager& network = NetworkManager::Instance();
  std::vector<const content::RidozSO*> owned;
  for (const content::RidozSO& ridoz : content::Get().ridoz.allReraze)
    if (ridoz.prefab && ridoz.skeletonDataAsset && (network.ownership.IsRidozOwned(ridoz.ridozId.String())))
      owned.push_back(&ridoz);
  return owned;
}

std::string EquippedRidozId() {
  NetworkManager& network = NetworkManager::Instance();
  std::string cached = network.wardrobe.CachedCosmetics().ridozId.value_or("");
  return cached.empty() ? network.loadout.GetPersistedRidozId() : cached;
}

void TakeArt(PurchaseRequest& request, const SkinSO* skin) {
  if (!skin) return;
  request.icon = Load(skin->portraitBronze);
  request.splash = Load(skin->splashArt);
  request.glow = skin->collectionBackLight;
}

void TakeSkin(PurchaseRequest& request, const PawnSO* wearer) {
  const SkinSO* skin = wearer ? wearer->GetSkin(request.itemId) : nullptr;
  if (!skin) return;
  TakeArt(request, skin);
  request.name = wearer->GetLocalizedSkinName(skin);
  request.rarity = skin->rarity;
}

template <class Item>
void TakeScenic(PurchaseRequest& request, const Item* item) {
  request.rigAnimation = item ? item->lobbyAnimation : "idle";
  if (!item) return;
  request.name = item->LocalizedName();
  request.icon = Load(item->portrait);
  request.rig = Load(item->skeletonDataAsset);
  request.rarity = item->rarity;
}

void DescribeChampion(PurchaseRequest& request, const PawnSO& champion) {
  request.champion = &champion;
  request.name = champion.LocalizedName();
  TakeArt(request, champion.DefaultSkin());
  request.typeLabel = Loc::TOr("shop.purchase.type_champion", "Champion");
  request.description =
      Loc::TOr("shop.purchase.desc_champion", "Débloque {0} pour tes drafts, avec tous ses sorts.", request.name);
}

void DescribeChampionSkin(PurchaseRequest& request, const PawnSO& champion) {
  std::string name = champion.LocalizedName();
  TakeSkin(request, &champion);
  request.typeLabel = Loc::TOr("shop.purchase.type_champion_skin", "Skin de {0}", name);
  request.description = Loc::TOr("shop.purchase.desc_champion_skin", "Change l'apparence de {0} en partie.", name);
}

void DescribeKingSkin(PurchaseRequest& request) {
  TakeSkin(request, content::Get().pawns.kingPawn);
  request.typeLabel = Loc::TOr("shop.purchase.type_king_skin", "Skin de roi");
  request.description = Loc::TOr("shop.purchase.desc_king_skin",
                                 "Change l'apparence de ton roi en partie, dans l'intro et dans la Salle du Trône.");
}

void DescribeRidoz(PurchaseRequest& request) {
  TakeScenic(request, content::Get().ridoz.GetById(request.itemId));
  request.glow = {0.86f, 0.35f, 1, 0.4f};
  request.typeLabel = Loc::TOr("shop.purchase.type_ridoz", "Ridoz");
  request.description =
      Loc::TOr("shop.purchase.desc_ridoz", "Ton compagnon au bord du plateau. Il joue tes emotes pendant la partie.");
}

void DescribeBoat(PurchaseRequest& request) {
  TakeScenic(request, content::Get().boats.GetById(request.itemId));
  request.glow = {0.47f, 0.78f, 1, 0.4f};
  request.typeLabel = Loc::TOr("shop.purchase.type_boat", "Bateau");
  request.description =
      Loc::TOr("shop.purchase.desc_boat", "Il amène ton roi sur le plateau au début de chaque partie.");
}

void DescribeEmote(PurchaseRequest& request) {
  request.emote = content::Get().emotes.GetById(request.itemId);
  if (const content::EmoteSO* emote = request.emote) {
    if (!emote->emoteName.empty()) request.name = emote->emoteName;
    request.icon = Load(emote->icon);
    request.rarity = emote->rarity;
  }
  request.reraze = OwnedReraze();
  request.equippedRidozId = EquippedRidozId();
  request.typeLabel = Loc::TOr("shop.purchase.type_emote", "Emote");
  request.description =
      Loc::TOr("shop.purchase.desc_emote", "Une réaction à envoyer depuis ton ridoz pendant la partie.");
}

}  // namespace

PurchaseRequest PurchaseRequestFor(ShopKind kind, const std::string& itemId, const core::ShopItemInfo* price,
                                   const PawnSO* champion) {
  PurchaseRequest request{.kind = kind, .itemId = itemId, .name = itemId};
  if (price) request.price = *price;
  switch (kind) {
    case ShopKind::KingSkin: DescribeKingSkin(request); break;
    case ShopKind::Ridoz: DescribeRidoz(request); break;
    case ShopKind::Boat: DescribeBoat(request); break;
    case ShopKind::Emote: DescribeEmote(request); break;
    case ShopKind::Champion: DescribeChampion(request, *champion); break;
    case ShopKind::ChampionSkin: DescribeChampionSkin(request, *champion); break;
  }
  return request;
}

}  // namespace features
