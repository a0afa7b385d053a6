#include "content/spells/spell_so.h"

#include "base/random.h"
#include "content/loc_keys.h"
#include "content/pawns/pawn_so.h"
#include "content/services.h"

namespace content {

FIELDS_OF(
    SpellSO, spellId, displayName, description, requiredLevel, type, isPassive, isTrap, faceTarget, displacementMode,
    casterMovesToTarget, dashMode, leapHeightMultiplier, bounceSquashDuration, bounceLandDuration,
    bounceRecoverDuration, bounceSquashScale, range, minRange, areaWidth, areaHeight, shape, excludeCenterFromAoE,
    canTargetNonWalkable, selfTarget, allyTargetOnly, hideTargetOnCast, mobilityModifier, energyStealPerEnemy,
    duelBonusOnEnergySteal, hasAppliedEffect, appliedEffectType, appliedEffectValue, appliedEffectDuration,
    effectOnSelf, applyEffectOnKill, hasAppliedEffect2, appliedEffect2Type, appliedEffect2Value, appliedEffect2Duration,
    hasAppliedEffect3, appliedEffect3Type, appliedEffect3Value, appliedEffect3Duration, noDamage, hitsAllies,
    resolvesAtCasterPosition, killsCasterOnImpact, appliesEffectPreMovement, killsCasterEndOfTurn, destroysEnergyTiles,
    hasCountdownEffectType, countdownEffectType, hasGrantsPassiveEffect, grantsPassiveEffectType,
    grantsPassiveEffectValue, hasGrantsPassiveEffect2, grantsPassiveEffect2Type, grantsPassiveEffect2Value,
    damageTargetOnly, adjacentDuel, cleansesControlEffects, grantsAllyShield, growsAuraEachTurn, evolvesOnCast,
    energyCost, summonPawnSO, summonPawnId, summonAuraType, isSummonCharge, summonChargeMobility, grantsExtraSummon,
    leavesShadowOnMove, leavesBombMark, reactivatesBombMarks, movesToBombMarks, auraVFXDelay, auraEffectDelay,
    effectExpireDelay, auraNoTargetDuration, hasRequiresEffect, requiresEffectType, hasRemovesEffectOnSelf,
    removesEffectOnSelfType, doublesDuelScore, doublesMobility, goldRange, goldMinRange, goldAreaHeight,
    upgradedBySpellId, killProjectileOnHit, displacementFollowsHit, duration, delay, resolutionOrder,
    impactResolutionOrder, spellDuelPhase, impactSpellDuelPhase, appearsInAuraPhase, auraResolutionOrder,
    castDescription, impactDescription, auraDescription, delayedVisualPrefab, bombMarkPrefab, bombLandedPrefab,
    bombLandedDuration, bombExplosionPrefab, bombMarkFadeInSeconds, bombExplosionDuration, teleportOutPrefab,
    teleportInPrefab, detonateSequence, detonateCastToHighlightSeconds, detonateHighlightToExplosionSeconds,
    detonateBackPrefab, detonateFrontPrefab, detonateAnimSeconds, detonateHighlightSeconds, detonateChargeSeconds,
    detonateMarkGapSeconds, detonateMaxSpreadSeconds, teleportGapSeconds, dashStartDelay, dashMoveDuration,
    damageApplyDelay, effectApplyDelay, displacementDelay, displacementDuration, isProjectile, projectileStartDelay,
    projectileTiles, projectileDuration, projectileTilesPerSecond, projectileStartScale, projectileEndScale,
    projectileSpinTurns, projectileFreezeRig, projectileArc, projectileArcHeight, projectileStartYOffset,
    hitOnPawnTimeOffset, projectileLoopSound, projectileLoopVolume, projectileLoopIsVoice, grabFollowLoopSound,
    grabFollowLoopVolume, grabFollowLoopIsVoice, grabFollowEndSound, grabFollowEndVolume, grabFollowEndIsVoice,
    swapAnimationType, swapLerpDuration, swapCastVisualDelay, swapCastVisualDuration, swapImpactVisualDelay,
    swapImpactVisualDuration, swapFadeOutCasterDelay, swapFadeOutCasterDuration, swapFadeOutTargetDelay,
    swapFadeOutTargetDuration, swapFadeInCasterDelay, swapFadeInCasterDuration, swapFadeInTargetDelay,
    swapFadeInTargetDuration, postAnimationDelay, hitSounds, hitSoundIsVoice, icon, visuals, skipCenterInImpactAround,
    countdownStates, countdownExpire)

std::string SpellSO::LocalizedName() const { return Localized(LocKeys::SpellName(spellId.Text()), displayName); }
std::string SpellSO::LocalizedDescription() const {
  return Localized(LocKeys::SpellDescription(spellId.Text()), description);
}
std::string SpellSO::LocalizedCastDescription() const {
  return Localized(LocKeys::SpellCast(spellId.Text()), castDescription);
}
std::string SpellSO::LocalizedImpactDescription() const {
  return Localized(LocKeys::SpellImpact(spellId.Text()), impactDescription);
}
std::string SpellSO::LocalizedAuraDescription() const {
  return Localized(LocKeys::SpellAura(spellId.Text()), auraDescription);
}

std::optional<HitSoundEntry> SpellSO::GetRandomHitSound() const {
  if (hitSounds.empty()) return std::nullopt;
  return base::SharedRandom().Pick(hitSounds);
}

}  // namespace content
