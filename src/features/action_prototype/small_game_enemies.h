#pragma once
// The boss: who it is, how it walks and what it throws.

#include "engine/assets/template.h"
#include "features/action_prototype/small_game_character.h"
#include "features/action_prototype/small_game_grid.h"
#include "features/action_prototype/small_game_health.h"

namespace features {

// Dresses the character beside it as a champion that can be killed.
class SmallGameEnemy : public Component {
 public:
  base::Name pawnId = "king";
  base::Name skinId = "roiPredator";
  std::int32_t level = 1;
  float visualScale = 3;   // a larger one is easier to hit
  float maxHealth = 3000;  // unless it has a health of its own
  float hitFlashDuration = 0.15f;
  FIELDS(SmallGameEnemy, pawnId, skinId, level, visualScale, maxHealth, hitFlashDuration)

  Ref<SmallGameCharacter> Character;
  Ref<SmallGameHealth> Health;

  static std::span<SmallGameEnemy* const> All() { return _all; }  // as they were enabled
  // Copies: enemies may die while one goes through them.
  static std::vector<SmallGameEnemy*> NewestFirst() { return {_all.rbegin(), _all.rend()}; }
  static std::vector<SmallGameEnemy*> InGroundCircle(Vec2 center, float radius);

  void Enabled() override { _all.push_back(this); }
  void Disabled() override { std::erase(_all, this); }
  void Started() override;

  void Hurt(float damage);
  void FlashRed();
  void SetSkeletonTint(Color tint);

 private:
  void Dress();

  static inline std::vector<SmallGameEnemy*> _all;
  engine::SequenceHandle _flashRoutine;
};

// Walks the character beside it after the player, also to where the player fell.
class SmallGameChaseAI : public Component {
 public:
  float speedRatio = 0.75f;  // of the player's speed
  float stopDistanceTiles = 0.75f;
  float repathInterval = 0.4f;
  float aggroRangeTiles = 0;  // 0: from anywhere
  FIELDS(SmallGameChaseAI, speedRatio, stopDistanceTiles, repathInterval, aggroRangeTiles)

  void Frame() override;

 private:
  double _nextRepath = 0;
};

// The boss's only attack: volleys of meteors around the player, each announced on the ground.
class SmallGameMeteorCaster : public Component {
 public:
  Ref<engine::Template> meteorFXPrefab;
  std::string meteorAnimation = "animation2";
  float impactDelay = 0.5f;  // after the effect appears
  float fxLifetime = 2.5f, fxScale = 1;
  float castInterval = 3.5f;
  std::int32_t meteorsPerVolley = 3;
  float volleyStagger = 0.25f;
  float aggroRange = 12;  // world units; 0: from anywhere
  bool firstMeteorOnPlayer = true;
  float targetSpreadTiles = 1.6f;
  float warningDuration = 1;
  float impactRadiusTiles = 1;
  float damage = 20;
  FIELDS(SmallGameMeteorCaster, meteorFXPrefab, meteorAnimation, impactDelay, fxLifetime, fxScale, castInterval,
         meteorsPerVolley, volleyStagger, aggroRange, firstMeteorOnPlayer, targetSpreadTiles, warningDuration,
         impactRadiusTiles, damage)

  base::Event<SmallGameCharacter&> OnPlayerHit;

  void Started() override { Start(ThrowVolleys()); }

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
