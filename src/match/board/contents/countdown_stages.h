#pragma once
// Which stage of its countdown a waiting spell is in. Some have more stages than turns: they walk through them within
// the turn of the cast and that of the impact.

#include "content/spells/spell_so.h"

namespace match {

struct CountdownStages {
  using Spell = content::SpellSO;

  static int HighestStage(const Spell* spell);
  static bool IsCompressed(const Spell* spell);
  static int AtCast(const Spell* spell);
  static int DuringPreparation(const Spell* spell, int turnsRemaining);  // at the end of the turn of the cast
  static int BeforeImpactTurn(const Spell* spell, int turnsRemaining);   // when it ticks
};

}  // namespace match
