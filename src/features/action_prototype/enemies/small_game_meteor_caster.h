/*
 * Holds the settings and the sequence steps of a meteor attack that begins by itself when the
 * component starts. Sizes on the ground are given in tiles and converted when used, but the range
 * is in world units.
 */
#pragma once
// The boss's only attack: volleys of meteors around the player, each announced on the ground.

#include "engine/assets/template.h"
#include "features/action_prototype/small_game_character.h"
#include "features/action_prototype/small_game_grid.h"

namespace features {

class SmallGameMeteorCaster : public Component {
 public:
  Ref<engine::Template> meteorFXPrefab;
  std::string meteorAnimation = "animation2";
  float impactDelay = 0.5f;  // after the effect appears
  float fxLifetime = 2.5f, fxScale = 1;
  // Pause between the last throw of a volley and the next range check.
  float castInterval = 3.5f;
  std::int32_t meteorsPerVolley = 3;
  float volleyStagger = 0.25f;
  float aggroRange = 12;  // world units; 0: from anywhere
  bool firstMeteorOnPlayer = true;
  float targetSpreadTiles = 1.6f;
  // The player has this plus impactDelay to get away: 1 + 0.5 = 1.5 seconds.
  float warningDuration = 1;
  float impactRadiusTiles = 1;
  float damage = 20;
  FIELDS(SmallGameMeteorCaster, meteorFXPrefab, meteorAnimation, impactDelay, fxLifetime, fxScale, castInterval,
         meteorsPerVolley, volleyStagger, aggroRange, firstMeteorOnPlayer, targetSpreadTiles, warningDuration,
         impactRadiusTiles, damage)

  base::Event<SmallGameCharacter&> OnPlayerHit;

  void Started() override { Start(ThrowVolleys()); }

  // Used for both the drawn circle and the hit test, so that what is shown is what hurts.
  float ImpactRadius() const { return SmallGameGrid::Tiles(impactRadiusTiles); }
  bool InAggroRange(const SmallGameCharacter& player) const;
  Vec2 PickTarget(const SmallGameCharacter& player, int index) const;

 private:
  Sequence ThrowVolleys();
  Sequence ThrowVolley(Ref<SmallGameCharacter> player);
  Sequence ThrowMeteor(Vec2 target);
  void ShowMeteor(Vec2 target) const;
  void Strike(Vec2 target);
};

}  // namespace features
