#include "match/playback/duels/duels.h"

namespace match::playback {

using engine::Seconds;

int DuelLootCollected(const core::DuelEvent& duel) {
  return duel.EnergyCollectedAmount > 0 ? duel.EnergyCollectedAmount : duel.EnergyDropAmount;
}

Sequence Duels::PlayDuelEventsStaggered(std::vector<core::DuelEvent>) { co_await Seconds(_stage.settings.duelCardDuration); }

}  // namespace match::playback
