#pragma once
// A spell as it is authored: what the rules need of it, under the same names as in `core::Spell`, and how it looks and
// sounds. Times are in seconds; a negative delay leaves the moment to the animation.

#include <optional>

#include "content/link.h"
#include "content/spells/spell_visual.h"
#include "core/model/spell.h"

namespace content {

struct PawnSO;

enum class DashMode { Dash, Leap, Bounce };
ENUM(DashMode, Dash, Leap, Bounce)

enum class DetonateSequence { CastFirst, Legacy };
ENUM(DetonateSequence, CastFirst, Legacy)

enum class SwapAnimationType { Lerp, Teleport };
ENUM(SwapAnimationType, Lerp, Teleport)

struct SpellSO {
  using Effect = core::StatusEffectType;

  base::Name spellId;
  std::string displayName;
  std::string description;
  core::EvolutionLevel requiredLevel = core::EvolutionLevel::Bronze;
  core::SpellType type = core::SpellType::Damage;
  bool isPassive = false;
  bool isTrap = false;
  bool faceTarget = false;

  // Moving others, moving oneself.
  core::DisplacementMode displacementMode = core::DisplacementMode::Pull;
  bool casterMovesToTarget = false;
  DashMode dashMode = DashMode::Dash;
  float leapHeightMultiplier = 1;
  float bounceSquashDuration = 0.08f;
  float bounceLandDuration = 0.06f;
  float bounceRecoverDuration = 0.08f;
  float bounceSquashScale = 0.75f;

  // Aim and area.
  int range = 0;
  int minRange = 0;
  int areaWidth = 1;
  int areaHeight = 1;
  core::SpellShape shape = core::SpellShape::Rectangle;
  bool excludeCenterFromAoE = false;
  bool canTargetNonWalkable = false;
  bool selfTarget = false;
  bool allyTargetOnly = false;
  bool hideTargetOnCast = false;

  // Effects. A type counts only with its flag.
  int mobilityModifier = 0;
  int energyStealPerEnemy = 0;
  bool duelBonusOnEnergySteal = false;
  bool hasAppliedEffect = false;
  Effect appliedEffectType = Effect::Shield;
  int appliedEffectValue = 0;
  int appliedEffectDuration = 0;
  bool effectOnSelf = false;
  bool applyEffectOnKill = false;
  bool hasAppliedEffect2 = false;
  Effect appliedEffect2Type = Effect::Shield;
  int appliedEffect2Value = 0;
  int appliedEffect2Duration = 0;
  bool hasAppliedEffect3 = false;
  Effect appliedEffect3Type = Effect::Shield;
  int appliedEffect3Value = 0;
  int appliedEffect3Duration = 0;
  bool noDamage = false;
  bool hitsAllies = false;
  bool resolvesAtCasterPosition = false;
  bool killsCasterOnImpact = false;
  bool appliesEffectPreMovement = false;
  bool killsCasterEndOfTurn = false;
  bool destroysEnergyTiles = false;
  bool hasCountdownEffectType = false;
  Effect countdownEffectType = Effect::Shield;
  bool hasGrantsPassiveEffect = false;
  Effect grantsPassiveEffectType = Effect::Shield;
  int grantsPassiveEffectValue = 0;
  bool hasGrantsPassiveEffect2 = false;
  Effect grantsPassiveEffect2Type = Effect::Shield;
  int grantsPassiveEffect2Value = 0;
  bool damageTargetOnly = false;
  bool adjacentDuel = false;
  bool cleansesControlEffects = false;
  bool grantsAllyShield = false;
  bool growsAuraEachTurn = false;
  bool evolvesOnCast = false;
  int energyCost = 0;

  // Creatures, shadows and bomb marks.
  Link<PawnSO> summonPawnSO;
  base::Name summonPawnId;
  core::SummonAuraType summonAuraType = core::SummonAuraType::None;
  bool isSummonCharge = false;
  int summonChargeMobility = 4;
  bool grantsExtraSummon = false;
  bool leavesShadowOnMove = false;
  bool leavesBombMark = false;
  bool reactivatesBombMarks = false;
  bool movesToBombMarks = false;

  float auraVFXDelay = 0.5f;
  float auraEffectDelay = 0.8f;
  float effectExpireDelay = 0;
  float auraNoTargetDuration = 2;

