/*
 * Turns the id of a cosmetic item into what the interface shows of it: icon, name, owner, rarity
 * and type label. Each kind of item has a find function that returns nothing for an id it doesn't
 * know, and itemTypes maps type names to these functions. Resolve works from the id alone and
 * ResolveReward tries a given type first. Both go through FindAs, which adds the label and marks
 * the result as known. The shop's catalogue helps with ids that don't tell their type, so
 * EnsureCatalog should have been called and answered for those; OnCatalogChanged tells when to
 * resolve again.
 */
#include "ui/identity/cosmetic_icon_resolver.h"

#include "content/catalogues.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/identity_catalogue.h"
#include "content/device/art.h"
#include "content/tower_defence/td_pawns.h"
#include "core/model/server_records.h"
#include "net/connection/connection.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/own_look.h"
#include "ui/identity/prize_thumbs.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

using namespace content;
using Found = std::optional<CosmeticInfo>;
using Resolver = CosmeticIconResolver;

// --- each kind of item ---

engine::Ref<engine::Sprite> PortraitOf(const PawnSO* pawn) {
  return pawn && pawn->DefaultSkin() ? Load(pawn->DefaultSkin()->portraitBronze) : nullptr;
}

// A voice has no picture of its own here and borrows the portrait of its champion's default skin.
// If that champion is missing, the voice is still found, without icon and owner.
Found FindVoice(std::string_view id) {
  const ChampionVoiceSO* voice = ChampionVoiceCatalog::Get(id);
  if (!voice) return {};
  const PawnSO* pawn = Get().pawns.GetPawnById(voice->pawnId);
  return CosmeticInfo{.Icon = PortraitOf(pawn),
                      .Name = ChampionVoiceCatalog::NameOf(voice),
                      .Owner = pawn ? pawn->LocalizedName() : "",
                      .Rarity = voice->rarity};
}

Found FindChampion(std::string_view id) {
  const PawnSO* pawn = Get().pawns.GetPawnById(id);
  if (!pawn) return {};
  return CosmeticInfo{.Icon = PortraitOf(pawn), .Name = pawn->LocalizedName()};
}

// Their catalogues answer an unknown id with their first item.
template <class Item>
Found FindScenic(const Item* item, base::Name Item::*idOf, std::string_view id) {
  if (!item || (item->*idOf).Text() != id) return {};
  return CosmeticInfo{.Icon = Load(item->portrait),
                      .Name = item->LocalizedName(),
                      .Rarity = item->rarity,
                      .Skeleton = Load(item->skeletonDataAsset),
                      .SkeletonAnimation = item->lobbyAnimation};
}
Found FindRidoz(std::string_view id) { return FindScenic(Get().ridoz.GetById(id), &RidozSO::ridozId, id); }
Found FindBoat(std::string_view id) { return FindScenic(Get().boats.GetById(id), &BoatSO::boatId, id); }

Found FindEmote(std::string_view id) {
  const EmoteSO* emote = Get().emotes.GetById(id);
  if (!emote) return {};
  // An emote without a name goes by its id.
  return CosmeticInfo{.Icon = Load(emote->icon),
                      .Name = emote->emoteName.empty() ? std::string(id) : emote->emoteName,
                      .Rarity = emote->rarity};
}

Found FindAvatar(std::string_view id) {
  engine::Ref<engine::Sprite> picture = Load(Get().avatars.GetSprite(id));
  if (!picture) return {};
  const IdentityCatalogue& borders = AvatarBorderCatalog();
  // Prefers the face drawn in the fallback border, and keeps the bare picture if none can be had.
  if (auto round = FaceInBorder(id, borders.Get(borders.FallbackId())->Kind)) picture = round;
  return CosmeticInfo{.Icon = picture, .Name = Get().avatars.NameOf(id)};
}

template <class IconOf>
Found FindIdentity(const IdentityItem* item, IconOf iconOf) {
  // Unlike the scenic catalogues, these return null for an unknown id, so no comparison of ids is
  // needed.
  if (!item) return {};
  return CosmeticInfo{.Icon = iconOf(item->Kind), .Name = item->Name(), .Rarity = item->Rarity};
}
Found FindNameStyle(std::string_view id) { return FindIdentity(NameStyleCatalog().Get(id), &NameThumb); }
Found FindBorder(std::string_view id) {
  return FindIdentity(AvatarBorderCatalog().Get(id), [](std::string_view kind) {
    // Shows the border around the player's own avatar, so the icon depends on what he wears at the
    // moment. The plain thumb stands in where that picture is missing.
    engine::Ref<engine::Sprite> worn = FaceInBorder(OwnLook::AvatarId(), kind);
    return worn ? worn : Resolver::LoadThumb(base::Format("AvatarBorders/{0}/thumb", kind));
  });
}
Found FindPlate(std::string_view id) {
  return FindIdentity(PlateCatalog().Get(id), [](std::string_view kind) {
    return Resolver::LoadThumb(base::Format("Plates/{0}/thumb", kind));
  });
}

