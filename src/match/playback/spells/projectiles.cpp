/*
 * Flies a cast's visuals over the board and stops them when they hit. A flight is launched, given
 * a course, animated along it and landed, all in one sequence. Flights with a key are also listed
 * as active, and through that list KillProjectilesForCast destroys their objects while the
 * sequence is still running; the sequence then finds its object gone and skips the landing.
 * Landing doesn't take a flight off the list: it stays until its key is killed or Forget is
 * called.
 */
#include "match/playback/spells/projectiles.h"

#include <cmath>

#include "base/maths.h"
#include "content/device/art.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/sound/audio_source.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/directions.h"
#include "match/playback/motion.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using engine::Inactive, engine::Seconds;

bool ChangesSize(const content::SpellSO& spell) {
  return !base::Approximately(spell.projectileStartScale, spell.projectileEndScale);
}

Position Ahead(const Flight& flight, int tiles) {
  Position step = StepOf(flight.facing);
  return flight.from + Position{step.X * tiles, step.Y * tiles};
}

}  // namespace

// Only starts the visual and returns at once, without waiting for the flight.
bool Projectiles::ShowCastVisual(const Visual* visual, const SpellSO* spell, const Flight& flight) {
  bool flies = spell->isProjectile && !visual->stationary;
  if (flies) _stage.Start(SpawnProjectileVisual(visual, spell, flight));
  else _stage.Start(_visuals.SpawnVisualAtPosition(visual, flight.from, flight.facing));
  return flies;
}

// Its object is destroyed when it hits something: then it neither lands nor misses.
Sequence Projectiles::SpawnProjectileVisual(const Visual* visual, const SpellSO* spell, Flight flight) {
  // The flight is taken by value because this sequence outlives the call; visual and spell may be
  // pointers, as catalogue records stay.
  if (visual->delay > 0) co_await Seconds(visual->delay);
  Ref<Object> projectile = Launch(*visual, *spell, flight);
  if (!projectile) co_return;
  // The projectile has been launched already, so it is seen waiting on its first tile.
  if (spell->projectileStartDelay > 0) co_await Seconds(spell->projectileStartDelay);
  Ref<engine::AudioSource> loop = ui::SoundManager::Instance().AttachLoop(
      projectile, spell->projectileLoopSound, spell->projectileLoopVolume, spell->projectileLoopIsVoice);

  // An arc needs both the spell's flag and a target tile; otherwise it goes straight on.
  Course course =
      spell->projectileArc && flight.arcTarget ? ArcTo(*flight.arcTarget, *spell, flight) : StraightOn(*spell, flight);
  co_await Animate(projectile, course.seconds, [=](Object& flying, float k) {
    engine::Transform& body = flying.transform();
    body.SetPosition(course.At(k));
    // A straight flight keeps the size it was launched with and doesn't spin.
    if (!course.isArc) return;
    if (ChangesSize(*spell)) body.SetLocalScale(base::Lerp(spell->projectileStartScale, spell->projectileEndScale, k));
    // With 2 turns the angle is -180 at k = 0.25. At the end it is set to 0, so that the
    // projectile lands upright.
    if (spell->projectileSpinTurns != 0) body.SetLocalAngle(k < 1 ? -360 * spell->projectileSpinTurns * k : 0);
  });
  engine::Remove(loop);
  if (projectile) Land(*projectile, *visual, *spell, flight, course);
}

Object* Projectiles::Launch(const Visual& visual, const SpellSO& spell, const Flight& flight) {
  ui::SoundManager::Instance().PlayVisualSound(visual);
  Object* shown = _stage.ReplayInstantiate(content::Load(visual.Get(flight.facing)), {});
  if (!shown) return nullptr;
  // An object of its own carries the visual, so position, size and spin are applied to the parent
  // and not to the visual itself.
  Object& projectile = _stage.world().Create("Projectile");
  _stage.TrackForCleanup(projectile);
  projectile.transform().SetPosition(_stage.PlaceOf(flight.from));
  shown->SetParent(&projectile);
  ApplyVisualTint(*shown, visual.tint);
  if (spell.projectileFreezeRig)
    for (auto* skeleton : shown->AllInChildren<engine::SkeletonGraphic>(Inactive::Include)) skeleton->timeScale = 0;
  if (ChangesSize(spell)) projectile.transform().SetLocalScale(spell.projectileStartScale);
  if (flight.key) _activeProjectiles.push_back({*flight.key, projectile});
  SetRenderersOrder(shown, ComputeVisualSortingOrder(_stage.OrderAt(flight.from), visual.GetPlane(flight.facing)));
  return &projectile;
}

