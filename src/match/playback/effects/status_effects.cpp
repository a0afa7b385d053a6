/*
 * Shows status effects starting and ending on pawns. New effects are worked through in order
 * without a pause between them: sound, badge, hit reaction, countdown, then the spell's visual.
 * Expired ones run side by side as started sequences, while PlayCCExpiredEvents waits as long as
 * the longest is reckoned to take. RefreshCrystals and ShowOn use the board without checking it,
 * so their callers must do that first.
 */
#include "match/playback/effects/status_effects.h"

#include "base/log.h"
#include "base/text.h"
#include "content/spells/spell_so.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/parts/pawn_effect_display.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/playback/cues/countdowns.h"
#include "match/playback/effects/hits.h"
#include "match/playback/pawns/arrivals.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using enum StatusEffectType;
using content::SpellPhase, content::SpellSO, core::StatusEffectAppliedEvent, core::StatusEffectExpiredEvent,
    engine::Seconds;

// Tests the type's bit against a fixed mask; a type left out of the mask causes no hit reaction
// when it is applied.
bool StatusEffectChanges::IsNegativeEffect(StatusEffectType type) {
  constexpr std::uint32_t negative = core::StatusEffects::Bit(DuelMalus) | core::StatusEffects::Bit(MobilityDebuff) |
                                     core::StatusEffects::Bit(Silence) | core::StatusEffects::Bit(Paralysis) |
                                     core::StatusEffects::Bit(Freeze) | core::StatusEffects::Bit(Immobile) |
                                     core::StatusEffects::Bit(Stun) | core::StatusEffects::Bit(PredatorMark);
  return negative & core::StatusEffects::Bit(type);
}

// --- effects that come ------------------------------------------------------------------------------------------

Sequence StatusEffectChanges::ApplyStatusEffectsAfterDelay(Applied effects, float delay) {
  if (delay > 0) co_await Seconds(delay);
  ApplyStatusEffectsImmediate(effects);
}

void StatusEffectChanges::ApplyStatusEffectsImmediate(const Applied& effects) {
  if (!_stage.board()) return;
  for (const StatusEffectAppliedEvent& effect : effects) {
    ui::SoundManager::Instance().PlayEffectAppear(effect.EffectType);
    // Passed on as a list of one, so that the badge of this effect comes before its hit reaction
    // and visual, and before the next effect.
    ApplyStatusEffectIcons({effect});
    // A harmful effect from the pawn itself or a friend gets no reaction, because PlayHitIfEnemy
    // compares the two pawns.
    if (IsNegativeEffect(effect.EffectType)) _hits.PlayHitIfEnemy(effect.SourcePawnId, effect.TargetPawnId);
    if (effect.EffectType == KamikazeCountdown || effect.EffectType == BoomCountdown)
      _countdowns.EnterCountdownAudioState(effect.TargetPawnId, effect.SourceSpellId, effect.EffectType,
                                           effect.Duration);
    ShowOn(effect.TargetPawnId, effect.SourceSpellId, SpellPhase::EffectApply);
  }
}

Sequence StatusEffectChanges::ApplyStatusEffectIconsAfterDelay(Applied effects, float delay) {
  if (delay > 0) co_await Seconds(delay);
  ApplyStatusEffectIcons(effects);
}

void StatusEffectChanges::ApplyStatusEffectIcons(const Applied& effects) {
  if (!_stage.board()) return;
  for (const StatusEffectAppliedEvent& effect : effects) {
    // When HideFromSight starts the pawn's vanishing, its figure is about to be removed, so it
    // gets neither a badge nor the invisible look. Where it returns false, the figure stays and
    // takes both.
    if (effect.EffectType == Invisibility && HideFromSight(_stage, effect.TargetPawnId)) continue;
    _stage.board()->effects().ShowStatusEffectOnPawn(effect.TargetPawnId, effect.EffectType, effect.Value,
                                                     effect.Duration, effect.SourceSpellId);
    if (effect.EffectType == Invisibility) _stage.board()->animations().SetPawnInvisible(effect.TargetPawnId);
    if (effect.EffectType == Cristallisation) RefreshCrystals(effect.TargetPawnId);
  }
}

