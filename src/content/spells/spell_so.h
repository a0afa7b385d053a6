/*
 * Adds presentation to a spell of the rules by inheriting from it, so the rules can read a SpellSO
 * directly. ToSpellModel hands out a reference to that inherited part, which lives only as long as
 * the SpellSO and follows its changes. FromSpellModel replaces the same part and leaves the looks
 * and sounds alone.
 */
#pragma once
// A spell as it is authored: its rule, how it looks and how it sounds. Times are in seconds; a negative delay leaves
// the moment to the animation.

#include <optional>

#include "content/link.h"
#include "content/spells/spell_visual.h"
#include "core/model/spell.h"

namespace content {

// The name is enough for the link below; code that looks into the pawn includes
// content/pawns/pawn_so.h itself.
struct PawnSO;

enum class DashMode { Dash, Leap, Bounce };
// Repeats the values of the enum, so a new mode has to be added in both places.
ENUM(DashMode, Dash, Leap, Bounce)

enum class DetonateSequence { CastFirst, Legacy };
ENUM(DetonateSequence, CastFirst, Legacy)

enum class SwapAnimationType { Lerp, Teleport };
ENUM(SwapAnimationType, Lerp, Teleport)

struct SpellSO : core::Spell {
  // From here on the fields are presentation, apart from the link to the summoned pawn.
  SpriteId icon;
  Link<PawnSO> summonPawnSO;

  std::vector<SpellVisual> visuals;
  bool skipCenterInImpactAround = false;
  float damageApplyDelay = -1;
  // Starts at -2 where damageApplyDelay starts at -1, so a mere test for below zero cannot tell
  // the two apart.
  float effectApplyDelay = -2;  // follows the damage
  float effectExpireDelay = 0;
  float postAnimationDelay = 0;
  // One is drawn at random by GetRandomHitSound. An entry's volume starts at 0, so it has to be
  // authored to be heard.
  std::vector<HitSoundEntry> hitSounds;
  // One flag for the whole list, because HitSoundEntry has none of its own.
  bool hitSoundIsVoice = false;

  // Moving others, moving oneself.
  float displacementDelay = -1;
  float displacementDuration = 0;
  // Clip, volume and voice flag lie side by side here instead of in a SoundEntry, with the same
  // defaults. The end sound and the projectile's loop are laid out alike.
  ClipId grabFollowLoopSound;
  float grabFollowLoopVolume = 1;
  bool grabFollowLoopIsVoice = false;
  ClipId grabFollowEndSound;
  float grabFollowEndVolume = 1;
  bool grabFollowEndIsVoice = false;
  DashMode dashMode = DashMode::Dash;
  float dashStartDelay = 0;
  float dashMoveDuration = 0;
  // A factor, so 1 leaves the height unchanged.
  float leapHeightMultiplier = 1;
  // The three bounce durations add up to 0.22 s by default: 0.08, 0.06 and 0.08.
  float bounceSquashDuration = 0.08f;
  float bounceLandDuration = 0.06f;
  float bounceRecoverDuration = 0.08f;
  float bounceSquashScale = 0.75f;
  float teleportGapSeconds = 0.25f;
  TemplateId teleportOutPrefab;
  TemplateId teleportInPrefab;

  // Decides whether the visuals of SpellPhase::Cast fly; one marked stationary stays behind even
  // then.
  bool isProjectile = false;
  float projectileStartDelay = 0;
  int projectileTiles = 0;
  float projectileDuration = 1;
  float projectileTilesPerSecond = 0;
  // Equal start and end scales keep the projectile at one size.
  float projectileStartScale = 1;
  float projectileEndScale = 1;
  float projectileSpinTurns = 0;
  bool projectileFreezeRig = false;
  bool projectileArc = false;
  float projectileArcHeight = 4;
  float projectileStartYOffset = 1;
  float hitOnPawnTimeOffset = 0;
  ClipId projectileLoopSound;
  float projectileLoopVolume = 1;
  bool projectileLoopIsVoice = false;

  SwapAnimationType swapAnimationType = SwapAnimationType::Lerp;
  float swapLerpDuration = 0.4f;
  float swapCastVisualDelay = 0;
  float swapCastVisualDuration = 0.3f;
  float swapImpactVisualDelay = 0;
  float swapImpactVisualDuration = 0.3f;
  // Caster and target each have their own delay and duration, so one can vanish or appear before
  // the other. By default they are timed alike.
  float swapFadeOutCasterDelay = 0;
  float swapFadeOutCasterDuration = 0.2f;
  float swapFadeOutTargetDelay = 0;
  float swapFadeOutTargetDuration = 0.2f;
  float swapFadeInCasterDelay = 0;
  float swapFadeInCasterDuration = 0.2f;
  float swapFadeInTargetDelay = 0;
  float swapFadeInTargetDuration = 0.2f;

