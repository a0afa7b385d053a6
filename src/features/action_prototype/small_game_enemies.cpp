/*
 * Runs the boss in three parts: one dresses a character as a champion and takes damage, one gives
 * that character its walking orders, and one throws meteors. The chase decides anew each frame,
 * while the caster is an endless sequence that starts every meteor as a sequence of its own, so
 * that several can be under way together. Both find the player through SmallGameController and do
 * nothing while there is none. Enabled enemies stand in a shared list, which the abilities search
 * for targets.
 */
#include "features/action_prototype/small_game_enemies.h"

#include "base/log.h"
#include "base/random.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_ground_marks.h"
#include "features/action_prototype/small_game_pathfinder.h"
#include "features/action_prototype/small_game_shapes.h"

namespace features {
namespace {

constexpr float secondsBeforeFirstVolley = 1.5f;

// The controller runs it, so that the colour comes back also when the boss dies meanwhile.
Sequence FlashRed(Ref<engine::SkeletonGraphic> figure) {
  if (!figure) co_return;
  figure->color.g = figure->color.b = 0.3f;
  co_await engine::Seconds(0.2);
  // The figure may be gone by now, since a turn of its character replaces it.
  if (figure) figure->color.g = figure->color.b = 1;
}

}  // namespace

std::vector<SmallGameEnemy*> SmallGameEnemy::InGroundCircle(Vec2 center, float radius) {
  std::vector<SmallGameEnemy*> inside = NewestFirst();
  // Only the copy is thinned out. What counts is the place an enemy stands on; the size of its
  // figure does not matter here.
  std::erase_if(inside,
                [=](auto* enemy) { return !SmallGameGrid::InGroundCircle(center, GroundPlaceOf(enemy), radius); });
  return inside;
}

void SmallGameEnemy::Started() {
  Character = object().GetOrAdd<SmallGameCharacter>();
  Health = object().Get<SmallGameHealth>();
  // A health that is already on the object keeps its own maximum; either way, death destroys the
  // object.
  if (!Health) Health = SmallGameHealth::AddTo(object(), maxHealth);
  Health->destroyOnDeath = true;
  WhileAlive(Health->OnDamaged, [this](float) { FlashRed(); });
  Dress();
}

void SmallGameEnemy::Dress() {
  const content::PawnDatabase& pawns = content::Get().pawns;
  const content::PawnSO* champion = pawns.GetPawnById(pawnId);
  // The king is also held apart in kingPawn, so it is tried when the search by id finds nothing.
  if (!champion && pawns.kingPawn && pawns.kingPawn->pawnId == pawnId) champion = pawns.kingPawn;
  if (!champion)
    return base::LogError("[SmallGame] Enemy pawn '" + pawnId.String() +
                          "' not found (SmallGameController/PawnDatabase missing?)");
  // Scaling the object rather than the figure lets the size outlast each turn, which spawns a new
  // figure as its child.
  SetScale(object(), visualScale);
  Character->Setup(champion, skinId, static_cast<core::EvolutionLevel>(level));
}

void SmallGameEnemy::Hurt(float damage) {
  if (Health) Health->TakeDamage(damage);
}

void SmallGameEnemy::FlashRed() {
  if (!IsOn()) return;
  SetSkeletonTint({1, 0.25f, 0.25f});
  // The handle keeps one pending reset, so a hit during the flash starts the wait over.
  _flashRoutine.Restart(*this, engine::After(hitFlashDuration, [this] { SetSkeletonTint({1, 1, 1}); }));
}

void SmallGameEnemy::SetSkeletonTint(Color tint) {
  for (auto* skeleton : object().AllInChildren<engine::SkeletonGraphic>()) engine::SetTint(skeleton, tint);
}

// --- how it walks ---

void SmallGameChaseAI::Frame() {
  const SmallGameCharacter* player = SmallGameController::Player();
  auto* self = object().Get<SmallGameCharacter>();
  if (!player || !self) return;
  // Worked out each frame, so a change of the player's speed carries over: 0.75 * 4 gives 3.
  self->moveSpeed = speedRatio * player->moveSpeed;
  float distance = (player->Place() - self->Place()).Length();
  if (aggroRangeTiles > 0 && distance > SmallGameGrid::Tiles(aggroRangeTiles)) {
    self->Stop();
  } else if (distance <= SmallGameGrid::Tiles(stopDistanceTiles)) {
    self->Stop();
    self->FaceTowards(player->Place());
  } else if (engine::Time().time >= _nextRepath) {
    // Only the search for a way is held to this interval. The tests for range and stopping above
    // run each frame, and in between the character follows its last path.
    _nextRepath = engine::Time().time + repathInterval;
    self->WalkTo(player->Place(), world().Find<SmallGamePathfinder>());
  }
}

// --- what it throws ---

bool SmallGameMeteorCaster::InAggroRange(const SmallGameCharacter& player) const {
  return aggroRange <= 0 || (player.Place() - GroundPlaceOf(object())).Length() <= aggroRange;
}

Vec2 SmallGameMeteorCaster::PickTarget(const SmallGameCharacter& player, int index) const {
  if (index == 0 && firstMeteorOnPlayer) return player.Place();
  // The player's place is read for each meteor, so the later ones of a staggered volley follow a
  // player who moves.
  return player.Place() + base::SharedRandom().InDisc() * SmallGameGrid::Tiles(targetSpreadTiles);
}

Sequence SmallGameMeteorCaster::ThrowVolleys() {
  co_await engine::Seconds(secondsBeforeFirstVolley);
  for (;;) {
    Ref<SmallGameCharacter> player = SmallGameController::Player();
    // The volley is awaited, so castInterval counts from its last meteor: three of them 0.25 apart
    // take 0.5 seconds, and with an interval of 3.5 volleys begin 4 seconds apart.
    if (player && InAggroRange(*player)) co_await ThrowVolley(player);
    co_await engine::Seconds(castInterval);
  }
}

Sequence SmallGameMeteorCaster::ThrowVolley(Ref<SmallGameCharacter> player) {
  for (int i = 0; i < meteorsPerVolley; ++i) {
    if (i > 0) co_await engine::Seconds(volleyStagger);
    // Started and not awaited, or each meteor would hold up the next until it had struck.
    if (player) Start(ThrowMeteor(PickTarget(*player, i)));
  }
}

// With the defaults the circle appears at 0 seconds, the effect at 1, and the damage falls at 1.5.
Sequence SmallGameMeteorCaster::ThrowMeteor(Vec2 target) {
  Ref<SmallGameTelegraphCircle> telegraph = SmallGameTelegraphCircle::Show(target, ImpactRadius(), warningDuration);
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
  // The place is read at the moment of impact, so a player who has left the circle by then is not
  // hit.
  if (!player || !SmallGameGrid::InGroundCircle(target, player->Place(), ImpactRadius())) return;
  // Raised before the damage, so listeners still see the health from before the hit.
  OnPlayerHit.Raise(*player);
  if (auto* health = player->object().Get<SmallGameHealth>()) health->TakeDamage(damage);
  SmallGameController::Instance()->Start(FlashRed(player->object().InChildren<engine::SkeletonGraphic>()));
}

}  // namespace features
