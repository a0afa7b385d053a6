#include "match/playback/spells/projectiles.h"

#include "match/playback/spells/visual_spawner.h"

namespace match::playback {

using engine::Seconds;

Sequence Projectiles::SpawnProjectileVisual(const content::SpellVisual* visual, const content::SpellSO* spell, Flight flight) {
  co_await Seconds(visual->delay + spell->projectileStartDelay + spell->projectileDuration);
}

void Projectiles::KillProjectilesForCast(const CastKey& key) {
  for (const Active& active : _activeProjectiles)
    if (active.key == key) engine::Destroy(active.object);
  std::erase_if(_activeProjectiles, [&](const Active& active) { return active.key == key; });
}

Sequence Projectiles::KillProjectilesAfterDelay(CastKey key, float delay) {
  if (delay > 0) co_await Seconds(delay);
  KillProjectilesForCast(key);
}

}  // namespace match::playback
