/*
 * Plays one cast of a spell: voice, gesture, dash if there is one, and then either a marker that
 * waits or the hits. The steps share a CastScene, which SceneOf sets up and in which the gesture
 * and the dash note the times they took. A HitSchedule reads the finished scene and decides when
 * hits come and what is left for the end. Casts that leave or set off bomb marks branch off early
 * to the bombs.
 */
#include "match/playback/spells/spell_casts.h"

#include "base/log.h"
#include "base/text.h"
#include "content/device/art.h"
#include "content/spells/spell_so.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/countdown_stages.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/parts/bomb_countdown_visual.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/playback/cues/voices.h"
#include "match/playback/directions.h"
#include "match/playback/effects/bombs.h"
#include "match/playback/effects/hits.h"
#include "match/playback/pawns/dashes.h"
#include "match/playback/pawns/displacements.h"
#include "match/playback/spells/hit_schedule.h"
#include "match/playback/spells/visual_spawner.h"

namespace match::playback {

using content::SpellPhase, content::SpellSO, content::SpellVisual, core::SpellCastEvent, engine::Seconds;

// Cast and outcome are taken by value, since they are needed after waits during which the caller's
// own could be gone.
Sequence SpellCasts::PlaySpellEvent(SpellCastEvent cast, CastOutcome outcome) {
  base::LogInfo(base::Format("Spell cast: {0} at {1} (delayed={2})", cast.SpellId, cast.TargetPosition.ToString(),
                             cast.IsDelayed));
  _needs.voices.VoiceOnCast(cast);
  CastScene scene = SceneOf(cast);
  scene.outcome = std::move(outcome);
  const SpellSO* spell = scene.spell;
  // The bombs play such a cast from here on, so neither the gesture nor the schedule below runs
  // for it. If both flags are set, leaving a mark wins.
  if (spell && !cast.IsDelayed && (spell->LeavesBombMark || spell->ReactivatesBombMarks)) {
    if (spell->LeavesBombMark) co_await _needs.bombs.PlayBombCast(cast, spell, scene.outcome.damage);
    else co_await _needs.bombs.PlayBombDetonation(cast, spell, scene.outcome.damage);
    co_return;
  }

  // Has to come before the dash and the waits, since it turns the caster and fills in gestureEnd.
  ShowGesture(scene);
  if (scene.HasDash()) {
    // Gets a pointer because it writes dashed and earlyImpactsEnd, which the schedule needs later.
    co_await Dash(&scene);
    if (_stage.isCancelled) co_return;
  }
  if (cast.IsDelayed) {
    // The end of the last cast visual, or the usual duration if none gave a time. A visual with
    // delay 0.2 and duration 0.6 makes it 0.8. After a dash there is no more waiting, the marker
    // appears on arrival.
    float wait = scene.gestureEnd > 0 ? scene.gestureEnd : _stage.settings.spellAnimationDuration;
    if (!scene.HasDash()) co_await Seconds(wait);
    LeaveMarker(scene);
    co_return;
  }

  // Built only now, when the times of gesture and dash are final.
  HitSchedule schedule(_stage, _needs, scene);
  schedule.Start();
  co_await Seconds(schedule.CastWait());
  // Damage that the schedule didn't place is played here one at a time, each awaited before the
  // next, and displacements left over follow after it.
  if (schedule.DamageComesLast())
    for (const core::DamageEvent& damage : scene.outcome.damage) {
      co_await _needs.hits.PlayDamageEvent(damage);
      if (_stage.isCancelled) co_return;
    }
  if (schedule.DisplacementsComeLast())
    co_await _needs.displacements.PlayDisplacementEventsWithDuration(scene.outcome.displacements,
                                                                     schedule.DisplacementDuration());
}

// Starts things and returns without waiting. The scene ends with this call, so nothing that
// ShowGesture starts may hold on to it.
void SpellCasts::PlayOnlyGesture(const SpellCastEvent& cast) {
  _needs.voices.VoiceOnCast(cast);
  CastScene scene = SceneOf(cast);
  ShowGesture(scene);
}

// --- the caster -------------------------------------------------------------------------------------------------

CastScene SpellCasts::SceneOf(const SpellCastEvent& cast) const {
  CastScene scene{.cast = cast, .spell = SpellOf(cast.SpellId)};
  // For a dash this is the tile it starts from, so the caster faces along its way and not from
  // where it lands.
  Position origin = scene.Origin();
  // A hidden target mustn't decide the facing. A target on the caster's own tile gives no
  // direction, so the pawn keeps the one it has.
  if (cast.IsTargetHidden) scene.facing = HiddenCastFacing(_stage, cast.CasterId);
  else if (origin == cast.TargetPosition && _stage.board())
    scene.facing = _stage.board()->pawns().GetPawnFacing(cast.CasterId);
  else scene.facing = ComputeFacingDirection(origin, cast.TargetPosition);

  using enum FacingDirection;
  const SpellSO* spell = scene.spell;
  // Only a projectile with self target and cross shape leaves in four directions. The keys then
  // carry the direction too, to tell the four apart.
  scene.firesAllWays = spell && spell->isProjectile && spell->SelfTarget && spell->Shape == core::SpellShape::Cross;
  scene.directions = scene.firesAllWays ? std::vector{North, South, East, West} : std::vector{scene.facing};
  return scene;
}

void SpellCasts::ShowGesture(CastScene& scene) {
  // Without this turn scene.facing still steers the visuals and animations, only the pawn keeps
  // its look.
  bool turns = scene.spell && scene.spell->FaceTarget && !scene.cast.IsTargetHidden && _stage.board();
  if (turns) _stage.board()->pawns().UpdatePawnFacing(scene.cast.CasterId, scene.facing);
  // After the turn, because some animations ask the pawn for its current facing.
  PlayCasterAnimation(scene);
  ShowCastVisuals(scene);
}

void SpellCasts::PlayCasterAnimation(const CastScene& scene) {
  Name casterId = scene.cast.CasterId;
  // Stays false if the names are empty too, so that the caster then makes the general action
  // movement.
  bool hasOwn = false;
  for (const SpellVisual* visual : VisualsOf(scene.spell, SpellPhase::CasterAnimation)) {
    bool looksOn = visual->useCasterCurrentFacing && _stage.board();
    std::string animation(
        visual->GetAnimationName(looksOn ? _stage.board()->pawns().GetPawnFacing(casterId) : scene.facing));
    if (animation.empty()) continue;
    hasOwn = true;
    // Started side by side and not awaited, each with its own delay.
    _stage.Start(PlayCasterAnimationAfterDelay(casterId, animation, visual->delay));
  }
  if (!hasOwn && _stage.board()) _stage.board()->animations().PlayPawnStateAnimation(casterId, PawnStateAnim::Action);
}

// The name is a copy, as the caller's string is gone before the delay ends.
Sequence SpellCasts::PlayCasterAnimationAfterDelay(Name casterId, std::string animation, float delay) {
  if (delay > 0) co_await Seconds(delay);
  // Asked after the wait, since the board may have gone in the meantime.
  if (!_stage.board()) co_return;
  PawnAnimations& pawns = _stage.board()->animations();
  if (!pawns.PlayPawnSpellAnimation(casterId, animation)) pawns.PlayPawnStateAnimation(casterId, PawnStateAnim::Action);
}

void SpellCasts::ShowCastVisuals(CastScene& scene) {
  const SpellCastEvent& cast = scene.cast;
  // The body reads scene.spell without a test, so VisualsOf must give nothing for an unknown
  // spell.
  for (const SpellVisual* visual : VisualsOf(scene.spell, SpellPhase::Cast)) {
    // The latest end counts: delays and durations of 0.2 + 0.5 and 0.1 + 0.9 give 1.0.
    scene.gestureEnd = std::max(scene.gestureEnd, visual->delay + visual->duration);
    for (FacingDirection direction : scene.directions) {
      Flight flight{.from = scene.Origin(),
                    .facing = direction,
                    .areaHeight = cast.SpellAreaHeight,
                    .stopAfterTiles = ClashDistance(cast, direction)};
      if (scene.spell->projectileArc) flight.arcTarget = cast.TargetPosition;
      // Only projectiles that a hit removes need a key to be found by.
      if (scene.spell->KillProjectileOnHit) flight.key = scene.Key(direction);
      _needs.projectiles.ShowCastVisual(visual, scene.spell, flight);
    }
  }
}

// Two hooks that meet stop each other.
std::optional<float> SpellCasts::ClashDistance(const SpellCastEvent& cast, FacingDirection direction) const {
  // The direction has to match as well, so that for a spell that fires all ways only the one hook
  // stops short.
  for (const core::HookClashEvent& clash : _stage.turn.hookClashes)
    if (clash.CasterId == cast.CasterId && clash.SpellId == cast.SpellId &&
        DirectionToFacing(clash.Direction) == direction)
      return static_cast<float>(clash.MeetDistance);
  return std::nullopt;
}

// --- a caster that moves itself ---------------------------------------------------------------------------------

Sequence SpellCasts::Dash(CastScene* scene) {
  // Default values for a spell that the catalogue doesn't know. Static, because the reference is
  // used across waits.
  static const SpellSO unknown;
  const SpellSO& spell = scene->spell ? *scene->spell : unknown;
  if (spell.dashStartDelay > 0) {
    co_await Seconds(spell.dashStartDelay);
    scene->dashed = spell.dashStartDelay;
    if (_stage.isCancelled) co_return;
  }
  float duration = spell.dashMoveDuration > 0 ? spell.dashMoveDuration : _stage.settings.dashDuration;
  // Counted from the moment the caster set out: a start delay of 0.2 and a move of 0.4 give 0.6.
  float dashEnd = scene->dashed + duration;
  // A delayed cast strikes later, so none of its impacts may show yet.
  if (!scene->cast.IsDelayed) ShowEarlyImpacts(*scene, dashEnd);
  // Reads DashFromPosition without a test, so Dash may be called only if the scene has one.
  co_await _needs.dashes.PlayDashAnimation(scene->cast.CasterId, *scene->cast.DashFromPosition,
                                           scene->cast.CasterPosition, duration,
                                           {.mode = spell.dashMode,
                                            .leapHeightMultiplier = spell.leapHeightMultiplier,
                                            .bounceSquash = spell.bounceSquashDuration,
                                            .bounceLand = spell.bounceLandDuration,
                                            .bounceRecover = spell.bounceRecoverDuration,
                                            .bounceMinScale = spell.bounceSquashScale});
  scene->dashed = dashEnd;
}

// Those that are due before the caster arrives. The others follow with the hits.
void SpellCasts::ShowEarlyImpacts(CastScene& scene, float dashEnd) {
  auto show = [&](const SpellVisual* visual, Position tile) {
    _stage.Start(_needs.visuals.SpawnVisualAtPosition(visual, tile, scene.facing));
    // What is left after the arrival: delay 0.3 and duration 0.8 with a dash end of 0.6 leave 0.5.
    // A visual that is over by then gives a negative number, and the maximum keeps the old value.
    scene.earlyImpactsEnd = std::max(scene.earlyImpactsEnd, visual->delay + visual->duration - dashEnd);
  };
  // An impact due exactly at the end of the dash isn't early.
  for (const SpellVisual* visual : VisualsOf(scene.spell, SpellPhase::Impact))
    if (visual->delay < dashEnd) show(visual, scene.cast.TargetPosition);
  for (const SpellVisual* visual : VisualsOf(scene.spell, SpellPhase::ImpactAround))
    if (visual->delay < dashEnd)
      for (Position tile : TilesAround(*scene.spell, scene.cast.AffectedTiles, scene.cast.TargetPosition))
        show(visual, tile);
}

// --- spells that wait -------------------------------------------------------------------------------------------

void SpellCasts::LeaveMarker(const CastScene& scene) {
  const SpellCastEvent& cast = scene.cast;
  if (!scene.spell || !scene.spell->delayedVisualPrefab || !_stage.board()) return;
  DelayedSpellVisuals& waiting = _stage.board()->delayedSpells();
  // One marker for each pair of caster and spell: a second cast while the first waits leaves the
  // old one as it is.
  if (waiting.GetDelayedSpellVisual(cast.CasterId, cast.SpellId)) return;
  Object* marker =
      _stage.ReplayInstantiate(content::Load(scene.spell->delayedVisualPrefab), _stage.PlaceOf(cast.CasterPosition));
  if (!marker) return;
  int turns = CountdownStages::AtCast(scene.spell);
  // A prefab without this part still serves as a marker, just without a number.
  if (auto* countdown = marker->Get<BombCountdownVisual>()) {
    countdown->SetTurnsLeft(turns);
    countdown->StartTracking(cast.CasterId, *_stage.board());
  }
  // Registered under the pair by which SpellImpacts looks it up when the spell strikes.
  waiting.RegisterDelayedSpellVisual(cast.CasterId, cast.SpellId, *marker);
  base::LogInfo(base::Format("[Bomb] Spawned bomb for {0}:{1}, turnLeft={2}", cast.CasterId, cast.SpellId, turns));
}

}  // namespace match::playback
