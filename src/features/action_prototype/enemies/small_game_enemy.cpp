/*
 * Gives an enemy its character, health and looks when it starts, and makes it flash at each
 * damage. Hurt only passes damage on; the flash comes back through the health's event, so damage
 * dealt to the health directly shows as well.
 */
#include "features/action_prototype/enemies/small_game_enemy.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "features/action_prototype/small_game_grid.h"

namespace features {

std::vector<SmallGameEnemy*> SmallGameEnemy::InGroundCircle(Vec2 center, float radius) {
  std::vector<SmallGameEnemy*> inside = NewestFirst();
  // Filters the copy, so the list of enabled enemies stays untouched.
  std::erase_if(inside, [=](auto* enemy) { return !SmallGameGrid::InGroundCircle(center, GroundPlaceOf(enemy), radius); });
  return inside;
}

void SmallGameEnemy::Started() {
  Character = object().GetOrAdd<SmallGameCharacter>();
  Health = object().Get<SmallGameHealth>();
  // A health already on the object keeps its own maximum; maxHealth counts only for one added
  // here.
  if (!Health) Health = SmallGameHealth::AddTo(object(), maxHealth);
  Health->destroyOnDeath = true;
  WhileAlive(Health->OnDamaged, [this](float) { FlashRed(); });
  Dress();
}

void SmallGameEnemy::Dress() {
  const content::PawnDatabase& pawns = content::Get().pawns;
  const content::PawnSO* champion = pawns.GetPawnById(pawnId);
  // The king may be missing from the lookup by id, so he is compared separately.
  if (!champion && pawns.kingPawn && pawns.kingPawn->pawnId == pawnId) champion = pawns.kingPawn;
  if (!champion)
    return base::LogError("[SmallGame] Enemy pawn '" + pawnId.String() +
                          "' not found (SmallGameController/PawnDatabase missing?)");
  SetScale(object(), visualScale);
  Character->Setup(champion, skinId, static_cast<core::EvolutionLevel>(level));
}

void SmallGameEnemy::Hurt(float damage) {
  if (Health) Health->TakeDamage(damage);
}

void SmallGameEnemy::FlashRed() {
  if (!IsOn()) return;
  SetSkeletonTint({1, 0.25f, 0.25f});
  // Restarting replaces the pending reset, so an earlier hit doesn't end the newer flash too soon.
  _flashRoutine.Restart(*this, engine::After(hitFlashDuration, [this] { SetSkeletonTint({1, 1, 1}); }));
}

void SmallGameEnemy::SetSkeletonTint(Color tint) {
  for (auto* skeleton : object().AllInChildren<engine::SkeletonGraphic>()) engine::SetTint(skeleton, tint);
}

}  // namespace features
