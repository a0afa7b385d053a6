/*
 * Spells and the basic attack both go through TryUse, which decides whether the ability is ready,
 * starts the cool-down, roots the caster and turns it to the aim. A spell then runs its own DoCast
 * at once, while the basic attack starts a sequence that moves an arrow frame by frame until it
 * meets an enemy or has flown its range. In both cases damage reaches the enemies through
 * SmallGameEnemy::Hurt.
 */
#include "features/action_prototype/small_game_abilities.h"

#include "base/maths.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/action_prototype/small_game_enemies.h"
#include "features/action_prototype/small_game_grid.h"
#include "features/action_prototype/small_game_shapes.h"

namespace features {

float SmallGameAbility::CooldownRemaining() const {
  return static_cast<float>(std::max(0.0, _cooldownEndTime - engine::Time().time));
}

// Measured against the cool-down of the last use: 1 just after it, 0 when ready. Before the first
// use _cooldown is 0, and the test avoids dividing by it.
float SmallGameAbility::CooldownRatio() const {
  return _cooldown > 0 ? base::Clamp01(CooldownRemaining() / _cooldown) : 0;
}

bool SmallGameAbility::TryUse(SmallGameCharacter* caster, Vec2 aimWorld, float cooldown, float rootDuration) {
  if (!caster || !IsReady()) return false;
  _cooldown = cooldown;
  _cooldownEndTime = engine::Time().time + cooldown;
  // RootFor also ends the walk, so without this test an ability with no root time would still stop
  // its caster.
  if (rootDuration > 0) caster->RootFor(rootDuration);
  caster->FaceTowards(aimWorld);
  return true;
}

bool SmallGameSpellBase::TryCast(SmallGameCharacter* caster, Vec2 aimWorld) {
  if (!TryUse(caster, aimWorld, cooldown, castRootDuration)) return false;
  DoCast(*caster, aimWorld);
  return true;
}

Ref<Sprite> SmallGameSpellBase::Icon() const {
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(spellSO);
  return spell ? content::Load(spell->icon) : nullptr;
}

std::string SmallGameSpellBase::DisplayName() const {
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(spellSO);
  return spell && !spell->Name.empty() ? spell->Name : std::string(type().name);
}

void SmallGameSpellBase::DamageEnemiesInRadius(Vec2 center, float radius, float damage) {
  // The list is a copy, so an enemy that leaves the shared one while being hurt does not upset the
  // loop.
  for (SmallGameEnemy* enemy : SmallGameEnemy::InGroundCircle(center, radius)) enemy->Hurt(damage);
}

// --- the basic attack ---

bool SmallGameBasicAttack::TryAttack(SmallGameCharacter* caster, Vec2 aimWorld) {
  if (!TryUse(caster, aimWorld, attackCooldown, attackRootDuration)) return false;
  Start(Fly(caster->Place(), HeadingOf(aimWorld - caster->Place())));
  return true;
}

Sequence SmallGameBasicAttack::Fly(Vec2 origin, Vec2 heading) {
  Ref<Object> arrow = SmallGameShapes::CreateAt("BasicArrow", origin);
  SmallGameShapes::Show(*arrow, SmallGameShapes::Arrow(), arrowColor, 1100);
  // The shape is taken to point up: a heading north is 90 degrees and needs no turn, one to the
  // east needs -90.
  SetAngle(arrow, DegreesOf(heading) - 90);
  SetScale(arrow, arrowScale);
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

// The newest enemy within reach wins, not the nearest. A larger figure is hit from further off: at
// scale 3 and a hit radius of 0.4 the reach is 0.4 + 0.1 * 3 = 0.7 tiles.
SmallGameEnemy* SmallGameBasicAttack::EnemyAt(Vec2 place) const {
  constexpr float bodyTiles = 0.1f;  // of a figure in its own size
  for (SmallGameEnemy* enemy : SmallGameEnemy::NewestFirst())
    if ((GroundPlaceOf(enemy) - place).Length() <=
        SmallGameGrid::Tiles(hitRadiusTiles + bodyTiles * enemy->visualScale))
      return enemy;
  return nullptr;
}

}  // namespace features
