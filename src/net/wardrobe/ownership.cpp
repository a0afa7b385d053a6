/*
 * Answers what the player owns or may use, from the last inventory and shop that the server sent.
 * The requests only send; the answers arrive through the two Take methods, which the constructor
 * subscribes. An inventory replaces the owned sets, tells the wardrobe's listeners part by part,
 * and finally has unowned cosmetics taken off. That last step waits for _isLoaded, because before
 * the first inventory nearly everything would look unowned. Forget returns to that state.
 */
#include "net/wardrobe/ownership.h"

#include "content/catalogues.h"
#include "content/cosmetics/identity_catalogue.h"
#include "core/model/server_records.h"
#include "core/rules/cosmetic_defaults.h"
#include "net/connection/dispatcher.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "net/wire/economy_records.h"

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
  dispatcher.On<InventoryResult>([this](const InventoryResult& inventory) { Take(inventory); });
  dispatcher.On<ShopResult>([this](const ShopResult& shop) { Take(shop); });
}

Ownership::~Ownership() = default;

void Ownership::GetInventory() { _server.SendMessage("getInventory"); }
void Ownership::GetShop() { _server.SendMessage("getShop"); }
void Ownership::RefreshOwnership() {
  GetInventory();
  GetShop();
}

// --- questions ----------------------------------------------------------------------------------------

const core::ShopItemInfo* Ownership::PriceFor(std::string_view itemId) const {
  // Searched from the back, so the last entry wins if an id is listed twice. The result points
  // into _catalogue: don't keep it past the next shop answer or Forget.
  auto last = std::ranges::find(_catalogue.rbegin(), _catalogue.rend(), itemId, &core::ShopItemInfo::ItemId);
  return itemId.empty() || last == _catalogue.rend() ? nullptr : &*last;
}

// Defaults count as owned without being in the inventory, here and in the three questions below,
// so they pass even before it has arrived.
bool Ownership::IsSkinOwned(Id skinId) const { return CosmeticDefaults::IsDefaultSkin(skinId) || Has(_items, skinId); }
bool Ownership::IsRidozOwned(Id ridozId) const {
  return CosmeticDefaults::IsDefaultRidoz(ridozId) || Has(_items, ridozId);
}
bool Ownership::IsBoatOwned(Id boatId) const { return CosmeticDefaults::IsDefaultBoat(boatId) || Has(_items, boatId); }
bool Ownership::IsEmoteOwned(Id emoteId) const {
  return CosmeticDefaults::IsDefaultEmote(emoteId) || Has(_items, emoteId);
}

bool Ownership::IsAvatarOwned(Id avatarId) const {
  // An id that splits is a picture of a skin, ridoz or boat and is owned along with that item.
  // Other ids are avatars in their own right, earned or free.
  auto source = content::SplitAvatarId(avatarId);
  if (!source) return IsAvatarEarned(avatarId) || IsAvatarFree(avatarId);
  std::string id(source->id);
  return source->kind == "skin" ? IsSkinOwned(id) : source->kind == "ridoz" ? IsRidozOwned(id) : IsBoatOwned(id);
}

bool Ownership::IsFree(const Kind& kind, Id id) const {
  // The default is free even when the server's list leaves it out, so there is something that can
  // be worn.
  return !id.empty() && (Has(kind.free, id) || id == Resolve(kind, {}));
}

// Tries the given id, then the server's default, then the catalogue's fallback. The first two must
// be known to the catalogue, so an id that this build lacks is never returned.
std::string Ownership::Resolve(const Kind& kind, const Text& id) const {
  if (kind.known.Get(OrEmpty(id))) return *id;
  return kind.known.Get(kind.serverDefault) ? kind.serverDefault : kind.known.FallbackId();
}

std::string Ownership::EquippedAvatarId() const {
  const std::string& avatarId = OrEmpty(_wardrobe.CachedIdentity().avatarId);
  return avatarId.empty() ? _defaultAvatarId : avatarId;
}
std::string Ownership::EquippedBorderId() const { return ResolveBorderId(_wardrobe.CachedIdentity().borderId); }
std::string Ownership::EquippedNameStyleId() const {
  return ResolveNameStyleId(_wardrobe.CachedIdentity().nameStyleId);
}
std::string Ownership::EquippedPlateId() const { return ResolvePlateId(_wardrobe.CachedIdentity().plateId); }

// --- answers ------------------------------------------------------------------------------------------

namespace {

void Fill(base::OrderedSet<>& ids, const std::vector<std::string>& from) {
  ids.clear();
  for (const std::string& id : from)
    if (!id.empty()) ids.Add(id);
}

// These lists are left out while nothing of theirs has changed.
void FillIfSent(base::OrderedSet<>& ids, const Texts& from) {
  if (from) Fill(ids, *from);
}

// An empty default means that none was sent, and the last one stays in force.
void ReplaceIfSent(std::string& id, const std::string& from) {
  if (!from.empty()) id = from;
}

}  // namespace

