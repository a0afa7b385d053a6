#include "match/playback/spells/spell_batches.h"

#include "match/playback/spells/spell_batch.h"

namespace match::playback {

Sequence SpellBatches::PlaySpellEventsBatch(TurnEvents spells, TurnEvents ordered,
                                            std::vector<core::DuelEvent> displacementDuels) {
  SpellBatch batch(_stage, _needs, std::move(spells), std::move(ordered), std::move(displacementDuels));
  co_await batch.Play();
}

}  // namespace match::playback
