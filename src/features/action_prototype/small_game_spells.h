/*
 * Declares spells that share SmallGameSpellBase and differ in their DoCast, which starts the
 * coroutines declared beside it. Distances are set in tiles and turned into world units at the
 * cast, while delays and lifetimes are in seconds.
 */
#pragma once
// The three spells of the prototype.

#include "engine/assets/template.h"
#include "features/action_prototype/small_game_abilities.h"

namespace features {

class SmallGameEnemy;

// Arrows rain on a circle, a moment after it was marked.
class SmallGameArrowSpell : public SmallGameSpellBase {
 public:
  float maxRangeTiles = 8;
  // Also the time the warning circle takes to fill.
  float fallDelay = 1;
  float impactRadiusTiles = 0.75f;
  float damage = 75;
  Ref<engine::Template> castFXPrefab, impactFXPrefab;
  // Shared by the cast and impact effects; 0 keeps them.
  float fxLifetime = 2;
  FIELDS_AFTER(SmallGameSpellBase, SmallGameArrowSpell, maxRangeTiles, fallDelay, impactRadiusTiles, damage,
               castFXPrefab, impactFXPrefab, fxLifetime)

 private:
  void DoCast(SmallGameCharacter& caster, Vec2 aimWorld) override;
  Sequence Fall(Vec2 target);
};

// A beam through everybody in a line.
class SmallGameLaserSpell : public SmallGameSpellBase {
 public:
  float rangeTiles = 6;
  float halfWidthTiles = 0.45f;
  float damage = 100;
  // At 0 or less the beam strikes without waiting.
  float damageDelay = 0.5f;
  Ref<engine::Template> laserEastFXPrefab;
  // Applies to the effect from the template; the plain line has its own fixed time.
  float fxLifetime = 1.5f;
  bool fallbackLine = true;  // without that effect
  FIELDS_AFTER(SmallGameSpellBase, SmallGameLaserSpell, rangeTiles, halfWidthTiles, damage, damageDelay,
               laserEastFXPrefab, fxLifetime, fallbackLine)

 private:
  void DoCast(SmallGameCharacter& caster, Vec2 aimWorld) override;
  // Takes a Ref because the caster may be gone when the delay ends.
  Sequence Burn(Ref<SmallGameCharacter> caster, Vec2 beam);
  void ShowEffect(SmallGameCharacter& caster, Vec2 beam) const;
  Sequence ShowLine(Vec2 from, Vec2 to);
};

// A wave that pushes everybody around away.
class SmallGameLaughSpell : public SmallGameSpellBase {
 public:
  float effectRadiusTiles = 3;
  // The most an enemy is moved; a blocked tile on the way shortens it.
  float pushDistanceTiles = 3;
  float pushDuration = 0.25f;
  float damage = 0;
  Color waveColor{1, 0.9f, 0.3f, 0.6f};
  FIELDS_AFTER(SmallGameSpellBase, SmallGameLaughSpell, effectRadiusTiles, pushDistanceTiles, pushDuration, damage,
               waveColor)

 private:
  void DoCast(SmallGameCharacter& caster, Vec2 aimWorld) override;
  Vec2 ClampToWalkable(Vec2 from, Vec2 to) const;
  Sequence ShowRing(Vec2 origin, float radius);
  Sequence KnockBack(Ref<SmallGameEnemy> enemy, Vec2 target);
};

}  // namespace features
