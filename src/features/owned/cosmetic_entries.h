#pragma once
// What the player may take into a match, as the wardrobe's screens list it.

#include "content/cosmetics/cosmetic_rarity.h"
#include "content/cosmetics/cosmetic_type.h"
#include "engine/skeleton/skeleton_asset.h"
#include "features/common.h"
#include "net/wardrobe/loadout_store.h"

namespace features {

using content::CosmeticType, net::Loadout;

struct CosmeticEntry {
  std::string id, name;
  Ref<Sprite> portrait, splash;
  Ref<engine::SkeletonAsset> rig;
  std::string anim;
  std::optional<content::CosmeticRarity> rarity;  // none for what everybody has
  bool owned = false;
};

std::vector<CosmeticEntry> EntriesOf(CosmeticType type);  // offline nothing is locked
void PlayEmoteSound(const std::string& emoteId);

// The order of the emotes on the wheel, which has no gaps: a slot beyond the last emote stands for the end.
struct EmoteWheel {
  static constexpr int Size = net::LoadoutStore::MaxEmotes;
  std::vector<std::string> ids;

  static EmoteWheel Stored();
  void Store() const { Loadout().SetEmoteWheel(ids); }

  int Count() const { return static_cast<int>(ids.size()); }
  bool IsFull() const { return Count() >= Size; }
  bool Holds(int slot) const { return slot >= 0 && slot < Count(); }
  std::string At(int slot) const { return Holds(slot) ? ids[slot] : ""; }
  int SlotOf(const std::string& id) const;    // -1 for one that is not on it
  void Place(const std::string& id, int slot);  // one that is on the wheel changes places with the slot's
  void Remove(int slot);
};

}  // namespace features
