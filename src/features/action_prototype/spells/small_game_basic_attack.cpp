/*
 * Shoots an arrow whenever the shared cool-down allows it. TryAttack starts Fly, which moves the
 * arrow frame by frame and asks EnemyAt for a hit at each new place, until it has hit or has flown
 * its range.
 */
#include "features/action_prototype/spells/small_game_basic_attack.h"

#include "features/action_prototype/enemies/small_game_enemy.h"
#include "features/action_prototype/small_game_grid.h"
#include "features/action_prototype/small_game_shapes.h"

namespace features {

bool SmallGameBasicAttack::TryAttack(SmallGameCharacter* caster, Vec2 aimWorld) {
  if (!TryUse(caster, aimWorld, attackCooldown, attackRootDuration)) return false;
  Start(Fly(caster->Place(), HeadingOf(aimWorld - caster->Place())));
  return true;
}

Sequence SmallGameBasicAttack::Fly(Vec2 origin, Vec2 heading) {
  Ref<Object> arrow = SmallGameShapes::CreateAt("BasicArrow", origin);
  SmallGameShapes::Show(*arrow, SmallGameShapes::Arrow(), arrowColor, 1100);
  // A heading of 90 degrees leaves the picture unturned.
  SetAngle(arrow, DegreesOf(heading) - 90);
  SetScale(arrow, arrowScale);
  // The range is tested before the step, so the last step can end a little beyond it.
  for (float travelled = 0; travelled < SmallGameGrid::Tiles(rangeTiles);) {
    travelled += projectileSpeed * engine::Time().delta;
    Vec2 place = origin + heading * travelled;
    PutOnGround(arrow, place);
    if (SmallGameEnemy* enemy = EnemyAt(place)) {
      enemy->Hurt(damage);
      break;
    }
    co_await engine::NextFrame();
  }
  Destroy(arrow);
}

SmallGameEnemy* SmallGameBasicAttack::EnemyAt(Vec2 place) const {
  constexpr float bodyTiles = 0.1f;  // of a figure in its own size
  // The first match wins, so of several enemies in reach the newest is hit, not the nearest. At a
  // visualScale of 1 the reach is 0.4 + 0.1 = 0.5 tiles.
  for (SmallGameEnemy* enemy : SmallGameEnemy::NewestFirst())
    if ((GroundPlaceOf(enemy) - place).Length() <= SmallGameGrid::Tiles(hitRadiusTiles + bodyTiles * enemy->visualScale))
      return enemy;
  return nullptr;
}

}  // namespace features
