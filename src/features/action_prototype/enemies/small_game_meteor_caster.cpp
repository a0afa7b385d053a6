/*
 * Runs an endless loop that throws volleys while the player is in range. Each meteor is a sequence
 * of its own: it marks its target, waits, shows the effect, waits again and strikes. The target is
 * fixed at the start, but the player's place is checked only at the strike, so walking out of the
 * circle avoids the damage.
 */
#include "features/action_prototype/enemies/small_game_meteor_caster.h"

#include "base/random.h"
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_shapes.h"
#include "features/action_prototype/small_game_telegraph_circle.h"

namespace features {
namespace {

constexpr float secondsBeforeFirstVolley = 1.5f;

// The controller runs it, so that the colour comes back also when the boss dies meanwhile.
Sequence FlashRed(Ref<engine::SkeletonGraphic> figure) {
  if (!figure) co_return;
  figure->color.g = figure->color.b = 0.3f;
  co_await engine::Seconds(0.2);
  // Checked again, as the figure may have gone during the wait.
  if (figure) figure->color.g = figure->color.b = 1;
}

}  // namespace

bool SmallGameMeteorCaster::InAggroRange(const SmallGameCharacter& player) const {
  return aggroRange <= 0 || (player.Place() - GroundPlaceOf(object())).Length() <= aggroRange;
}

Vec2 SmallGameMeteorCaster::PickTarget(const SmallGameCharacter& player, int index) const {
  // Only the first of a volley aims exactly; the others scatter in a disc around where the player
  // is at that moment.
  if (index == 0 && firstMeteorOnPlayer) return player.Place();
  return player.Place() + base::SharedRandom().InDisc() * SmallGameGrid::Tiles(targetSpreadTiles);
}

Sequence SmallGameMeteorCaster::ThrowVolleys() {
  co_await engine::Seconds(secondsBeforeFirstVolley);
  for (;;) {
    Ref<SmallGameCharacter> player = SmallGameController::Player();
    if (player && InAggroRange(*player)) co_await ThrowVolley(player);
    // The pause begins after the last throw: three meteors 0.25 apart and an interval of 3.5 make
    // volleys start every 4 seconds.
    co_await engine::Seconds(castInterval);
  }
}

Sequence SmallGameMeteorCaster::ThrowVolley(Ref<SmallGameCharacter> player) {
  for (int i = 0; i < meteorsPerVolley; ++i) {
    if (i > 0) co_await engine::Seconds(volleyStagger);
    // Started without waiting for it, so the meteors of a volley overlap. The player is checked
    // for each, since the stagger leaves time to vanish.
    if (player) Start(ThrowMeteor(PickTarget(*player, i)));
  }
}

Sequence SmallGameMeteorCaster::ThrowMeteor(Vec2 target) {
  Ref<SmallGameTelegraphCircle> telegraph = SmallGameTelegraphCircle::Show(target, ImpactRadius(), warningDuration);
  // With a warning of 1 and a delay of 0.5 the circle is gone after 2 seconds at the latest, half
  // a second after the strike.
  DestroyAfter(telegraph, warningDuration + impactDelay + 0.5f);  // the meteor dies with the boss; its circle wouldn't
  co_await engine::Seconds(warningDuration);
  ShowMeteor(target);
  co_await engine::Seconds(impactDelay);
  if (telegraph) telegraph->FadeOut(SmallGameTelegraphCircle::fadeAfterImpact);
  Strike(target);
}

void SmallGameMeteorCaster::ShowMeteor(Vec2 target) const {
  Object* effect = SmallGameShapes::SpawnEffect(meteorFXPrefab, target, fxLifetime);
  if (!effect) return;
  effect->transform().SetLocalScale(effect->transform().LocalScale() * fxScale);
  if (!meteorAnimation.empty()) engine::Play(effect->InChildren<engine::SkeletonGraphic>(), meteorAnimation, false, 0);
}

void SmallGameMeteorCaster::Strike(Vec2 target) {
  SmallGameCharacter* player = SmallGameController::Player();
  if (!player || !SmallGameGrid::InGroundCircle(target, player->Place(), ImpactRadius())) return;
  // Listeners hear of the hit before the damage is dealt, and also if the player has no health
  // component.
  OnPlayerHit.Raise(*player);
  if (auto* health = player->object().Get<SmallGameHealth>()) health->TakeDamage(damage);
  SmallGameController::Instance()->Start(FlashRed(player->object().InChildren<engine::SkeletonGraphic>()));
}

}  // namespace features
