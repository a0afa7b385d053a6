/*
 * Damage, healing and refills all go through Become, which stores the new value and then raises
 * OnChanged.
 */
#include "features/action_prototype/small_game_health.h"

#include "base/maths.h"

namespace features {

SmallGameHealth& SmallGameHealth::AddTo(Object& object, float maxHealth) {
  auto& health = object.Add<SmallGameHealth>();
  health.maxHealth = maxHealth;
  health.ResetFull();
  return health;
}

float SmallGameHealth::Ratio() const { return maxHealth > 0 ? base::Clamp01(CurrentHealth / maxHealth) : 0; }

void SmallGameHealth::TakeDamage(float amount) {
  if (amount <= 0 || IsDead() || engine::Time().time < _invulnUntil) return;
  // Set before the events are raised, so with a positive hitInvulnerability a listener that deals
  // damage again is already held off.
  _invulnUntil = engine::Time().time + hitInvulnerability;
  Become(std::max(0.0f, CurrentHealth - amount));
  OnDamaged.Raise(amount);
  if (!IsDead()) return;
  // Raised before Destroy, so listeners still have the object to work with.
  OnDied.Raise();
  if (destroyOnDeath) engine::Destroy(object());
}

void SmallGameHealth::Heal(float amount) {
  if (amount > 0) Become(std::min(maxHealth, CurrentHealth + amount));
}

void SmallGameHealth::Become(float health) {
  CurrentHealth = health;
  OnChanged.Raise(CurrentHealth, maxHealth);
}

}  // namespace features