// Crystals grow on the pawn, and with them its aura.
void StatusEffectChanges::RefreshCrystals(Name pawnId) {
  if (const GameState* state = _stage.StateBefore()) _stage.board()->auras().RefreshAuraZoneIndicators(*state);
  _stage.board()->effects().RefreshPawnCristalAnimation(pawnId);
}

// Returns 0 when the spell or the pawn's tile is unknown, which lets callers feed the result
// straight into a maximum.
float StatusEffectChanges::ShowOn(Name pawnId, Name spellId, SpellPhase phase) {
  const SpellSO* spell = SpellOf(spellId);
  std::optional<Position> tile = _stage.TileOf(pawnId);
  return spell && tile ? _visuals.Show(spell, phase, *tile, _stage.board()->pawns().GetPawnFacing(pawnId)) : 0;
}

// --- effects that go --------------------------------------------------------------------------------------------

Sequence StatusEffectChanges::PlayCCExpiredEvents(Expired expiredEvents) {
  constexpr float shortest = 0.6f;
  if (!_stage.board()) co_return;
  base::LogInfo(base::Format("[PlayCCExpiredEvents] Playing {0} expired effects", expiredEvents.size()));
  float longest = 0;
  for (const StatusEffectExpiredEvent& expired : expiredEvents) {
    Name pawnId = expired.TargetPawnId;
    base::LogInfo(base::Format("[PlayCCExpiredEvents] Expired: {0} on {1} (Order={2})",
                               base::NameOf(expired.EffectType), pawnId, expired.Order));
    if (expired.EffectType == Invisibility) {
      const core::DeathEvent* death = _stage.turn.deaths.Find(pawnId);
      // A pawn whose death came before the expiry must not reappear. With a death of Order 2 and
      // an expiry of Order 3 nothing is spawned; with a death of Order 5 the pawn is still alive
      // at that point and is shown.
      if (!death || death->Order > expired.Order) SpawnHiddenPawn(_stage, pawnId, expired.Position);
      _stage.board()->animations().SetPawnVisible(pawnId);
    }

    const SpellSO* spell = SpellOf(expired.SourceSpellId);
    float delay = spell ? spell->effectExpireDelay : 0;
    const BoardPawn* pawn = _stage.board()->pawns().Find(pawnId);
    // The badge animation starts after the spell's delay, so both count: a delay of 0.5 makes this
    // 0.5 plus the animation's length. Without an effect display there is nothing to wait for
    // here.
    if (pawn && EffectDisplayOf(*pawn)) longest = std::max(longest, delay + PawnEffectDisplay::ExpireAnimationDuration);
    // The visual is started now and not after `delay`, so its length is compared on its own.
    longest = std::max(longest, ShowOn(pawnId, expired.SourceSpellId, SpellPhase::EffectExpire));
    // Started and not awaited, so the loop goes on and the expiries overlap.
    _stage.Start(RunDelayedEffectExpire(expired, delay));
  }
  // If neither a badge nor a visual gave a length, the turn still pauses for 0.6 seconds.
  co_await Seconds(longest > 0 ? longest : shortest);
}

Sequence StatusEffectChanges::RunDelayedEffectExpire(StatusEffectExpiredEvent expired, float delay) {
  if (delay > 0) co_await Seconds(delay);
  ui::SoundManager::Instance().PlayEffectExpire(expired.EffectType);
  // The board may have gone during the wait, so it is checked again; the sound above does not need
  // it.
  if (!_stage.board()) co_return;
  _stage.board()->effects().PlayEffectExpireAnimation(expired.TargetPawnId, expired.EffectType);
  if (expired.EffectType == Cristallisation) RefreshCrystals(expired.TargetPawnId);
}

}  // namespace match::playback
