#pragma once
// Dresses the character beside it as a champion that can be killed. As it stands it is the boss.

#include "features/action_prototype/small_game_character.h"
#include "features/action_prototype/small_game_health.h"

namespace features {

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

}  // namespace features
