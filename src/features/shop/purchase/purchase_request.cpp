/*
 * Gathers from the catalogues and the player's network state what the purchase popup shows of an
 * item. PurchaseRequestFor first finds the face (name, icon, rarity), then hands the request to
 * the Describe function of its kind, which adds texts and either splash art, a rig or the emote
 * with the ridoz that can play it. What the catalogues don't know stays at its default, and the
 * name falls back to the item's id.
 */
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

using content::CosmeticType, content::PawnSO, content::SkinSO, net::NetworkManager, ui::Loc;

// Both assets are required because the stage takes the figures from the prefab and the rig from
// the skeleton asset. The pointers lead into the catalogue, which keeps the ridoz.
std::vector<const content::RidozSO*> OwnedReraze() {
  NetworkManager& network = NetworkManager::Instance();
  std::vector<const content::RidozSO*> owned;
  for (const content::RidozSO& ridoz : content::Get().ridoz.allReraze)
    if (ridoz.prefab && ridoz.skeletonDataAsset && (network.ownership.IsRidozOwned(ridoz.ridozId.String())))
      owned.push_back(&ridoz);
  return owned;
}

// The cached cosmetics come first; a missing and an empty id both lead to the persisted one.
std::string EquippedRidozId() {
  NetworkManager& network = NetworkManager::Instance();
  std::string cached = network.wardrobe.CachedCosmetics().ridozId.value_or("");
  return cached.empty() ? network.loadout.GetPersistedRidozId() : cached;
}

// The wearer names its skins, so it must be set whenever skin is. Callers get the skin from that
// same wearer.
ShopItemFace FaceOf(const PawnSO* wearer, const SkinSO* skin) {
  if (!skin) return {};
  return {wearer->GetLocalizedSkinName(skin), Load(skin->portraitBronze), skin->rarity};
}

// For ridoz and boats, which share these field names. Emotes name theirs differently, so KnownFace
// builds their face itself.
template <class Item>
ShopItemFace FaceOf(const Item* item) {
  return item ? ShopItemFace{item->LocalizedName(), Load(item->portrait), item->rarity} : ShopItemFace{};
}

// Without a wearer or a matching skin the request keeps its default glow and has no splash.
void TakeArt(PurchaseRequest& request, const PawnSO* wearer, base::Name skinId = {}) {
  const SkinSO* skin = wearer ? wearer->GetSkin(skinId) : nullptr;
  if (!skin) return;
  request.splash = Load(skin->splashArt);
  request.glow = skin->collectionBackLight;
}

// An item that isn't found gets "idle" and no rig, so the stage falls back to the icon.
template <class Item>
void TakeRig(PurchaseRequest& request, const Item* item) {
  request.rigAnimation = item ? item->lobbyAnimation : "idle";
  if (item) request.rig = Load(item->skeletonDataAsset);
}

void DescribeChampion(PurchaseRequest& request, const PawnSO& champion) {
  request.champion = &champion;
  TakeArt(request, &champion);
  request.typeLabel = Loc::TOr("shop.purchase.type_champion", "Champion");
  // request.name must already hold the champion's name; PurchaseRequestFor fills in the face
  // before it calls this.
  request.description =
      Loc::TOr("shop.purchase.desc_champion", "Débloque {0} pour tes drafts, avec tous ses sorts.", request.name);
}

void DescribeChampionSkin(PurchaseRequest& request, const PawnSO& champion) {
  // The texts speak of the champion, while request.name is the skin's.
  std::string name = champion.LocalizedName();
  TakeArt(request, &champion, request.itemId);
  request.typeLabel = Loc::TOr("shop.purchase.type_champion_skin", "Skin de {0}", name);
  request.description = Loc::TOr("shop.purchase.desc_champion_skin", "Change l'apparence de {0} en partie.", name);
}

void DescribeKingSkin(PurchaseRequest& request) {
  // The wearer is the catalogue's king, so no champion has to be passed in.
  TakeArt(request, content::Get().pawns.kingPawn, request.itemId);
  request.typeLabel = Loc::TOr("shop.purchase.type_king_skin", "Skin de roi");
  request.description = Loc::TOr("shop.purchase.desc_king_skin",
                                 "Change l'apparence de ton roi en partie, dans l'intro et dans la Salle du Trône.");
}

