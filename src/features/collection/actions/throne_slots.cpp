/*
 * Builds a comparable key for a champion in a skin and uses it to keep each such pair on one
 * throne slot.
 */
#include "features/collection/actions/throne_slots.h"

#include "content/catalogues.h"

namespace features {

std::string SlotComboKey(const std::string& pawnId, const std::string& skinId) {
  // Empty slots share one key, whatever skin id they hold.
  if (pawnId.empty()) return "|";
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(pawnId);
  const content::SkinSO* skin = champion ? champion->GetSkin(skinId) : nullptr;
  // A skin id that finds no skin is used as it stands.
  return pawnId + "|" + (skin ? skin->skinId.String() : skinId);
}

void PlaceInThroneSlot(net::LoadoutStore& loadout, int slot, const std::string& pawnId, const std::string& skinId) {
  std::string key = SlotComboKey(pawnId, skinId);
  for (int other = 0; other < net::LoadoutStore::ChampionSlotCount; ++other) {
    if (other == slot || SlotComboKey(loadout.GetChampionSlot(other), loadout.GetThroneSlotSkin(other)) != key)
      continue;
    // If A is placed on slot 0 over B and stood on slot 2 before, B moves to slot 2. This reads
    // the old content of the slot, so it must come before the slot is overwritten.
    loadout.SetThroneSlot(other, loadout.GetChampionSlot(slot), loadout.GetThroneSlotSkin(slot));
    break;
  }
  loadout.SetThroneSlot(slot, pawnId, skinId);
}

}  // namespace features