  float auraVFXDelay = 0.5f;
  // By default 0.3 s longer than the delay of the visual, 0.8 against 0.5.
  float auraEffectDelay = 0.8f;
  float auraNoTargetDuration = 2;

  // Spells that wait, and bombs.
  TemplateId delayedVisualPrefab;
  // Each entry names its own turnsRemaining; nothing here keeps the entries sorted or their turns
  // distinct.
  std::vector<CountdownStateEntry> countdownStates;
  // Silent unless authored, since its sound starts without a clip.
  CountdownSound countdownExpire;
  TemplateId bombMarkPrefab;
  float bombMarkFadeInSeconds = 0.25f;
  TemplateId bombLandedPrefab;
  float bombLandedDuration = 1.6667f;
  TemplateId bombExplosionPrefab;
  float bombExplosionDuration = 1.2333f;
  DetonateSequence detonateSequence = DetonateSequence::CastFirst;
  TemplateId detonateBackPrefab;
  TemplateId detonateFrontPrefab;
  float detonateAnimSeconds = 1;
  float detonateCastToHighlightSeconds = 0.5f;
  float detonateHighlightSeconds = 0.75f;
  float detonateHighlightToExplosionSeconds = 0.5f;
  float detonateChargeSeconds = 0.75f;
  float detonateMarkGapSeconds = 0.5f;
  // Six gaps of the default detonateMarkGapSeconds, 0.5, add up to this default of 3.
  float detonateMaxSpreadSeconds = 3;

  // Names only the fields added here; those of the rule come from core::Spell. A new field needs
  // its place in this list as well as its declaration.
  FIELDS_AFTER(core::Spell, SpellSO, icon, summonPawnSO, visuals, skipCenterInImpactAround, damageApplyDelay,
               effectApplyDelay, effectExpireDelay, postAnimationDelay, hitSounds, hitSoundIsVoice, displacementDelay,
               displacementDuration, grabFollowLoopSound, grabFollowLoopVolume, grabFollowLoopIsVoice,
               grabFollowEndSound, grabFollowEndVolume, grabFollowEndIsVoice, dashMode, dashStartDelay,
               dashMoveDuration, leapHeightMultiplier, bounceSquashDuration, bounceLandDuration, bounceRecoverDuration,
               bounceSquashScale, teleportGapSeconds, teleportOutPrefab, teleportInPrefab, isProjectile,
               projectileStartDelay, projectileTiles, projectileDuration, projectileTilesPerSecond,
               projectileStartScale, projectileEndScale, projectileSpinTurns, projectileFreezeRig, projectileArc,
               projectileArcHeight, projectileStartYOffset, hitOnPawnTimeOffset, projectileLoopSound,
               projectileLoopVolume, projectileLoopIsVoice, swapAnimationType, swapLerpDuration, swapCastVisualDelay,
               swapCastVisualDuration, swapImpactVisualDelay, swapImpactVisualDuration, swapFadeOutCasterDelay,
               swapFadeOutCasterDuration, swapFadeOutTargetDelay, swapFadeOutTargetDuration, swapFadeInCasterDelay,
               swapFadeInCasterDuration, swapFadeInTargetDelay, swapFadeInTargetDuration, auraVFXDelay, auraEffectDelay,
               auraNoTargetDuration, delayedVisualPrefab, countdownStates, countdownExpire, bombMarkPrefab,
               bombMarkFadeInSeconds, bombLandedPrefab, bombLandedDuration, bombExplosionPrefab, bombExplosionDuration,
               detonateSequence, detonateBackPrefab, detonateFrontPrefab, detonateAnimSeconds,
               detonateCastToHighlightSeconds, detonateHighlightSeconds, detonateHighlightToExplosionSeconds,
               detonateChargeSeconds, detonateMarkGapSeconds, detonateMaxSpreadSeconds)

  const core::Spell& ToSpellModel() const { return *this; }
  // Calls the assignment of the base, so only the rule's fields are replaced. Given another
  // SpellSO, it still takes nothing but the rule from it.
  void FromSpellModel(const core::Spell& rule) { core::Spell::operator=(rule); }

  std::string LocalizedName() const;
  std::string LocalizedDescription() const;
  std::string LocalizedCastDescription() const;
  std::string LocalizedImpactDescription() const;
  std::string LocalizedAuraDescription() const;
  // None if the spell has no hit sounds; callers have to check before they play one.
  std::optional<HitSoundEntry> GetRandomHitSound() const;
};

}  // namespace content
