#pragma once
// An arrow that flies straight and stops in the first enemy.

#include "features/action_prototype/spells/small_game_spell_base.h"

namespace features {

class SmallGameEnemy;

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
