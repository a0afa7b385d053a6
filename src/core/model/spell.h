#pragma once
// The rule record of one spell: how it is aimed, what it covers, when it resolves and what it does.

#include <optional>
#include <string>

#include "base/name.h"
#include "core/model/effects.h"

namespace core {

enum class SpellDuelPhase { PostDuel, PreDuel, Aura };
ENUM(SpellDuelPhase, PostDuel, PreDuel, Aura)

enum class DisplacementMode { Pull, SendToSpawn };
ENUM(DisplacementMode, Pull, SendToSpawn)

using OptionalEffect = std::optional<StatusEffectType>;  // its value 0 is a Shield, not nothing

struct Spell {
  base::Name Id;
  std::string Name;
  SpellType Type = SpellType::Damage;
  std::string Description;
  std::string CastDescription;
  std::string ImpactDescription;
  std::string AuraDescription;

  EvolutionLevel RequiredLevel = EvolutionLevel::Bronze;
  OptionalEffect RequiresEffect;                // usable only while the pawn carries it
  std::optional<base::Name> UpgradedBySpellId;  // takes this spell's place once available
  bool IsPassive = false;
  int GoldRange = 0;  // the three gold values replace the plain ones when a pawn reaches gold
  int GoldMinRange = -1;
  int GoldAreaHeight = 0;
  int EnergyCost = 0;

  int Range = 0;
  int MinRange = 0;
  bool CanTargetNonWalkable = false;
  bool SelfTarget = false;
  bool AllyTargetOnly = false;
  SpellShape Shape = SpellShape::Rectangle;
  int AreaWidth = 1;
  int AreaHeight = 1;
  bool ExcludeCenterFromAoE = false;
  bool FaceTarget = false;
  bool HideTargetOnCast = false;

  int Delay = 0;  // turns from cast to impact
  int Duration = 0;
  int ResolutionOrder = 100;  // lower first
  int ImpactResolutionOrder = 100;
  SpellDuelPhase DuelPhase = SpellDuelPhase::PostDuel;
  SpellDuelPhase ImpactDuelPhase = SpellDuelPhase::PostDuel;
  bool AppearsInAuraPhase = false;
  int AuraResolutionOrder = 0;
  bool ResolvesAtCasterPosition = false;
  bool KillsCasterOnImpact = false;
  bool KillsCasterEndOfTurn = false;
  OptionalEffect CountdownEffectType;
  OptionalEffect RemovesEffectOnSelf;
  bool DestroysEnergyTiles = false;
  bool EvolvesOnCast = false;
  bool AppliesEffectPreMovement = false;

  bool NoDamage = false;
  bool HitsAllies = false;
  bool DamageTargetOnly = false;
  bool IsTrap = false;
  OptionalEffect AppliedEffect;
  int AppliedEffectValue = 0;
  int AppliedEffectDuration = 0;
  bool EffectOnSelf = false;
  bool ApplyEffectOnKill = false;
  OptionalEffect AppliedEffect2;
  int AppliedEffect2Value = 0;
  int AppliedEffect2Duration = 0;
  OptionalEffect AppliedEffect3;
  int AppliedEffect3Value = 0;
  int AppliedEffect3Duration = 0;

  core::DisplacementMode DisplacementMode = core::DisplacementMode::Pull;
  bool CasterMovesToTarget = false;
  bool KillProjectileOnHit = false;
  bool DisplacementFollowsHit = false;

  OptionalEffect GrantsPassiveEffect;
  int GrantsPassiveEffectValue = 0;
  OptionalEffect GrantsPassiveEffect2;
  int GrantsPassiveEffect2Value = 0;
  bool GrowsAuraEachTurn = false;
  int MobilityModifier = 0;
  int EnergyStealPerEnemy = 0;
  bool DuelBonusOnEnergySteal = false;
  bool CleansesControlEffects = false;
  bool GrantsAllyShield = false;
  bool AdjacentDuel = false;
  bool DoublesDuelScore = false;
  bool DoublesMobility = false;
  bool LeavesShadowOnMove = false;

  std::optional<base::Name> SummonPawnId;
  std::optional<base::Name> SummonPawnName;
  int SummonDuelScore = 0;
  int SummonEnergyDrop = -1;
  core::SummonAuraType SummonAuraType = core::SummonAuraType::None;
  bool IsSummonCharge = false;
  int SummonChargeMobility = 4;
  bool GrantsExtraSummon = false;
  bool LeavesBombMark = false;
  bool ReactivatesBombMarks = false;
  bool MovesToBombMarks = false;

  static std::span<const base::Field> DescribedFields();

  void ApplyGoldUpgrades();
  bool HasGoldUpgrades() const;  // whether applying them would change anything

  // The up to three effects that the spell applies, in order, those that are set.
  struct Applied {
    StatusEffectType type;
    int value;
    int duration;
  };
  base::SmallList<Applied, 3> AppliedEffects() const;
};

// What rules ask of a pawn's spells all the time. Each pawn's spell list knows the traits of its available
// spells, so asking for one that nobody has costs a bit test.
enum class SpellTrait : std::uint32_t {
  Passive = 1 << 0,
  GrantsEffect = 1 << 1,          // keeps an effect on its owner, or taunts as an adjacent duellist
  DoublesDuelScore = 1 << 2,      // this and the next nine: passive spells only
  DoublesMobility = 1 << 3,
  AdjacentDuel = 1 << 4,
  MobilityAura = 1 << 5,
  EnergySteal = 1 << 6,
  DuelBonusOnSteal = 1 << 7,      // of gold level
  EffectAura = 1 << 8,            // has an applied effect
  CleanseAura = 1 << 9,
  AllyShieldAura = 1 << 10,
  PassiveSummonCharge = 1 << 11,
  EscapeDash = 1 << 12,           // moves its caster to a chosen target
  LeavesShadowOnMove = 1 << 13,
  GrantsExtraSummon = 1 << 14,
  LeavesBombMark = 1 << 15,
  MovesToBombMarks = 1 << 16,
  ActsBeforeMovement = 1 << 17,   // gives its caster effects that count for this turn's move
  KillsCasterEndOfTurn = 1 << 18,
  SummonCharge = 1 << 19,         // cast or passive
};

std::uint32_t TraitsOf(const Spell& spell);
inline bool HasTrait(const Spell& spell, SpellTrait trait) {
  return TraitsOf(spell) & static_cast<std::uint32_t>(trait);
}

}  // namespace core
