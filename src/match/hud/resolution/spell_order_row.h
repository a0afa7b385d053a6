#pragma once
// One spell in the window of their order: its rank, who has it, and whether they can cast it.

#include "engine/text/text.h"
#include "match/hud/resolution/spell_order.h"

namespace match {

struct SpellOrderRow : Component {
  Ref<Object> spell, locked, deadBlue, deadRed, ownerBlue, ownerRed, highlight, impactMark;
  Ref<engine::Text> rank;
  FIELDS(SpellOrderRow, spell, locked, deadBlue, deadRed, ownerBlue, ownerRed, highlight, impactMark, rank)

  Name spellId;
  void Show(const SpellRowEntry& entry, int rankInSection);
};

}  // namespace match
