/*
 * Gates each use through TryUse, which starts the cool-down, roots the caster and turns it to its
 * aim. TryCast runs the DoCast of the derived spell only after that has succeeded. Name and icon
 * are looked up in the content by spellSO.
 */
#include "features/action_prototype/spells/small_game_spell_base.h"

#include "base/maths.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/action_prototype/enemies/small_game_enemy.h"

namespace features {

float SmallGameAbility::CooldownRemaining() const {
  return static_cast<float>(std::max(0.0, _cooldownEndTime - engine::Time().time));
}

float SmallGameAbility::CooldownRatio() const {
  // With a cool-down of 3 seconds and 1.5 left this gives 0.5. Before the first use _cooldown is
  // 0, and the test avoids dividing by it.
  return _cooldown > 0 ? base::Clamp01(CooldownRemaining() / _cooldown) : 0;
}

bool SmallGameAbility::TryUse(SmallGameCharacter* caster, Vec2 aimWorld, float cooldown, float rootDuration) {
  // Refuses before anything is changed, so a failed try neither restarts the cool-down nor roots
  // or turns the caster.
  if (!caster || !IsReady()) return false;
  _cooldown = cooldown;
  // Keeping the end as a point in time spares a countdown in each frame.
  _cooldownEndTime = engine::Time().time + cooldown;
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
  // An unknown spell or one without a name shows the name of its class instead.
  return spell && !spell->Name.empty() ? spell->Name : std::string(type().name);
}

void SmallGameSpellBase::DamageEnemiesInRadius(Vec2 center, float radius, float damage) {
  for (SmallGameEnemy* enemy : SmallGameEnemy::InGroundCircle(center, radius)) enemy->Hurt(damage);
}

}  // namespace features
