/*
 * Finds the voice slot of a cast, tracing an upgraded spell back to the one that names it.
 */
#include "match/playback/cues/voice_slots.h"

namespace match {

std::string VoiceSlots::KeyForCast(const content::PawnSO* champion, base::Name spellId) {
  if (!champion || !spellId) return {};
  for (const content::SpellSO& spell : champion->spells)
    if (spell.upgradedBySpellId == spellId) return SpellKey(spell.spellId);
  return SpellKey(spellId);
}

}  // namespace match
