/*
 * Plays the impact of a spell: it retires the marker that waited on the board, starts the visuals,
 * and lets status effects and damage follow at times of their own. ShowVisuals comes first,
 * because it measures when the first impact shows and when the last visual ends, and the time of
 * the effects can depend on both. Effects, visuals and timed damage run side by side while the
 * main sequence waits for the visuals. Damage without a time is played one by one after that wait.
 */
#include "match/playback/spells/spell_impacts.h"

#include <algorithm>
#include <limits>

#include "base/log.h"
#include "base/text.h"
#include "content/spells/spell_so.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/countdown_stages.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/parts/bomb_countdown_visual.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/playback/cues/countdowns.h"
#include "match/playback/directions.h"
#include "match/playback/effects/hits.h"
#include "match/playback/effects/status_effects.h"
#include "match/playback/spells/visual_spawner.h"

namespace match::playback {

using content::SpellPhase, content::SpellVisual, core::SpellImpactEvent, engine::Seconds;
using enum StatusEffectType;

// Larger than a real delay, so the minimum takes the first impact that comes. If it is still there
// at the end, nothing struck.
constexpr float never = std::numeric_limits<float>::max();

Sequence SpellImpacts::PlaySpellImpactEvent(SpellImpactEvent impact, Damages damages,
                                            std::vector<core::StatusEffectAppliedEvent> effects) {
  base::LogInfo(base::Format("Spell impact: {0} at {1}, AffectedTiles={2}", impact.SpellId,
                             impact.TargetPosition.ToString(), impact.AffectedTiles.size()));
  const SpellSO* spell = SpellOf(impact.SpellId);
  if (spell && spell->delayedVisualPrefab && _stage.board()) RetireMarker(impact, *spell);
  // Only for a caster that is among the deaths of this turn. The tint comes with the damage; a
  // negative delay, which means no time of its own, counts as 0.
  if (spell && spell->KillsCasterOnImpact && _stage.board() && _stage.turn.deaths.Find(impact.CasterId))
    _stage.Start(_hits.ApplyCasterDeathTintAfterDelay(impact.CasterId, std::max(spell->damageApplyDelay, 0.0f)));
  if (!spell || spell->visuals.empty()) {
    co_await Seconds(_stage.settings.spellAnimationDuration);
    co_return;
  }

  Times times = ShowVisuals(impact, *spell);
  if (!effects.empty()) _stage.Start(_effects.ApplyStatusEffectsAfterDelay(effects, EffectsTime(*spell, times)));
  // Starts the damage before the wait, as its delays count from the same moment as the visuals.
  bool isDamageStarted = StartDamage(impact, *spell, damages);
  // Covers the visuals only. Damage or effects with a later time go on after it.
  co_await Seconds(times.total);
  if (isDamageStarted) co_return;
  for (const core::DamageEvent& damage : damages) {
    co_await _hits.PlayDamageEvent(damage);
    if (_stage.isCancelled) co_return;
  }
}

// The bomb reaches zero and is seen for one more moment, where it strikes: its caster may have walked on.
void SpellImpacts::RetireMarker(const SpellImpactEvent& impact, const SpellSO& spell) {
  constexpr float lingers = 1;
  Name casterId = impact.CasterId;
  DelayedSpellVisuals& waiting = _stage.board()->delayedSpells();
  Object* marker = waiting.GetDelayedSpellVisual(casterId, impact.SpellId);
  base::LogInfo(base::Format("[Bomb] Impact: {0}:{1} bombObj={2}", casterId, impact.SpellId, marker != nullptr));
  // No marker, no countdown to end: everything below belongs to one.
  if (!marker) return;
  if (auto* countdown = marker->Get<BombCountdownVisual>()) countdown->ExplodeAt(_stage.PlaceOf(impact.TargetPosition));
  // Both kinds are ended here and below, without asking which of them the caster carries.
  for (StatusEffectType type : {KamikazeCountdown, BoomCountdown})
    _stage.board()->effects().PlayEffectExpireAnimation(casterId, type);
  // A compressed countdown is first brought to 0 and only then expired, so the two steps mustn't
  // change places.
  if (CountdownStages::IsCompressed(&spell)) {
    StatusEffectType type = spell.CountdownEffectType.value_or(KamikazeCountdown);
    _countdowns.EnterCountdownAudioState(casterId, impact.SpellId, type, 0);
  }
  for (StatusEffectType type : {KamikazeCountdown, BoomCountdown})
    _countdowns.ExpireCountdownAudio(casterId, &spell, type);
  // Frees the pair of caster and spell at once, though the object is still seen. Otherwise
  // LeaveMarker would take it for a waiting one and leave none for a new cast.
  waiting.UntrackDelayedSpellVisual(casterId, impact.SpellId);
  // The marker still has its last moment to go, so the stage has to know of it in case it is
  // cleaned up sooner.
  _stage.TrackForCleanup(*marker);
  engine::DestroyAfter(marker, lingers);
}

SpellImpacts::Times SpellImpacts::ShowVisuals(const SpellImpactEvent& impact, const SpellSO& spell) {
  // The usual duration is the least that is waited, even if the visuals are shorter.
  Times times{_stage.settings.spellAnimationDuration, never};
  FacingDirection facing = ComputeFacingDirection(impact.CasterPosition, impact.TargetPosition);
  // Both start a visual and stretch the total, but only strike counts as an impact. Visuals at the
  // caster and on hit pawns use show, so they can't bring the effects forward.
  auto show = [&](const SpellVisual* visual, Position tile) {
    _stage.Start(_visuals.SpawnVisualAtPosition(visual, tile, facing));
    times.total = std::max(times.total, visual->delay + visual->duration);
  };
  auto strike = [&](const SpellVisual* visual, Position tile) {
    show(visual, tile);
    times.firstImpact = std::min(times.firstImpact, visual->delay);
  };
  for (const SpellVisual* visual : VisualsOf(&spell, SpellPhase::DelayCast)) show(visual, impact.CasterPosition);
  for (const SpellVisual* visual : VisualsOf(&spell, SpellPhase::DelayImpact)) strike(visual, impact.TargetPosition);

  auto around = VisualsOf(&spell, SpellPhase::ImpactAround);
  base::LogInfo(base::Format("[ImpactAround] spell={0} visuals={1} tiles={2} boardRenderer={3}", impact.SpellId,
                             around.size(), impact.AffectedTiles.size(), _stage.board() != nullptr));
  // The times so far are valid without a board; what follows needs its tiles and pawns.
  if (!_stage.board()) return times;
  for (const SpellVisual* visual : around)
    for (Position tile : TilesAround(spell, impact.AffectedTiles, impact.TargetPosition)) strike(visual, tile);
  for (const SpellVisual* visual : VisualsOf(&spell, SpellPhase::DelayImpactAround)) {
    // One call spreads the visual over the tiles and gives the end of the last, which delay and
    // duration alone wouldn't tell.
    float end = _visuals.SpawnDelayImpactAroundVisuals(*visual, impact.TargetPosition, impact.AffectedTiles, facing,
                                                       spell.skipCenterInImpactAround);
    times.total = std::max(times.total, end);
    times.firstImpact = std::min(times.firstImpact, visual->delay);
  }

  BoardPawns& pawns = _stage.board()->pawns();
  auto enemies = pawns.GetPawnIdsAtPositions(impact.AffectedTiles, core::OwnerOf(impact.CasterId));
  auto everybody = pawns.GetPawnIdsAtPositions(impact.AffectedTiles);
  // A pawn gets a visual for each matching entry, on the tile where it stands.
  for (const SpellVisual& visual : spell.visuals) {
    if (visual.phase != SpellPhase::HitOnPawn && visual.phase != SpellPhase::HitOnAnyPawn) continue;
    for (const auto& pawn : visual.phase == SpellPhase::HitOnPawn ? enemies : everybody) show(&visual, pawn.tile);
  }
  return times;
}

// A delay of 0 or more is taken as it is. At -2 or below the effects come with the damage, if that
// has a time. Otherwise they come with the first impact, or halfway through: with no impact and a
// total of 1.2, at 0.6.
float SpellImpacts::EffectsTime(const SpellSO& spell, Times times) const {
  if (spell.effectApplyDelay >= 0) return spell.effectApplyDelay;
  if (spell.effectApplyDelay <= -2 && spell.damageApplyDelay >= 0) return spell.damageApplyDelay;
  return times.firstImpact < never ? times.firstImpact : times.total * 0.5f;
}

// A blast that spreads hits those further away later. Gives false if the damage has no time of its own.
bool SpellImpacts::StartDamage(const SpellImpactEvent& impact, const SpellSO& spell, const Damages& damages) {
  if (damages.empty()) return false;
  auto spreading = VisualsOf(&spell, SpellPhase::DelayImpactAround);
  // The first visual that spreads sets the pace for all the damage, even if there are more.
  auto spread =
      std::ranges::find_if(spreading, [](const SpellVisual* visual) { return visual->distanceDelayStep > 0; });
  if (_stage.board() && spread != spreading.end()) {
    for (const core::DamageEvent& damage : damages) {
      // The target tile and its neighbours share ring 0, so both are hit without extra delay. A
      // pawn without a tile counts as standing on the target.
      int rings = std::max(
          0, _stage.TileOf(damage.TargetPawnId).value_or(impact.TargetPosition).DistanceTo(impact.TargetPosition) - 1);
      // With damage delay 0.2, visual delay 0.1 and step 0.15, a pawn at distance 3 has 2 rings
      // and is hit at 0.2 + 0.1 + 0.3 = 0.6. A negative damage delay adds nothing.
      float delay = std::max(spell.damageApplyDelay, 0.0f) + (*spread)->delay +
                    (*spread)->distanceDelayStep * static_cast<float>(rings);
      _stage.Start(_hits.ApplyDamageAfterDelay({damage}, delay));
    }
    return true;
  }
  // Negative means no time of its own: the caller then plays the damage after the visuals. A delay
  // of 0 is a time and starts it at once.
  if (spell.damageApplyDelay < 0) return false;
  _stage.Start(_hits.ApplyDamageAfterDelay(damages, spell.damageApplyDelay));
  return true;
}

}  // namespace match::playback
