#pragma once
// The occasions for which players choose what their champions say.

#include <string>

#include "content/pawns/pawn_so.h"

namespace match {

struct VoiceSlots {
  static std::string SpellKey(base::Name spellId) { return "spell_" + spellId.String(); }
  // A spell and what it becomes at a higher level share one slot. Empty without a champion or a spell.
  static std::string KeyForCast(const content::PawnSO* champion, base::Name spellId);
  static bool IsAuraPassive(const content::SpellSO* spell) {
    return spell && spell->isPassive && !spell->auraDescription.empty();
  }
};

}  // namespace match
