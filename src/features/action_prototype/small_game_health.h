#pragma once
// Hit points, of the player and of enemies.

#include "features/common.h"

namespace features {

class SmallGameHealth : public Component {
 public:
  float maxHealth = 100;
  bool destroyOnDeath = false;
  float hitInvulnerability = 0;  // seconds after each hit
  FIELDS(SmallGameHealth, maxHealth, destroyOnDeath, hitInvulnerability)

  float CurrentHealth = 0;
  base::Event<float /*current*/, float /*max*/> OnChanged;
  base::Event<float /*amount*/> OnDamaged;
  base::Event<> OnDied;

  static SmallGameHealth& AddTo(Object& object, float maxHealth);
  void Created() override { CurrentHealth = maxHealth; }

  float Ratio() const;
  bool IsDead() const { return CurrentHealth <= 0; }
  void TakeDamage(float amount);
  void Heal(float amount);  // the dead too
  void ResetFull() { Become(maxHealth); }

 private:
  void Become(float health);

  double _invulnUntil = 0;
};

}  // namespace features
