#pragma once
// What the spells and the basic attack share: a cool-down, and a moment in which the caster stands and faces its aim.

#include "features/action_prototype/small_game_character.h"

namespace features {

class SmallGameEnemy;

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

// An arrow that flies straight and stops in the first enemy.
class SmallGameBasicAttack : public SmallGameAbility {
 public:
  float rangeTiles = 5;
  float damage = 40;
  float attackCooldown = 0.6f;
  float projectileSpeed = 12;  // world units a second
  float hitRadiusTiles = 0.4f;
  float attackRootDuration = 0.15f;
  Color arrowColor{0.9f, 0.85f, 0.6f, 1};
  float arrowScale = 0.7f;
  FIELDS(SmallGameBasicAttack, rangeTiles, damage, attackCooldown, projectileSpeed, hitRadiusTiles, attackRootDuration,
         arrowColor, arrowScale)

  bool TryAttack(SmallGameCharacter* caster, Vec2 aimWorld);

 private:
  Sequence Fly(Vec2 origin, Vec2 heading);
  SmallGameEnemy* EnemyAt(Vec2 place) const;
};

}  // namespace features
