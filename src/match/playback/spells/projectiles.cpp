#include "match/playback/spells/projectiles.h"

#include "match/playback/spells/visual_spawner.h"

namespace match::playback {

using engine::Seconds;

bool Projectiles::ShowCastVisual(const content::SpellVisual* visual, const content::SpellSO* spell, const Flight& flight) {
  bool flies = spell->isProjectile && !visual->stationary;
  if (flies) _stage.Start(SpawnProjectileVisual(visual, spell, flight));
  else _stage.Start(_visuals.SpawnVisualAtPosition(visual, flight.from, flight.facing));
  return flies;
}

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
