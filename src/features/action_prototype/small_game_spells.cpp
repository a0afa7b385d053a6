/*
 * Carries out the arrow rain, the laser and the laugh. Each DoCast works out its geometry at once,
 * turning tiles into world units with Grid::Tiles, and starts coroutines for what takes time.
 * Those outlive the call, so they hold objects through Ref and test the ones that may have gone
 * after a wait. Damage goes to enemies through Hurt or DamageEnemiesInRadius.
 */
#include "features/action_prototype/small_game_spells.h"

#include "base/maths.h"
#include "base/random.h"
#include "engine/graphics/line_renderer.h"
#include "engine/objects/world.h"
#include "features/action_prototype/small_game_enemies.h"
#include "features/action_prototype/small_game_ground_marks.h"
#include "features/action_prototype/small_game_pathfinder.h"
#include "features/action_prototype/small_game_shapes.h"
#include "ui/motion/ease.h"

namespace features {
namespace {

using Grid = SmallGameGrid;
using Shapes = SmallGameShapes;

constexpr float flashSeconds = 0.35f;  // of the plain beam and of the wave

// Projects the point onto the line: from (0, 0) to (4, 0), the point (1, 2) has a share of 4 / 16
// = 0.25 and a distance of 2. A segment without length uses its start, which avoids dividing by
// zero.
float DistanceToSegment(Vec2 point, Vec2 from, Vec2 to) {
  Vec2 along = to - from, off = point - from;
  float squared = along.x * along.x + along.y * along.y;
  float share = squared > 0 ? (off.x * along.x + off.y * along.y) / squared : 0;
  return (point - base::Lerp(from, to, share)).Length();
}

}  // namespace

// --- arrow rain -------------------------------------------------------------------------------------------------

void SmallGameArrowSpell::DoCast(SmallGameCharacter& caster, Vec2 aimWorld) {
  Vec2 way = aimWorld - caster.Place();
  // Aiming too far shortens the way and keeps its direction: with a range of 8 tiles, an aim 12
  // tiles off lands at 8.
  if (float range = Grid::Tiles(maxRangeTiles); way.Length() > range) way = HeadingOf(way) * range;
  Shapes::SpawnEffect(castFXPrefab, caster.Place(), fxLifetime, caster);
  Start(Fall(caster.Place() + way));
}

Sequence SmallGameArrowSpell::Fall(Vec2 target) {
  float radius = Grid::Tiles(impactRadiusTiles);
  // The circle fills for exactly fallDelay, so it is full when the arrows land.
  Ref<SmallGameTelegraphCircle> telegraph = SmallGameTelegraphCircle::Show(target, radius, fallDelay);
  telegraph->color = {1, 0.7f, 0.15f, 0.45f};
  co_await engine::Seconds(fallDelay);
  if (telegraph) telegraph->FadeOut(SmallGameTelegraphCircle::fadeAfterImpact);
  Shapes::SpawnEffect(impactFXPrefab, target, fxLifetime);
  // Enemies are looked up after the wait, so one that has left the marked circle can escape.
  DamageEnemiesInRadius(target, radius, damage);
}

// --- laser ------------------------------------------------------------------------------------------------------

void SmallGameLaserSpell::DoCast(SmallGameCharacter& caster, Vec2 aimWorld) {
  Vec2 beam = HeadingOf(aimWorld - caster.Place()) * Grid::Tiles(rangeTiles);
  Start(Burn(caster, beam));
  if (laserEastFXPrefab) ShowEffect(caster, beam);
  else if (fallbackLine) Start(ShowLine(caster.Place(), caster.Place() + beam));
}

// The beam's direction and length are fixed at the cast, but its origin is the caster's place
// after the delay. A caster that is gone by then deals no damage.
Sequence SmallGameLaserSpell::Burn(Ref<SmallGameCharacter> caster, Vec2 beam) {
  if (damageDelay > 0) co_await engine::Seconds(damageDelay);
  if (!caster) co_return;
  Vec2 from = caster->Place();
  for (SmallGameEnemy* enemy : SmallGameEnemy::NewestFirst())
    if (DistanceToSegment(GroundPlaceOf(enemy), from, from + beam) <= Grid::Tiles(halfWidthTiles)) enemy->Hurt(damage);
}

void SmallGameLaserSpell::ShowEffect(SmallGameCharacter& caster, Vec2 beam) const {
  Object& holder = caster.object().AddChild("LaserFX");
  SetAngle(holder, DegreesOf(beam));
  // The lifetime of 0 leaves the removal to the turned holder, which is destroyed after
  // fxLifetime.
  Shapes::SpawnEffect(laserEastFXPrefab, caster.Place(), 0, holder);
  DestroyAfter(holder, fxLifetime);
}

Sequence SmallGameLaserSpell::ShowLine(Vec2 from, Vec2 to) {
  constexpr Color blue{0.4f, 0.9f, 1, 0.9f};
  Ref<engine::LineRenderer> line = world().Create("LaserBeam").Add<engine::LineRenderer>();
  line->points = {from, to};
  line->SetWidth(0.15f, 0.15f);
  line->sortingOrder = 1100;
  line->color = blue;
  co_await engine::Tween(flashSeconds, [line, alpha = blue.a](float t) { engine::SetAlpha(line, alpha * (1 - t)); });
  Destroy(line);
}

// --- laugh ------------------------------------------------------------------------------------------------------

void SmallGameLaughSpell::DoCast(SmallGameCharacter& caster, Vec2) {
  Vec2 origin = caster.Place();
  float radius = Grid::Tiles(effectRadiusTiles), push = Grid::Tiles(pushDistanceTiles);
  Start(ShowRing(origin, radius));
  for (Ref<SmallGameEnemy> enemy : SmallGameEnemy::InGroundCircle(origin, radius)) {
    // The place is read before Hurt, since the hit may be the enemy's end; KnockBack tests the
    // reference again for the same reason.
    Vec2 place = GroundPlaceOf(enemy), away = place - origin;
    enemy->Hurt(damage);
    // An enemy on top of the caster has no usable direction, so it gets a random one.
    if (away.Length() < 0.01f) away = base::SharedRandom().InDisc();
    Start(KnockBack(enemy, ClampToWalkable(place, place + HeadingOf(away) * push)));
  }
}

// Walks the push in 16 steps and stops before the first blocked one, so nobody is pushed across a
// gap. If step 5 is blocked, the enemy goes 4/16 of the way; if step 1 is, it stays. Without a map
// the push is not shortened.
Vec2 SmallGameLaughSpell::ClampToWalkable(Vec2 from, Vec2 to) const {
  constexpr float steps = 16;
  const auto* pathfinder = world().Find<SmallGamePathfinder>();
  if (!pathfinder || !pathfinder->HasMap()) return to;
  for (float step = 1; step <= steps; ++step)
    if (!pathfinder->IsWalkableAt(base::Lerp(from, to, step / steps))) return base::Lerp(from, to, (step - 1) / steps);
  return to;
}

Sequence SmallGameLaughSpell::ShowRing(Vec2 origin, float radius) {
  Ref<engine::SpriteRenderer> ring =
      Shapes::Show(Shapes::CreateAt("LaughWave", origin), Shapes::WaveRing(), waveColor, 1025);
  co_await engine::Tween(flashSeconds, [ring, radius, alpha = waveColor.a](float t) {
    // The sprite is one unit high, so the scale is the diameter: a radius of 3 is drawn 3 wide at
    // half time and 6 at the end, flattened to match the ground.
    if (ring) ring->transform().SetLocalScale({2 * radius * t, 2 * radius * t * Grid::GroundSquash, 1});
    engine::SetAlpha(ring, alpha * (1 - t));
  });
  Destroy(ring);
}

Sequence SmallGameLaughSpell::KnockBack(Ref<SmallGameEnemy> enemy, Vec2 target) {
  if (!enemy) co_return;
  // Ends a walk under way, which would otherwise move the enemy against the push.
  if (enemy->Character) enemy->Character->Stop();
  // The start is captured once. OutQuad makes the push fast at first: half the time covers three
  // quarters of the way.
  co_await engine::Tween(pushDuration, [enemy, start = GroundPlaceOf(enemy), target](float t) {
    PutOnGround(enemy, base::Lerp(start, target, ui::Ease::OutQuad(t)));
  });
}

}  // namespace features
