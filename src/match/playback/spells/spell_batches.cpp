#include "match/playback/spells/spell_batches.h"

namespace match::playback {

using engine::Seconds;

Sequence SpellBatches::PlaySpellEventsBatch(TurnEvents spells, TurnEvents, std::vector<core::DuelEvent>) {
  for (std::size_t i = 0; i < spells.size() && !_stage.isCancelled; ++i)
    co_await Seconds(_stage.settings.spellAnimationDuration + _stage.settings.delayBetweenEvents);
}

}  // namespace match::playback
