#pragma once
// One champion's slots and lines, and what the player has put where.

#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/voice_slots.h"
#include "net/wire/account_records.h"

namespace features {

using content::ChampionVoiceSO, content::VoiceSlot, content::VoiceSlots;

// Without a connection every line is owned, and nothing is kept.
class VoiceChoices {
 public:
  VoiceChoices() = default;
  explicit VoiceChoices(const content::PawnSO& champion);

  const content::PawnSO* Champion() const { return _pawn; }
  std::span<const VoiceSlot> Slots() const { return _slots; }
  const VoiceSlot* Usable(std::string_view key) const;  // none for a slot that is disabled
  const VoiceSlot* Selected() const { return Usable(_sel); }
  void Select(const VoiceSlot& slot) { _sel = slot.Key; }

  static bool Owns(const ChampionVoiceSO* line);
  content::ChampionVoiceCatalog::Voices Voices() const;  // without secret ones: owned first, then the rarest
  const ChampionVoiceSO* LineIn(const VoiceSlot* slot) const;
  void Put(const VoiceSlot& slot, const ChampionVoiceSO* line);  // none empties it
  void Save() const;
  void Reload();

 private:
  const content::PawnSO* _pawn = nullptr;
  std::vector<VoiceSlot> _slots;
  net::VoicesBySlot _set;
  std::string _sel;
};

}  // namespace features
