/*
 * Holds a working copy of what one champion's slots contain. Put changes only that copy, Save
 * hands it to the wardrobe, and Reload replaces it with what the wardrobe has, dropping unsaved
 * changes.
 */
#include "features/voices/window/voice_choices.h"

#include "base/text.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace features {

using content::ChampionVoiceCatalog, net::NetworkManager;

VoiceChoices::VoiceChoices(const content::PawnSO& champion) : _pawn(&champion), _slots(VoiceSlots::For(&champion)) {
  Reload();
}

const VoiceSlot* VoiceChoices::Usable(std::string_view key) const {
  // The result points into _slots, so it is good only as long as this object keeps them. An
  // unknown key gives null, as does a disabled slot.
  auto found = std::ranges::find(_slots, key, &VoiceSlot::Key);
  return found == _slots.end() || found->Disabled ? nullptr : &*found;
}

bool VoiceChoices::Owns(const ChampionVoiceSO* line) {
  return line && NetworkManager::Instance().ownership.IsVoiceOwned(line->Id());
}

ChampionVoiceCatalog::Voices VoiceChoices::Voices() const {
  ChampionVoiceCatalog::Voices lines = ChampionVoiceCatalog::ForPawn(_pawn->pawnId);
  const NetworkManager& network = NetworkManager::Instance();
  std::erase_if(lines, [&network](const ChampionVoiceSO* line) { return network.ownership.IsVoiceHidden(line->Id()); });
  std::ranges::stable_sort(lines, [](const ChampionVoiceSO* a, const ChampionVoiceSO* b) {
    // Ownership outweighs rarity: an owned common line stands before a locked rare one. Names
    // decide between equals, and the stable sort leaves full ties in catalogue order.
    if (Owns(a) != Owns(b)) return Owns(a);
    if (a->rarity != b->rarity) return a->rarity > b->rarity;
    return base::CompareAlphabetically(ChampionVoiceCatalog::NameOf(a), ChampionVoiceCatalog::NameOf(b)) < 0;
  });
  return lines;
}

const ChampionVoiceSO* VoiceChoices::LineIn(const VoiceSlot* slot) const {
  // A disabled slot shows nothing, even if the set still has an entry for it.
  auto found = slot && !slot->Disabled ? _set.find(slot->Key) : _set.end();
  return found == _set.end() ? nullptr : ChampionVoiceCatalog::Get(found->second);
}

void VoiceChoices::Put(const VoiceSlot& slot, const ChampionVoiceSO* line) {
  if (line) _set[slot.Key] = line->Id();
  else _set.erase(slot.Key);
}

void VoiceChoices::Save() const {
  NetworkManager::Instance().wardrobe.SaveVoiceSlots(_pawn->pawnId.String(), net::VoicesBySlot(_set));
}

void VoiceChoices::Reload() {
  _set = NetworkManager::Instance().wardrobe.GetVoiceSlots(_pawn->pawnId.String());
}

}  // namespace features