void Ownership::Take(const InventoryResult& inventory) {
  Fill(_pawns, inventory.unlockedPawns);
  // A copy, since the next line overwrites the set and PutOnNewEmotes needs both to tell what is
  // new.
  Ids before = _items;
  Fill(_items, inventory.unlockedItems);
  // _isLoaded still speaks of the previous inventory here. With the first one, all emotes would
  // look new, and those taken off earlier would return to the wheel.
  if (_isLoaded) PutOnNewEmotes(before);
  Fill(_freeAvatars, inventory.freeAvatars);
  ReplaceIfSent(_defaultAvatarId, inventory.defaultAvatarId);
  Fill(_borders.free, inventory.freeBorders);
  ReplaceIfSent(_borders.serverDefault, inventory.defaultBorderId);
  Fill(_borders.secret, inventory.secretBorders);
  // Raised once the free, default and secret borders are all in place, as listeners may ask for
  // the equipped one at once. The events below follow the same rule.
  _wardrobe.OnBorderChanged.Raise();

  FillIfSent(_nameStyles.free, inventory.freeNameStyles);
  ReplaceIfSent(_nameStyles.serverDefault, inventory.defaultNameStyleId);
  Fill(_nameStyles.secret, inventory.secretNameStyles);
  FillIfSent(_plates.free, inventory.freePlates);
  ReplaceIfSent(_plates.serverDefault, inventory.defaultPlateId);
  Fill(_plates.secret, inventory.secretPlates);
  _wardrobe.OnNameStyleChanged.Raise();
  _wardrobe.OnPlateChanged.Raise();

  FillIfSent(_freeVoices, inventory.freeVoices);
  FillIfSent(_secretVoices, inventory.secretVoices);
  _wardrobe.OnVoicesChanged.Raise();
  // The allowed champions are applied only along with a hidden list; without one, both sets stay.
  if (inventory.hiddenChampions)
    _champions.Apply(_server.UserId(), *inventory.hiddenChampions, inventory.allowedHiddenChampions);
  _wardrobe.OnAvatarChanged.Raise();

  _isLoaded = true;
  OnInventoryReceived.Raise(inventory.unlockedPawns, inventory.unlockedItems);
  OnOwnershipChanged.Raise();
  // Comes last, as it needs _isLoaded and the new free lists and defaults, or it would take off
  // things that have just become free.
  SanitizeUnownedCosmetics();
}

// Into free places of the wheel. One that was taken off stays off.
void Ownership::PutOnNewEmotes(const Ids& before) {
  std::vector<std::string> wheel = _loadout.GetPersistedEmoteIds();
  std::size_t worn = wheel.size();
  for (const std::string& id : _items)
    if (!before.Contains(id) && content::Get().emotes.GetById(id) && !std::ranges::count(wheel, id))
      wheel.push_back(id);
  // With five emotes worn and two new ones the list has seven, and SetEmoteWheel keeps the first
  // six, so worn ones are never pushed out. A full wheel, or nothing new, changes nothing and
  // raises no event.
  if (worn < LoadoutStore::MaxEmotes && wheel.size() > worn) _loadout.SetEmoteWheel(wheel);
}

void Ownership::Forget() {
  _pawns.clear();
  _items.clear();
  _catalogue.clear();
  // Clearing _isLoaded makes the next inventory count as a first one and stops the clean-up until
  // then; otherwise the emptied sets would strip the stored loadout.
  _isLoaded = _hasCatalogue = false;
  OnOwnershipChanged.Raise();
}

void Ownership::SanitizeUnownedCosmetics() {
  if (!_isLoaded) return;
  // The member pointer tells which part of the identity is asked about; whatever isn't avatar,
  // border or name style is taken as the plate.
  _wardrobe.SanitizeIdentity([this](Text Identity::*item, Id id) {
    return item == &Identity::avatarId      ? IsAvatarOwned(id)
           : item == &Identity::borderId    ? IsBorderOwned(id)
           : item == &Identity::nameStyleId ? IsNameStyleOwned(id)
                                            : IsPlateOwned(id);
  });
  _loadout.SanitizeUnownedCosmetics({.skin = [this](Id id) { return IsSkinOwned(id); },
                                     .ridoz = [this](Id id) { return IsRidozOwned(id); },
                                     .boat = [this](Id id) { return IsBoatOwned(id); },
                                     .emote = [this](Id id) { return IsEmoteOwned(id); }},
                                    _wardrobe.CachedCosmetics());
}

void Ownership::Take(const ShopResult& shop) {
  // Done before the shop events, so that their listeners already see the new hidden champions. An
  // absent list changes nothing.
  if (shop.hiddenChampions) _champions.ApplyHidden(*shop.hiddenChampions);
  // Unlike the hidden list, an absent rotation is read as an empty one and clears the free
  // champions.
  const core::FreeRotationInfo& rotation = OrEmpty(shop.freeRotation);
  Fill(_freeRotation, rotation.FreePawnIds);
  _catalogue = shop.shopItems;
  _hasCatalogue = true;
  OnShopReceived.Raise(shop.shopItems, rotation);
  OnOwnershipChanged.Raise();
}

}  // namespace net
