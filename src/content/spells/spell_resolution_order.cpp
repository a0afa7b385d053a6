/*
 * Writes one ordered list into the spells as numbers and duel phases. The older orderedSpells
 * counts only while orderedEntries is empty, and goes through a temporary list so that this object
 * stays as it is.
 */
#include "content/spells/spell_resolution_order.h"

namespace content {

void SpellResolutionOrderSO::ApplyOrderToSpells() const {
  if (!orderedEntries.empty()) return ApplyOrderToEntries();
  SpellResolutionOrderSO casts{.orderGap = orderGap, .preDuelSeparatorIndex = preDuelSeparatorIndex};
  for (SpellSO* spell : orderedSpells) casts.orderedEntries.push_back({spell});
  casts.ApplyOrderToEntries();
}

void SpellResolutionOrderSO::ApplyOrderToEntries() const {
  // With a gap of 100 and the separator at 2, the entries get 0 and 100 before the duels, then 200
  // after them. An entry without a spell still uses up its number.
  for (int i = 0; i < static_cast<int>(orderedEntries.size()); ++i) {
    auto [spell, isImpact] = orderedEntries[static_cast<std::size_t>(i)];
    if (!spell) continue;
    auto phase = i < preDuelSeparatorIndex ? core::SpellDuelPhase::PreDuel : core::SpellDuelPhase::PostDuel;
    (isImpact ? spell->ImpactResolutionOrder : spell->ResolutionOrder) = i * orderGap;
    (isImpact ? spell->ImpactDuelPhase : spell->DuelPhase) = phase;
  }
}

void SpellResolutionOrderSO::MigrateFromOldList() {
  orderedEntries.clear();
  for (SpellSO* spell : orderedSpells)
    if (spell) orderedEntries.push_back({spell});
  // Only a spell with a delay has a landing to order, so it appears twice in the list.
  for (SpellSO* spell : orderedSpells)
    if (spell && spell->Delay > 0) orderedEntries.push_back({spell, true});
}

}  // namespace content
