#pragma once
// What the player owns and may use, and what else is for sale. The server decides; before it has said so, only what
// everybody has counts.

#include "base/containers.h"
#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/absent.h"

namespace content {
struct IdentityCatalogue;
}
namespace core {
struct FreeRotationInfo;
struct ShopItemInfo;
}  // namespace core

namespace net {

class ChampionAccess;
class LoadoutStore;
struct InventoryResult;
struct ShopResult;
class WardrobeChannel;

class Ownership {
 public:
  using Id = const std::string&;

  Ownership(Connection& server, Dispatcher& dispatcher, WardrobeChannel& wardrobe, LoadoutStore& loadout,
            ChampionAccess& champions);
  ~Ownership();

  void GetInventory();
  void GetShop();
  void RefreshOwnership();  // both
  bool InventoryLoaded() const { return _isLoaded; }
  bool HasCatalogue() const { return _hasCatalogue; }                 // of the shop
  const core::ShopItemInfo* PriceFor(std::string_view itemId) const;  // none: not in the shop, as far as is known

  bool IsPawnOwned(Id pawnId) const { return Has(_pawns, pawnId); }
  bool IsPawnInFreeRotation(Id pawnId) const { return Has(_freeRotation, pawnId); }
  bool IsPawnPlayable(Id pawnId) const { return IsPawnOwned(pawnId) || IsPawnInFreeRotation(pawnId); }

  bool IsSkinOwned(Id skinId) const;  // of champions and kings
  bool IsRidozOwned(Id ridozId) const;
  bool IsBoatOwned(Id boatId) const;
  bool IsEmoteOwned(Id emoteId) const;

  bool IsAvatarOwned(Id avatarId) const;  // also one that shows an owned cosmetic
  bool IsAvatarFree(Id avatarId) const { return Has(_freeAvatars, avatarId); }
  bool IsAvatarEarned(Id avatarId) const { return Has(_items, avatarId); }

  bool IsBorderOwned(Id borderId) const { return IsOwned(_borders, borderId); }
  bool IsBorderFree(Id borderId) const { return IsFree(_borders, borderId); }
  bool IsBorderEarned(Id borderId) const { return Has(_items, borderId); }
  bool IsBorderHidden(Id borderId) const { return IsHidden(_borders, borderId); }

  bool IsNameStyleOwned(Id nameStyleId) const { return IsOwned(_nameStyles, nameStyleId); }
  bool IsNameStyleFree(Id nameStyleId) const { return IsFree(_nameStyles, nameStyleId); }
  bool IsNameStyleEarned(Id nameStyleId) const { return Has(_items, nameStyleId); }
  bool IsNameStyleHidden(Id nameStyleId) const { return IsHidden(_nameStyles, nameStyleId); }

  bool IsPlateOwned(Id plateId) const { return IsOwned(_plates, plateId); }
  bool IsPlateFree(Id plateId) const { return IsFree(_plates, plateId); }
  bool IsPlateEarned(Id plateId) const { return Has(_items, plateId); }
  bool IsPlateHidden(Id plateId) const { return IsHidden(_plates, plateId); }

  bool IsVoiceOwned(Id voiceId) const { return Has(_items, voiceId) || Has(_freeVoices, voiceId); }
  bool IsVoiceHidden(Id voiceId) const { return Has(_secretVoices, voiceId) && !IsVoiceOwned(voiceId); }

  // The id itself if it is known, else the server's default, else the one that everybody starts with.
  std::string ResolveBorderId(const Text& borderId) const { return Resolve(_borders, borderId); }
  std::string ResolveNameStyleId(const Text& nameStyleId) const { return Resolve(_nameStyles, nameStyleId); }
  std::string ResolvePlateId(const Text& plateId) const { return Resolve(_plates, plateId); }
  // The server's defaults; empty until it names them.
  const std::string& DefaultAvatarId() const { return _defaultAvatarId; }
  const std::string& DefaultBorderId() const { return _borders.serverDefault; }
  const std::string& DefaultNameStyleId() const { return _nameStyles.serverDefault; }
  const std::string& DefaultPlateId() const { return _plates.serverDefault; }
  std::string EquippedAvatarId() const;  // may be empty
  std::string EquippedBorderId() const;
  std::string EquippedNameStyleId() const;
  std::string EquippedPlateId() const;

  void Forget();                    // the player has left; what everybody has stays known
  void SanitizeUnownedCosmetics();  // resets what the loadout holds of it; nothing before the inventory is known

  base::Event<const std::vector<std::string>& /*pawns*/, const std::vector<std::string>& /*items*/> OnInventoryReceived;
  base::Event<const std::vector<core::ShopItemInfo>&, const core::FreeRotationInfo&> OnShopReceived;
  base::Event<> OnOwnershipChanged;

 private:
  using Ids = base::OrderedSet<>;
  struct Kind {  // of identity items
    const content::IdentityCatalogue& known;
    std::string serverDefault;
    Ids free;
    Ids secret;  // not listed until they are owned
  };
  static bool Has(const Ids& ids, Id id) { return !id.empty() && ids.Contains(id); }
  std::string Resolve(const Kind& kind, const Text& id) const;
  bool IsOwned(const Kind& kind, Id id) const { return Has(_items, id) || IsFree(kind, id); }
  bool IsFree(const Kind& kind, Id id) const;
  bool IsHidden(const Kind& kind, Id id) const { return Has(kind.secret, id) && !IsOwned(kind, id); }

  void Take(const InventoryResult& inventory);
  void Take(const ShopResult& shop);
  void PutOnNewEmotes(const Ids& before);

  Connection& _server;
  WardrobeChannel& _wardrobe;
  LoadoutStore& _loadout;
  ChampionAccess& _champions;

  std::vector<core::ShopItemInfo> _catalogue;
  Ids _pawns;
  Ids _freeRotation;
  Ids _items;
  Ids _freeAvatars;
  std::string _defaultAvatarId;
  Kind _borders;
  Kind _nameStyles;
  Kind _plates;
  Ids _freeVoices;
  Ids _secretVoices;
  bool _isLoaded = false, _hasCatalogue = false;
};

}  // namespace net