Found FindSkinOf(const PawnSO* pawn, std::string_view id) {
  const SkinSO* skin = pawn ? pawn->GetSkin(id) : nullptr;
  // The id is compared because a skin that GetSkin returns need not be the one asked for.
  if (!skin || skin->skinId.Text() != id) return {};
  // A skin without a bronze portrait uses its splash art as the icon.
  return CosmeticInfo{.Icon = Load(skin->portraitBronze ? skin->portraitBronze : skin->splashArt),
                      .Name = pawn->GetLocalizedSkinName(skin),
                      .Owner = pawn->LocalizedName(),
                      .Rarity = skin->rarity,
                      .Splash = Load(skin->splashArt)};
}
Found FindKingSkin(std::string_view id) { return FindSkinOf(Get().pawns.kingPawn, id); }
// The king's skins come first, then the first pawn in list order that has the id. Pawns with the
// tower defence prefix are left out, so a skin found only there stays unknown.
Found FindSkin(std::string_view id) {
  Found found = FindKingSkin(id);
  for (const PawnSO* pawn : Get().pawns.allPawns)
    if (!found && !pawn->pawnId.Text().starts_with(content::TdPawnPrefix)) found = FindSkinOf(pawn, id);
  return found;
}

// One row for each type name: the key of its label, the French text used if the key gives none,
// and the function that looks an id up.
struct ItemType {
  std::string_view name, labelKey, frenchLabel;
  Found (*find)(std::string_view id);
};
constexpr ItemType itemTypes[] = {
    {Resolver::Voice, "reward.type.voice", "Voix", &FindVoice},
    {"PAWN_UNLOCK", "reward.type.pawn", "Champion", &FindChampion},
    {"RIDOZ", "reward.type.ridoz", "Ridoz", &FindRidoz},
    {Resolver::Avatar, "reward.type.avatar", "Avatar", &FindAvatar},
    {"EMOTE", "reward.type.emote", "Emote", &FindEmote},
    {Resolver::NameStyle, "reward.type.namestyle", "Style de pseudo", &FindNameStyle},
    {Resolver::Border, "reward.type.border", "Bordure", &FindBorder},
    {Resolver::KingSkin, "reward.type.skin", "Skin", &FindKingSkin},
    {"BOAT", "reward.type.boat", "Bateau", &FindBoat},
    {"PAWN_SKIN", "reward.type.skin", "Skin", &FindSkin},
    {Resolver::Plate, "reward.type.plate", "Bandeau", &FindPlate},
};

// Names must match exactly, including case; others give null.
const ItemType* TypeNamed(std::string_view name) {
  const ItemType* found = std::ranges::find(itemTypes, name, &ItemType::name);
  return found == std::end(itemTypes) ? nullptr : found;
}

Found FindAs(std::string_view typeName, std::string_view itemId, std::string_view pawnId = {}) {
  const ItemType* type = TypeNamed(typeName);
  // Without the configuration nothing is found, not even items whose own catalogue has them.
  if (!type || !Resolver::Config()) return {};
  // A champion is looked up by the pawn's id, the other types by the item's. With the type
  // "PAWN_UNLOCK", an item "a" and a pawn "b", FindChampion gets "b".
  Found found = type->find(type->find == &FindChampion ? pawnId : itemId);
  if (!found) return {};
  found->Known = true;
  found->TypeLabel = Resolver::TypeLabel(typeName);
  return found;
}

// --- the shop's catalogue ---

struct Shop {
  // Kept so that EnsureCatalog can tell that it is already listening and doesn't connect a second
  // handler.
  base::Connection listens;
  double askedConnection = -1;  // the last one that was asked, by when it was opened
  base::Event<> changed;

  static Shop& Get() {
    // Made on first use and never destroyed, so its event and connection stay valid while other
    // statics are torn down at exit.
    static Shop& shop = *new Shop;
    return shop;
  }
};