  bool hasRequiresEffect = false;
  Effect requiresEffectType = Effect::Shield;
  bool hasRemovesEffectOnSelf = false;
  Effect removesEffectOnSelfType = Effect::Shield;
  bool doublesDuelScore = false;
  bool doublesMobility = false;
  int goldRange = 0;
  int goldMinRange = -1;
  int goldAreaHeight = 0;
  base::Name upgradedBySpellId;
  bool killProjectileOnHit = false;
  bool displacementFollowsHit = false;

  // When it resolves. The orders come from the resolution order list.
  int duration = 0;
  int delay = 0;
  int resolutionOrder = 100;
  int impactResolutionOrder = 100;
  core::SpellDuelPhase spellDuelPhase = core::SpellDuelPhase::PostDuel;
  core::SpellDuelPhase impactSpellDuelPhase = core::SpellDuelPhase::PostDuel;
  bool appearsInAuraPhase = false;
  int auraResolutionOrder = 0;
  std::string castDescription;
  std::string impactDescription;
  std::string auraDescription;

  // Spells that wait, bombs, teleports.
  TemplateId delayedVisualPrefab;
  TemplateId bombMarkPrefab;
  TemplateId bombLandedPrefab;
  float bombLandedDuration = 1.6667f;
  TemplateId bombExplosionPrefab;
  float bombMarkFadeInSeconds = 0.25f;
  float bombExplosionDuration = 1.2333f;
  TemplateId teleportOutPrefab;
  TemplateId teleportInPrefab;
  DetonateSequence detonateSequence = DetonateSequence::CastFirst;
  float detonateCastToHighlightSeconds = 0.5f;
  float detonateHighlightToExplosionSeconds = 0.5f;
  TemplateId detonateBackPrefab;
  TemplateId detonateFrontPrefab;
  float detonateAnimSeconds = 1;
  float detonateHighlightSeconds = 0.75f;
  float detonateChargeSeconds = 0.75f;
  float detonateMarkGapSeconds = 0.5f;
  float detonateMaxSpreadSeconds = 3;
  float teleportGapSeconds = 0.25f;

  float dashStartDelay = 0;
  float dashMoveDuration = 0;
  float damageApplyDelay = -1;
  float effectApplyDelay = -2;  // follows the damage
  float displacementDelay = -1;
  float displacementDuration = 0;

  bool isProjectile = false;
  float projectileStartDelay = 0;
  int projectileTiles = 0;
  float projectileDuration = 1;
  float projectileTilesPerSecond = 0;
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
  ClipId grabFollowLoopSound;
  float grabFollowLoopVolume = 1;
  bool grabFollowLoopIsVoice = false;
  ClipId grabFollowEndSound;
  float grabFollowEndVolume = 1;
  bool grabFollowEndIsVoice = false;

  SwapAnimationType swapAnimationType = SwapAnimationType::Lerp;
  float swapLerpDuration = 0.4f;
  float swapCastVisualDelay = 0;
  float swapCastVisualDuration = 0.3f;
  float swapImpactVisualDelay = 0;
  float swapImpactVisualDuration = 0.3f;
  float swapFadeOutCasterDelay = 0;
  float swapFadeOutCasterDuration = 0.2f;
  float swapFadeOutTargetDelay = 0;
  float swapFadeOutTargetDuration = 0.2f;
  float swapFadeInCasterDelay = 0;
  float swapFadeInCasterDuration = 0.2f;
  float swapFadeInTargetDelay = 0;
  float swapFadeInTargetDuration = 0.2f;
  float postAnimationDelay = 0;

  std::vector<HitSoundEntry> hitSounds;
  bool hitSoundIsVoice = false;
  SpriteId icon;
  std::vector<SpellVisual> visuals;
  bool skipCenterInImpactAround = false;
  std::vector<CountdownStateEntry> countdownStates;
  CountdownSound countdownExpire;

  static std::span<const base::Field> DescribedFields();

  core::Spell ToSpellModel() const;
  void FromSpellModel(const core::Spell& spell);  // the presentation stays

  std::string LocalizedName() const;
  std::string LocalizedDescription() const;
  std::string LocalizedCastDescription() const;
  std::string LocalizedImpactDescription() const;
  std::string LocalizedAuraDescription() const;
  std::optional<HitSoundEntry> GetRandomHitSound() const;
};

}  // namespace content
