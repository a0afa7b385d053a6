#include "net/wardrobe/ownership.h"

#include "content/cosmetics/identity_catalogue.h"
#include "core/model/server_records.h"
#include "core/rules/cosmetic_defaults.h"
#include "net/connection/dispatcher.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace net {

using core::CosmeticDefaults;

Ownership::Ownership(Connection& server, Dispatcher& dispatcher, WardrobeChannel& wardrobe, LoadoutStore& loadout,
                     ChampionAccess& champions)
    : _server(server),
      _wardrobe(wardrobe),
      _loadout(loadout),
      _champions(champions),
      _borders{content::AvatarBorderCatalog()},
      _nameStyles{content::NameStyleCatalog()},
      _plates{content::PlateCatalog()} {
  dispatcher.On("inventoryResult", [this](const ServerMessage& message) { InventoryResult(message); });
  dispatcher.On("shopResult", [this](const ServerMessage& message) { ShopResult(message); });
}

void Ownership::GetInventory() {
  _server.SendMessage("getInventory");
}
void Ownership::GetShop() {
  _server.SendMessage("getShop");
}
void Ownership::RefreshOwnership() {
  GetInventory();
  GetShop();
}

// --- questions ----------------------------------------------------------------------------------------

bool Ownership::IsSkinOwned(Id skinId) const {
  return CosmeticDefaults::IsDefaultSkin(skinId) || Has(_items, skinId);
}
bool Ownership::IsRidozOwned(Id ridozId) const {
  return CosmeticDefaults::IsDefaultRidoz(ridozId) || Has(_items, ridozId);
}
bool Ownership::IsBoatOwned(Id boatId) const {
  return CosmeticDefaults::IsDefaultBoat(boatId) || Has(_items, boatId);
}
bool Ownership::IsEmoteOwned(Id emoteId) const {
  return CosmeticDefaults::IsDefaultEmote(emoteId) || Has(_items, emoteId);
}

bool Ownership::IsAvatarOwned(Id avatarId) const {
  auto source = content::SplitAvatarId(avatarId);
  if (!source) return IsAvatarEarned(avatarId) || IsAvatarFree(avatarId);
  std::string id(source->id);
  return source->kind == "skin" ? IsSkinOwned(id) : source->kind == "ridoz" ? IsRidozOwned(id) : IsBoatOwned(id);
}

bool Ownership::IsFree(const Kind& kind, Id id) const {
  return !id.empty() && (Has(kind.free, id) || id == Resolve(kind, {}));
}

std::string Ownership::Resolve(const Kind& kind, const Text& id) const {
  if (kind.known.Get(OrEmpty(id))) return *id;
  return kind.known.Get(kind.serverDefault) ? kind.serverDefault : kind.known.FallbackId();
}

std::string Ownership::EquippedAvatarId() const {
  const std::string& avatarId = OrEmpty(_wardrobe.CachedIdentity().avatarId);
  return avatarId.empty() ? _defaultAvatarId : avatarId;
}
std::string Ownership::EquippedBorderId() const {
  return ResolveBorderId(_wardrobe.CachedIdentity().borderId);
}
std::string Ownership::EquippedNameStyleId() const {
  return ResolveNameStyleId(_wardrobe.CachedIdentity().nameStyleId);
}
std::string Ownership::EquippedPlateId() const {
  return ResolvePlateId(_wardrobe.CachedIdentity().plateId);
}

// --- answers ------------------------------------------------------------------------------------------

namespace {

void Fill(base::OrderedSet<>& ids, const Texts& from) {
  ids.clear();
  for (const std::string& id : OrEmpty(from))
    if (!id.empty()) ids.Add(id);
}

// These lists are left out while nothing of theirs has changed.
void FillIfSent(base::OrderedSet<>& ids, const Texts& from) {
  if (from) Fill(ids, from);
}

void ReplaceIfSent(std::string& id, const Text& from) {
  if (!IsEmpty(from)) id = *from;
}

}  // namespace

void Ownership::InventoryResult(const ServerMessage& message) {
  Fill(_pawns, message.unlockedPawns);
  Fill(_items, message.unlockedItems);
  Fill(_freeAvatars, message.freeAvatars);
  ReplaceIfSent(_defaultAvatarId, message.defaultAvatarId);
  Fill(_borders.free, message.freeBorders);
  ReplaceIfSent(_borders.serverDefault, message.defaultBorderId);
  Fill(_borders.secret, message.secretBorders);
  _wardrobe.OnBorderChanged.Raise();

  FillIfSent(_nameStyles.free, message.freeNameStyles);
  ReplaceIfSent(_nameStyles.serverDefault, message.defaultNameStyleId);
  Fill(_nameStyles.secret, message.secretNameStyles);
  FillIfSent(_plates.free, message.freePlates);
  ReplaceIfSent(_plates.serverDefault, message.defaultPlateId);
  Fill(_plates.secret, message.secretPlates);
  _wardrobe.OnNameStyleChanged.Raise();
  _wardrobe.OnPlateChanged.Raise();

  FillIfSent(_freeVoices, message.freeVoices);
  FillIfSent(_secretVoices, message.secretVoices);
  _wardrobe.OnVoicesChanged.Raise();
  if (message.hiddenChampions)
    _champions.Apply(_server.UserId(), *message.hiddenChampions, OrEmpty(message.allowedHiddenChampions));
  _wardrobe.OnAvatarChanged.Raise();

  _isLoaded = true;
  OnInventoryReceived.Raise(OrEmpty(message.unlockedPawns), OrEmpty(message.unlockedItems));
  OnOwnershipChanged.Raise();
  SanitizeUnownedCosmetics();
}

void Ownership::Forget() {
  _pawns.clear();
  _items.clear();
  _isLoaded = false;
  OnOwnershipChanged.Raise();
}

void Ownership::SanitizeUnownedCosmetics() {
  if (!_isLoaded) return;
  _loadout.SanitizeUnownedCosmetics({.skin = [this](Id id) { return IsSkinOwned(id); },
                                     .ridoz = [this](Id id) { return IsRidozOwned(id); },
                                     .boat = [this](Id id) { return IsBoatOwned(id); },
                                     .emote = [this](Id id) { return IsEmoteOwned(id); }});
}

void Ownership::ShopResult(const ServerMessage& message) {
  if (message.hiddenChampions) _champions.ApplyHidden(*message.hiddenChampions);
  const core::FreeRotationInfo& rotation = OrEmpty(message.freeRotation);
  Fill(_freeRotation, rotation.FreePawnIds);
  OnShopReceived.Raise(OrEmpty(message.shopItems), rotation);
  OnOwnershipChanged.Raise();
}

}  // namespace net
