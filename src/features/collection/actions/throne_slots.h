#pragma once
// Who stands where in the throne room.

#include "net/wardrobe/loadout_store.h"

namespace features {

// The same for an empty skin id and for that of the champion's first skin.
std::string SlotComboKey(const std::string& pawnId, const std::string& skinId);

// A champion in one skin stands on one slot only: where it stood before, it swaps with the one that it replaces.
void PlaceInThroneSlot(net::LoadoutStore& loadout, int slot, const std::string& pawnId, const std::string& skinId);

}  // namespace features
