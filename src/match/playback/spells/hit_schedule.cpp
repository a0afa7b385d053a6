/*
 * Shows what a cast does to the board and starts everything that follows from it on its own delay.
 * The order in Start matters: ShowHits notes when each pawn is first hit, and the displacements
 * and effects are timed by that. Visuals push _visualsEnd back as they are started, and the wait
 * for the cast is taken from it afterwards. Delays that count from the moment the caster set out
 * are shortened by the seconds already dashed. Damage and displacements with a negative delay are
 * not started here but reported as coming last.
 */
#include "match/playback/spells/hit_schedule.h"

#include <algorithm>
#include <limits>

#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/playback/directions.h"
#include "match/playback/effects/hits.h"
#include "match/playback/effects/status_effects.h"
#include "match/playback/pawns/displacements.h"
#include "match/playback/spells/visual_spawner.h"

namespace match::playback {

using content::SpellPhase, core::DisplacementEvent, core::SpellShape;

// Keeps the earliest time: a pawn noted at 0.5 and then at 0.3 stays at 0.3.
void HitSchedule::FirstHits::Note(Name pawnId, float time) {
  if (float* known = Find(pawnId)) *known = std::min(*known, time);
  else (*this)[pawnId] = time;
}

// Gives the largest float if nobody was hit, so callers check for that first.
float HitSchedule::FirstHits::Earliest() const {
  float earliest = std::numeric_limits<float>::max();
  for (const auto& [pawnId, time] : *this) earliest = std::min(earliest, time);
  return earliest;
}

HitSchedule::HitSchedule(Stage& stage, const SpellCasts::Needs& needs, const CastScene& scene)
    : _stage(stage),
      _needs(needs),
      _scene(scene),
      _outcome(scene.outcome),
      _spell(scene.spell),
      _displacementDuration(stage.settings.displacementDuration),
      _visualsEnd(scene.earlyImpactsEnd) {
  // Without a spell the defaults stay: damage and displacements come last, and effects use the
  // fallback time. Later steps rely on this to return before they touch the spell.
  if (!_spell) return;
  _damageDelay = _spell->damageApplyDelay;
  _effectDelay = _spell->effectApplyDelay;
  _displacementDelay = _spell->displacementDelay;
  // A duration of 0 leaves the stage's setting in force.
  if (_spell->displacementDuration > 0) _displacementDuration = _spell->displacementDuration;
}

void HitSchedule::Start() {
  std::optional<float> firstImpact = ShowImpacts();
  ShowHits();
  float displacementsEnd = StartDisplacements();

  // The wait covers gesture, visuals and displacements. With a gesture until 0.8, visuals until
  // 1.2 and displacements until 1.0 it is 1.2. If there was neither gesture nor visual, the
  // stage's default duration stands in.
  float seen = std::max(_scene.gestureEnd, _visualsEnd);
  if (seen <= 0) seen = _stage.settings.spellAnimationDuration;
  // StartDisplacements gave 0 for these, so their time is added after what is seen: 1.2 and a
  // duration of 0.3 make a wait of 1.5.
  if (DisplacementsComeLast()) displacementsEnd = seen + _displacementDuration;
  _castWait = std::max(seen, displacementsEnd);

  // Effects without a time of their own come with the first impact, or halfway through the wait if
  // there is none.
  StartEffects(firstImpact.value_or(_castWait * 0.5f));
  StartDamage();
}

// --- impacts ----------------------------------------------------------------------------------------------------

std::optional<float> HitSchedule::ShowImpacts() {
  std::optional<float> first;
  auto show = [&](const Visual* visual, Position tile) {
    // After a dash of 0.6 s, a visual with a delay of 0.4 is left out, and one with a delay of 1.0
    // starts at 0.4.
    if (_scene.HasDash() && visual->delay < _scene.dashed) return;  // shown during the dash
    float start = std::max(0.0f, visual->delay - _scene.dashed);
    _visualsEnd = std::max(_visualsEnd, start + visual->duration);
    first = std::min(first.value_or(start), start);
    _stage.Start(_needs.visuals.SpawnVisualAtPosition(visual, tile, _scene.facing, _scene.dashed));
  };
  for (const Visual* visual : VisualsOf(_spell, SpellPhase::Impact)) show(visual, _scene.cast.TargetPosition);
  for (const Visual* visual : VisualsOf(_spell, SpellPhase::ImpactAround))
    for (Position tile : TilesAround(*_spell, _scene.cast.AffectedTiles, _scene.cast.TargetPosition))
      show(visual, tile);
  return first;
}

// --- hits -------------------------------------------------------------------------------------------------------

void HitSchedule::ShowHits() {
  if (!_spell || !_stage.board()) return;
  for (const Visual& visual : _spell->visuals)
    if (visual.phase == SpellPhase::HitOnPawn || visual.phase == SpellPhase::HitOnAnyPawn)
      _hitVisuals.push_back(&visual);
  // With no hit visuals no first hits are noted either: there is no hit sound, and displacements
  // and effects fall back on their fixed delays.
  if (_hitVisuals.empty()) return;
  _enemies = TargetsOn(core::OwnerOf(_scene.cast.CasterId));
  _everybody = TargetsOn({});
  // A projectile spell with no enemy on its tiles takes the delayed way, where pawns are hit by
  // the visual's own delay and not by distance.
  if (_spell->isProjectile && !_enemies.empty()) ShowProjectileHits();
  else ShowDelayedHits();
  // A cast that fires all ways is left out here, since ShowProjectileHits follows up the first hit
  // of each direction by itself.
  if (!_scene.firesAllWays && !_firstHits.empty()) FollowFirstHit(_scene.facing, _firstHits.Earliest());
}

// A spell that moves pawns hits only those, where they stood.
std::vector<HitSchedule::Target> HitSchedule::TargetsOn(Name excludedPlayer) const {
  // A displacement spell counts as moving pawns even if it moved none; then it has no targets. The
  // start tile comes from the event, not from the board.
  bool moves = _spell->Type == core::SpellType::Displacement || !_outcome.displacements.empty();
  std::vector<Target> targets;
  for (const auto& pawn : _stage.board()->pawns().GetPawnIdsAtPositions(_scene.cast.AffectedTiles, excludedPlayer)) {
    auto moved = std::ranges::find(_outcome.displacements, pawn.pawnId, &DisplacementEvent::TargetPawnId);
    if (!moves) targets.push_back({pawn.pawnId, pawn.tile});
    else if (moved != _outcome.displacements.end()) targets.push_back({pawn.pawnId, moved->From});
  }
  return targets;
}

// Pawns are hit when the projectile gets to them.
void HitSchedule::ShowProjectileHits() {
  // The cast's height goes before the spell's. A projectileTiles of 0 or less is added to the
  // height: height 5 and -1 give 4 tiles. Projectiles::StraightOn reckons the same way, and the
  // two must agree for hits to meet the projectile.
  int height = _scene.cast.SpellAreaHeight > 0 ? _scene.cast.SpellAreaHeight : _spell->AreaHeight;
  int length = _spell->projectileTiles > 0 ? _spell->projectileTiles : height + _spell->projectileTiles;
  if (length <= 0) return;
  auto castVisuals = VisualsOf(_spell, SpellPhase::Cast);
  // The first cast visual that isn't stationary sets when the projectile leaves.
  auto flying = std::ranges::find(castVisuals, false, &Visual::stationary);
  float leaves =
      _spell->hitOnPawnTimeOffset + _spell->projectileStartDelay + (flying == castVisuals.end() ? 0 : (*flying)->delay);

  for (FacingDirection direction : _scene.directions) {
    FirstHits hitThisWay;
    for (const Visual* visual : _hitVisuals)
      for (const Target& target : visual->phase == SpellPhase::HitOnPawn ? _enemies : _everybody) {
        int distance = GetDistanceAlongDirection(_scene.Origin(), target.tile, direction);
        // Not ahead of the caster in this direction, so this projectile doesn't reach it.
        if (distance < 1) continue;
        float tiles = static_cast<float>(distance);
        // At 6 tiles per second a pawn 3 tiles away is reached after 0.5 s. Without a speed the
        // duration is spread over the length: 3 of 4 tiles in 0.8 s take 0.6 s.
        float travel = _spell->projectileTilesPerSecond > 0
                           ? tiles / _spell->projectileTilesPerSecond
                           : tiles / static_cast<float>(length) * _spell->projectileDuration;
        float time = std::max(0.0f, leaves + travel - _scene.dashed);
        _firstHits.Note(target.pawnId, time);
        hitThisWay.Note(target.pawnId, time);
        _visualsEnd = std::max(_visualsEnd, time + visual->duration);
        _stage.Start(_needs.visuals.SpawnVisualAfterDelay(visual, target.tile, direction, time));
      }
    if (_scene.firesAllWays && !hitThisWay.empty()) FollowFirstHit(direction, hitThisWay.Earliest());
  }
}

// Every target of a visual is hit at the same time, whatever its distance.
void HitSchedule::ShowDelayedHits() {
  for (const Visual* visual : _hitVisuals)
    for (const Target& target : visual->phase == SpellPhase::HitOnPawn ? _enemies : _everybody) {
      float time = std::max(0.0f, visual->delay - _scene.dashed);
      _firstHits.Note(target.pawnId, time);
      _visualsEnd = std::max(_visualsEnd, time + visual->duration);
      _stage.Start(_needs.visuals.SpawnVisualAtPosition(visual, target.tile, _scene.facing, _scene.dashed));
    }
}

void HitSchedule::FollowFirstHit(FacingDirection direction, float time) {
  KillProjectiles(direction, time);
  if (auto sound = _spell->GetRandomHitSound())
    _stage.Start(_needs.hits.PlayHitSoundAfterDelay(*sound, _spell->hitSoundIsVoice, time));
}

// The direction only matters for a cast that fires all ways; other keys carry none, so all
// projectiles of the cast are stopped.
void HitSchedule::KillProjectiles(FacingDirection direction, float delay) {
  if (_spell && _spell->KillProjectileOnHit)
    _stage.Start(_needs.projectiles.KillProjectilesAfterDelay(_scene.Key(direction), delay));
}

// --- what follows -----------------------------------------------------------------------------------------------

float HitSchedule::StartDisplacements() {
  // The negative delay also covers a cast without a spell, which is read right below.
  if (_outcome.displacements.empty() || _displacementDelay < 0) return 0;
  if (_spell->DisplacementFollowsHit) return StartDisplacementsAfterHits();
  _stage.Start(_needs.displacements.PlayDisplacementsAfterDelay(_outcome.displacements, _displacementDelay,
                                                                _displacementDuration));
  for (const DisplacementEvent& displacement : _outcome.displacements)
    KillProjectilesOf(displacement, _displacementDelay);
  return _displacementDelay + _displacementDuration;
}

// Each pawn moves as soon as it is hit, and all at the same speed.
float HitSchedule::StartDisplacementsAfterHits() {
  // The reach is the number of tiles that take the full duration. A line with an AreaHeight of 5
  // has a reach of 4, so a pawn moved 2 tiles takes half the duration, and one moved farther than
  // the reach takes longer than all of it.
  int reach = _spell->Shape == SpellShape::Cross  ? _spell->AreaWidth - 1
              : _spell->Shape == SpellShape::Line ? _spell->AreaHeight - 1
                                                  : 1;
  reach = std::clamp(reach, 1, MaxBoardExtent(_stage));
  float end = 0;
  for (const DisplacementEvent& displacement : _outcome.displacements) {
    const float* hit = _firstHits.Find(displacement.TargetPawnId);
    // A pawn without a noted hit starts at the spell's delay, which isn't negative here.
    float start = hit ? *hit : _displacementDelay;
    // At least one tile, so that a pawn that ends where it began still gets a duration.
    int tiles = std::max(1, displacement.From.DistanceTo(displacement.To));
    float duration = static_cast<float>(tiles) / static_cast<float>(reach) * _displacementDuration;
    _stage.Start(_needs.displacements.PlaySingleDisplacementWithDelay(displacement, start, duration));
    end = std::max(end, start + duration);
    KillProjectilesOf(displacement, start);
  }
  return end;
}

void HitSchedule::KillProjectilesOf(const DisplacementEvent& displacement, float delay) {
  KillProjectiles(ComputeFacingDirection(_scene.cast.CasterPosition, displacement.From), delay);
}

void HitSchedule::StartEffects(float fallback) {
  if (_outcome.effects.empty()) return;
  // Nobody to time the effects by, or a delay of -2 or less, which ignores the hits: all effects
  // start together.
  if (_firstHits.empty() || _effectDelay <= -2) {
    _stage.Start(_needs.effects.ApplyStatusEffectsAfterDelay(_outcome.effects, EffectsTime(fallback)));
    return;
  }
  std::vector<core::StatusEffectAppliedEvent> others;
  for (const core::StatusEffectAppliedEvent& effect : _outcome.effects) {
    const float* hit = _firstHits.Find(effect.TargetPawnId);
    // Hit at 0.4, a delay of 0.2 gives 0.6, and a delay of -1 gives 0.4, the hit itself.
    if (hit) _stage.Start(_needs.effects.ApplyStatusEffectsAfterDelay({effect}, std::max(0.0f, _effectDelay) + *hit));
    else others.push_back(effect);
  }
  if (!others.empty()) _stage.Start(_needs.effects.ApplyStatusEffectsAfterDelay(others, fallback));
}

// A delay of 0 or more is taken as it is. At -2 or less the effects come with the damage if that
// has a delay; anything between uses the fallback.
float HitSchedule::EffectsTime(float fallback) const {
  if (_effectDelay >= 0) return _effectDelay;
  return _effectDelay <= -2 && _damageDelay >= 0 ? _damageDelay : fallback;
}

void HitSchedule::StartDamage() {
  if (!_outcome.damage.empty() && _damageDelay >= 0)
    _stage.Start(_needs.hits.ApplyDamageAfterDelay(_outcome.damage, _damageDelay));
}

}  // namespace match::playback
