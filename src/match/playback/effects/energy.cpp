#include "match/playback/effects/energy.h"

namespace match::playback {

using engine::Seconds;

void Energy::PlayEnergyCollectedFeedback(const core::EnergyCollectedEvent&) {}

Sequence Energy::PlayEnergyStealFeedback(core::EnergyStealEvent) { co_await Seconds(3); }

Energy::Dropped Energy::DropOrb(Position, int) { return {}; }

void Energy::DestroySpawnedOrbs() {
  for (Ref<Object> orb : std::exchange(_spawnedOrbs, {})) engine::Destroy(orb);
}

Sequence Energy::SpawnFloatingEnergyTextFromOrb(Vec3, int, Ref<OrbController>, Name) {
  co_await Seconds(_stage.settings.floatingTextFlyDuration);
}

Sequence Energy::SpawnFloatingEnergyTextDelayed(Vec3 place, int amount, Ref<OrbController> orb, float delay, Name playerId) {
  if (delay > 0) co_await Seconds(delay);
  co_await SpawnFloatingEnergyTextFromOrb(place, amount, orb, playerId);
}

Sequence Energy::SpawnFloatingStealText(Vec3, int) { co_await Seconds(1.5); }

Sequence Energy::RemoveOrbAfterDelay(Position, float delay) { co_await Seconds(delay); }

}  // namespace match::playback
