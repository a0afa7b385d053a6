#pragma once
// The order in which spells resolve, as one list for all of them.

#include "content/spells/spell_so.h"

namespace content {

struct SpellOrderEntry {
  SpellSO* spell = nullptr;
  bool isImpact = false;  // the landing of a delayed spell instead of its cast
};

struct SpellResolutionOrderSO {
  std::vector<SpellOrderEntry> orderedEntries;
  int orderGap = 100;
  int preDuelSeparatorIndex = 0;  // entries before it resolve before the duels
  std::vector<SpellSO*> orderedSpells;  // casts only: counts while there are no entries

  void ApplyOrderToSpells() const;
  void ApplyOrderToEntries() const;
  void MigrateFromOldList();  // casts first, then the landings
};

}  // namespace content
