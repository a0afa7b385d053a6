#pragma once
// What the player has of the champions, and who of them stands where in the throne room.

#include "content/pawns/pawn_so.h"
#include "net/wardrobe/loadout_store.h"

namespace features {

using net::Loadout;

struct Holdings {
  using Champion = content::PawnSO;

  static bool IsHidden(const Champion& champion);
  static std::vector<const Champion*> Listed();  // in the catalogue's order

  static bool IsOffline();  // and no server has told what the player owns
  static bool Owns(const Champion& champion);
  static bool IsInFreeRotation(const Champion& champion);
  static std::string FreeBadge(const Champion& champion);  // the word that says so
  static bool CanWear(const Champion& champion, const content::SkinSO& skin);
  static bool IsLocked(const Champion& champion, const content::SkinSO& skin) {
    return !IsOffline() && !CanWear(champion, skin);
  }
  static const content::SkinSO* WornSkin(const Champion& champion);  // in matches; none only without any skin
};

// Of who stands on a slot: the same for an empty skin id and for that of the champion's first skin.
std::string SlotComboKey(const std::string& pawnId, const std::string& skinId);

// A champion in one skin stands on one slot only: where it stood before, it swaps with the one that it replaces.
void PlaceInThroneSlot(net::LoadoutStore& loadout, int slot, const std::string& pawnId, const std::string& skinId);

}  // namespace features