void DescribeRidoz(PurchaseRequest& request) {
  TakeRig(request, content::Get().ridoz.GetById(request.itemId));
  // A fixed glow: only skins bring a colour of their own, through TakeArt.
  request.glow = {0.86f, 0.35f, 1, 0.4f};
  request.typeLabel = Loc::TOr("shop.purchase.type_ridoz", "Ridoz");
  request.description =
      Loc::TOr("shop.purchase.desc_ridoz", "Ton compagnon au bord du plateau. Il joue tes emotes pendant la partie.");
}

void DescribeBoat(PurchaseRequest& request) {
  TakeRig(request, content::Get().boats.GetById(request.itemId));
  request.glow = {0.47f, 0.78f, 1, 0.4f};
  request.typeLabel = Loc::TOr("shop.purchase.type_boat", "Bateau");
  request.description =
      Loc::TOr("shop.purchase.desc_boat", "Il amène ton roi sur le plateau au début de chaque partie.");
}

void DescribeEmote(PurchaseRequest& request) {
  request.emote = content::Get().emotes.GetById(request.itemId);
  // Ownership and the equipped ridoz are read now, so a request that is kept doesn't follow later
  // changes.
  request.reraze = OwnedReraze();
  request.equippedRidozId = EquippedRidozId();
  request.typeLabel = Loc::TOr("shop.purchase.type_emote", "Emote");
  request.description =
      Loc::TOr("shop.purchase.desc_emote", "Une réaction à envoyer depuis ton ridoz pendant la partie.");
}

// Gives an empty face for an unknown item. ShopKind::Champion needs a champion that isn't null,
// whereas a skin without one merely comes out empty.
ShopItemFace KnownFace(ShopKind kind, const std::string& itemId, const PawnSO* champion) {
  const content::Catalogues& all = content::Get();
  switch (kind) {
    // The icon comes from the default skin, but its rarity is left out: a champion has none.
    case ShopKind::Champion: return {champion->LocalizedName(), FaceOf(champion, champion->DefaultSkin()).icon};
    // Swaps in the king and goes on as for a champion's skin.
    case ShopKind::KingSkin: champion = all.pawns.kingPawn; [[fallthrough]];
    case ShopKind::ChampionSkin: return FaceOf(champion, champion ? champion->GetSkin(itemId) : nullptr);
    case ShopKind::Ridoz: return FaceOf(all.ridoz.GetById(itemId));
    case ShopKind::Boat: return FaceOf(all.boats.GetById(itemId));
    // Leaves the switch for the emote lookup below.
    case ShopKind::Emote: break;
  }
  const content::EmoteSO* emote = all.emotes.GetById(itemId);
  return emote ? ShopItemFace{emote->emoteName, Load(emote->icon), emote->rarity} : ShopItemFace{};
}

}  // namespace

// Empty for a champion or its skin, so callers must check before using the value.
std::optional<CosmeticType> CosmeticTypeOf(ShopKind kind) {
  switch (kind) {
    case ShopKind::KingSkin: return CosmeticType::KingSkin;
    case ShopKind::Ridoz: return CosmeticType::Ridoz;
    case ShopKind::Boat: return CosmeticType::Boat;
    case ShopKind::Emote: return CosmeticType::Emote;
    case ShopKind::Champion:
    case ShopKind::ChampionSkin: break;
  }
  return std::nullopt;
}

// Undoes CosmeticTypeOf for the four cosmetic types.
ShopKind ShopKindOf(CosmeticType type) {
  switch (type) {
    case CosmeticType::KingSkin: return ShopKind::KingSkin;
    case CosmeticType::Ridoz: return ShopKind::Ridoz;
    case CosmeticType::Boat: return ShopKind::Boat;
    case CosmeticType::Emote: break;
  }
  return ShopKind::Emote;
}

ShopItemFace FaceOf(ShopKind kind, const std::string& itemId, const PawnSO* champion) {
  ShopItemFace face = KnownFace(kind, itemId, champion);
  // An unknown item thus still shows something: its id.
  if (face.name.empty()) face.name = itemId;
  return face;
}

// Champion and ChampionSkin dereference champion, so it must not be null for them; the other kinds
// don't need it. A null price leaves request.price empty.
PurchaseRequest PurchaseRequestFor(ShopKind kind, const std::string& itemId, const core::ShopItemInfo* price,
                                   const PawnSO* champion) {
  // Fills the ShopItemFace base first, then kind and itemId in the order they are declared, so
  // that order matters.
  PurchaseRequest request{FaceOf(kind, itemId, champion), kind, itemId};
  if (price) request.price = *price;
  // Set for any kind from the argument; request.champion is set only when the item is a champion.
  request.owner = champion;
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