// The shop entry supplies the type, and the item is then looked up as that type. If this fails,
// the entry's own name is used and the item still counts as known, only without an icon. The
// description comes from the shop in both cases.
Found FindInShop(std::string_view id) {
  const core::ShopItemInfo* entry = net::NetworkManager::Instance().ownership.PriceFor(id);
  if (!entry) return {};
  const core::ShopItemInfo& item = *entry;
  Found found = FindAs(item.ItemType, id, item.PawnId.value_or(""));
  if (!found)
    found = {.Known = true,
             .Name = item.DisplayName.empty() ? item.ItemId : item.DisplayName,
             .TypeLabel = Resolver::TypeLabel(item.ItemType)};
  found->Description = item.Description;
  return found;
}

// Tries the kinds that can be told from the form of the id. A matching form settles the kind: if
// the lookup then fails, the other forms aren't tried and Resolve goes on to the shop.
Found FindByPrefix(std::string_view id) {
  if (id.starts_with(AvatarDatabase::IdPrefix)) return FindAs(Resolver::Avatar, id);
  if (AvatarBorderCatalog().HasForm(id)) return FindAs(Resolver::Border, id);
  if (ChampionVoiceCatalog::IsVoiceId(id)) return FindAs(Resolver::Voice, id);
  if (NameStyleCatalog().HasForm(id)) return FindAs(Resolver::NameStyle, id);
  if (PlateCatalog().HasForm(id)) return FindAs(Resolver::Plate, id);
  return {};
}

}  // namespace

CosmeticInfo CosmeticIconResolver::Resolve(std::string_view itemId) {
  if (itemId.empty()) return {};
  Found found = FindByPrefix(itemId);
  if (!found) found = FindInShop(itemId);
  // The last resort is to try types one after another. The first hit wins, so an id that is both a
  // boat and an emote resolves as a boat.
  for (std::string_view type : {"__KING_SKIN", "RIDOZ", "BOAT", "EMOTE", "PAWN_SKIN"})
    if (!found) found = FindAs(type, itemId);
  // An id that nobody knows is shown as its own name, and Known isn't set here, so callers can
  // tell the difference.
  return found.value_or(CosmeticInfo{.Name = std::string(itemId)});
}

CosmeticInfo CosmeticIconResolver::ResolveReward(std::string_view itemId, std::string_view itemType,
                                                 std::string_view pawnId) {
  // Without a pawn id the item's id serves as one, which lets a champion reward name its pawn in
  // either place. An unknown type or a failed lookup falls back to Resolve.
  Found found = FindAs(itemType, itemId, pawnId.empty() ? itemId : pawnId);
  return found ? *found : Resolve(itemId);
}

CosmeticInfo CosmeticIconResolver::ResolveChest(std::string_view chestId) {
  // A chest is always reported as known, even without art; then only the icon is missing.
  const ChestArt* art = Config() ? Config()->ArtFor(chestId) : nullptr;
  return {.Known = true,
          .Icon = art ? art->Closed() : nullptr,
          .Name = ChestName(chestId, art),
          .TypeLabel = Loc::TOr("reward.type.chest", "Coffre")};
}

// An unknown type gives an empty label.
std::string CosmeticIconResolver::TypeLabel(std::string_view itemType) {
  const ItemType* type = TypeNamed(itemType);
  return type ? Loc::TOr(type->labelKey, type->frenchLabel) : "";
}

// Where only a texture exists under the path, a sprite is made from it and registered under the
// same path. The final Load then returns that sprite, and later calls find it in their first line.
engine::Ref<engine::Sprite> CosmeticIconResolver::LoadThumb(std::string_view path) {
  if (auto sprite = engine::Load<engine::Sprite>(path)) return sprite;
  engine::Ref<engine::Texture> texture = engine::Load<engine::Texture>(path);
  if (!texture) return nullptr;
  engine::Provide(std::string(path), std::make_unique<engine::Sprite>(texture));
  return engine::Load<engine::Sprite>(path);
}

void CosmeticIconResolver::EnsureCatalog() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  Shop& shop = Shop::Get();
  // Listening starts before the request goes out, so the answer can't be missed.
  if (!shop.listens.IsConnected())
    shop.listens = network.ownership.OnShopReceived.Connect([&shop](auto&, auto&) { shop.changed.Raise(); });
  // A request without a connection would be lost, and with it the only try.
  bool wasAsked = shop.askedConnection == network.connection.OpenedAt();
  // Asks at most once per connection and not at all once the catalogue is there, so this may be
  // called freely, for example whenever a page opens. After a reconnect the opening time differs
  // and one more try is allowed.
  if (wasAsked || network.ownership.HasCatalogue() || !network.IsConnected()) return;
  shop.askedConnection = network.connection.OpenedAt();
  network.ownership.GetShop();
}

base::Event<>& CosmeticIconResolver::OnCatalogChanged() { return Shop::Get().changed; }

}  // namespace ui