Projectiles::Course Projectiles::ArcTo(Position target, const SpellSO& spell, const Flight& flight) const {
  Course course{.start = _stage.PlaceOf(flight.from) + Vec3{0, spell.projectileStartYOffset, 0},
                .end = _stage.PlaceOf(target),
                .seconds = spell.projectileDuration,
                .landing = target,
                .isArc = true};
  // The middle point of a quadratic curve, which the path doesn't touch: at k = 0.5 it has risen
  // by half the arc height, so a height of 2 lifts it by 1.
  course.bend = (course.start + course.end) * 0.5f + Vec3{0, spell.projectileArcHeight, 0};
  return course;
}

Projectiles::Course Projectiles::StraightOn(const SpellSO& spell, const Flight& flight) const {
  int height = flight.areaHeight > 0 ? flight.areaHeight : spell.AreaHeight;
  int tiles = spell.projectileTiles > 0 ? spell.projectileTiles : height + spell.projectileTiles;
  float seconds = spell.projectileDuration;
  // With a speed, the flight ends at the board's edge and its time follows from the tiles: 4 tiles
  // at 8 per second take 0.5 s. Without one, the spell's duration holds for any distance.
  if (spell.projectileTilesPerSecond > 0) {
    tiles = std::min(tiles, TilesUntilOffBoard(_stage, flight.from, StepOf(flight.facing)));
    seconds = static_cast<float>(tiles) / spell.projectileTilesPerSecond;
  }
  Vec3 start = _stage.PlaceOf(flight.from), end = _stage.PlaceOf(Ahead(flight, tiles));
  // Stopped after 2.5 of 4 tiles, it flies 0.625 of the way in 0.625 of the time and lands on tile
  // 2. Checking for tiles first keeps the division from a zero.
  if (tiles > 0 && flight.stopAfterTiles) {
    float flown = std::clamp(*flight.stopAfterTiles, 0.0f, static_cast<float>(tiles)),
          part = flown / static_cast<float>(tiles);
    end = start + (end - start) * part;
    seconds *= part;
    tiles = static_cast<int>(std::nearbyint(flown));  // a half goes to the even tile
  }
  // With the bend exactly halfway, the curve becomes a straight line at constant speed.
  return {
      .start = start, .bend = (start + end) * 0.5f, .end = end, .seconds = seconds, .landing = Ahead(flight, tiles)};
}

void Projectiles::Land(Object& projectile, const Visual& visual, const SpellSO& spell, const Flight& flight,
                       const Course& course) {
  auto misses = VisualsOf(&spell, content::SpellPhase::ProjectileMiss);
  for (const Visual* miss : misses) _stage.Start(_visuals.SpawnVisualAtPosition(miss, course.landing, flight.facing));
  // What is left of the visual's duration: 1.5 s less a start delay of 0.2 and a flight of 0.8
  // leaves 0.5. A miss visual takes its place at once instead.
  float lingers = visual.duration - spell.projectileStartDelay - course.seconds;
  if (misses.empty() && lingers > 0) engine::DestroyAfter(projectile, lingers);
  else engine::Destroy(projectile);
}

void Projectiles::KillProjectilesForCast(const CastKey& key) {
  // Directions are compared, too: a key without one doesn't match a projectile that has one.
  for (const Active& active : _activeProjectiles)
    if (active.key == key) engine::Destroy(active.object);
  std::erase_if(_activeProjectiles, [&](const Active& active) { return active.key == key; });
}

Sequence Projectiles::KillProjectilesAfterDelay(CastKey key, float delay) {
  if (delay > 0) co_await Seconds(delay);
  KillProjectilesForCast(key);
}

}  // namespace match::playback
