#pragma once
// What the spells and the basic attack share: a cool-down, and a moment in which the caster stands and faces its aim.

#include "features/action_prototype/small_game_character.h"

namespace features {

class SmallGameAbility : public Component {
 public:
  bool IsReady() const { return CooldownRemaining() <= 0; }
  float CooldownRemaining() const;  // seconds
  float CooldownRatio() const;

 protected:
  bool TryUse(SmallGameCharacter* caster, Vec2 aimWorld, float cooldown, float rootDuration);

 private:
  double _cooldownEndTime = 0;
  float _cooldown = 0;
};

class SmallGameSpellBase : public SmallGameAbility {
 public:
  base::Name spellSO;  // the id of the spell whose name and icon it borrows
  float cooldown = 3;
  float castRootDuration = 0.5f;
  FIELDS(SmallGameSpellBase, spellSO, cooldown, castRootDuration)

  bool TryCast(SmallGameCharacter* caster, Vec2 aimWorld);
  Ref<Sprite> Icon() const;
  std::string DisplayName() const;

 protected:
  virtual void DoCast(SmallGameCharacter& caster, Vec2 aimWorld) = 0;
  static void DamageEnemiesInRadius(Vec2 center, float radius, float damage);
};

}  // namespace features
