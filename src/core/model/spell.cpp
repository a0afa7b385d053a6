/*
 * Turns a spell's record into the forms that the rules ask for: its values at gold, its applied
 * effects as one list, and its traits as a set of bits. ApplyGoldUpgrades writes into the record
 * itself, and HasGoldUpgrades tells beforehand whether that would change anything. TraitsOf reads
 * the fields once and packs the answers, so that later questions are bit tests. A set of bits kept
 * from before a change to the fields no longer matches them.
 */
#include "core/model/spell.h"

namespace core {

FIELDS_OF(Spell, Id, Name, Type, Description, CastDescription, ImpactDescription, AuraDescription, RequiredLevel,
          RequiresEffect, UpgradedBySpellId, IsPassive, GoldRange, GoldMinRange, GoldAreaHeight, EnergyCost, Range,
          MinRange, CanTargetNonWalkable, SelfTarget, AllyTargetOnly, Shape, AreaWidth, AreaHeight,
          ExcludeCenterFromAoE, FaceTarget, HideTargetOnCast, Delay, Duration, ResolutionOrder, ImpactResolutionOrder,
          DuelPhase, ImpactDuelPhase, AppearsInAuraPhase, AuraResolutionOrder, ResolvesAtCasterPosition,
          KillsCasterOnImpact, KillsCasterEndOfTurn, CountdownEffectType, RemovesEffectOnSelf, DestroysEnergyTiles,
          EvolvesOnCast, AppliesEffectPreMovement, NoDamage, HitsAllies, DamageTargetOnly, IsTrap, AppliedEffect,
          AppliedEffectValue, AppliedEffectDuration, EffectOnSelf, ApplyEffectOnKill, AppliedEffect2,
          AppliedEffect2Value, AppliedEffect2Duration, AppliedEffect3, AppliedEffect3Value, AppliedEffect3Duration,
          DisplacementMode, CasterMovesToTarget, KillProjectileOnHit, DisplacementFollowsHit, GrantsPassiveEffect,
          GrantsPassiveEffectValue, GrantsPassiveEffect2, GrantsPassiveEffect2Value, GrowsAuraEachTurn,
          MobilityModifier, EnergyStealPerEnemy, DuelBonusOnEnergySteal, CleansesControlEffects, GrantsAllyShield,
          AdjacentDuel, DoublesDuelScore, DoublesMobility, LeavesShadowOnMove, SummonPawnId, SummonPawnName,
          SummonDuelScore, SummonEnergyDrop, SummonAuraType, IsSummonCharge, SummonChargeMobility, GrantsExtraSummon,
          LeavesBombMark, ReactivatesBombMarks, MovesToBombMarks)

void Spell::ApplyGoldUpgrades() {
  // Overwrites the plain values, which are then lost; a second call changes nothing. Zero means
  // "no upgrade" for range and height, but for the minimum range it is a real value, so there -1
  // plays that part: GoldMinRange 0 turns a MinRange of 2 into 0.
  if (GoldRange > 0) Range = GoldRange;
  if (GoldMinRange >= 0) MinRange = GoldMinRange;
  if (GoldAreaHeight > 0) AreaHeight = GoldAreaHeight;
}

bool Spell::HasGoldUpgrades() const {
  // Mirrors the conditions of ApplyGoldUpgrades and must change with them. Range 3 with GoldRange
  // 5 gives true; once applied, 5 equals 5 and it gives false.
  return (GoldRange > 0 && Range != GoldRange) || (GoldMinRange >= 0 && MinRange != GoldMinRange) ||
         (GoldAreaHeight > 0 && AreaHeight != GoldAreaHeight);
}

base::SmallList<Spell::Applied, 3> Spell::AppliedEffects() const {
  // Each slot is tested on its own, so a spell with only the second one set yields a list of one.
  // A position in the list is therefore not a slot number.
  base::SmallList<Applied, 3> effects;
  if (AppliedEffect) effects.push_back({*AppliedEffect, AppliedEffectValue, AppliedEffectDuration});
  if (AppliedEffect2) effects.push_back({*AppliedEffect2, AppliedEffect2Value, AppliedEffect2Duration});
  if (AppliedEffect3) effects.push_back({*AppliedEffect3, AppliedEffect3Value, AppliedEffect3Duration});
  return effects;
}

// A passive spell with nothing but AdjacentDuel gets Passive, GrantsEffect and AdjacentDuel: 1 + 2
// + 16 = 19.
std::uint32_t TraitsOf(const Spell& spell) {
  std::uint32_t traits = 0;
  auto note = [&traits](SpellTrait trait, bool holds) {
    if (holds) traits |= static_cast<std::uint32_t>(trait);
  };
  bool passive = spell.IsPassive;
  note(SpellTrait::Passive, passive);
  // The two granted effects count even on a spell that is not passive; the adjacent duel counts
  // only on a passive one.
  note(SpellTrait::GrantsEffect,
       spell.GrantsPassiveEffect || spell.GrantsPassiveEffect2 || (passive && spell.AdjacentDuel));
  note(SpellTrait::DoublesDuelScore, passive && spell.DoublesDuelScore);
  note(SpellTrait::DoublesMobility, passive && spell.DoublesMobility);
  note(SpellTrait::AdjacentDuel, passive && spell.AdjacentDuel);
  // Any value but 0 counts, so an aura that slows is included, whereas stealing energy below needs
  // a positive amount.
  note(SpellTrait::MobilityAura, passive && spell.MobilityModifier != 0);
  note(SpellTrait::EnergySteal, passive && spell.EnergyStealPerEnemy > 0);
  note(SpellTrait::DuelBonusOnSteal,
       passive && spell.DuelBonusOnEnergySteal && spell.RequiredLevel == EvolutionLevel::Gold);
  note(SpellTrait::EffectAura, passive && spell.AppliedEffect);
  note(SpellTrait::CleanseAura, passive && spell.CleansesControlEffects);
  note(SpellTrait::AllyShieldAura, passive && spell.GrantsAllyShield);
  note(SpellTrait::PassiveSummonCharge, passive && spell.IsSummonCharge);
  // The one trait that demands a spell that is not passive. Self-targeted spells are left out, as
  // they offer no tile to escape to.
  note(SpellTrait::EscapeDash, !passive && spell.CasterMovesToTarget && !spell.SelfTarget);
  note(SpellTrait::LeavesShadowOnMove, spell.LeavesShadowOnMove);
  note(SpellTrait::GrantsExtraSummon, spell.GrantsExtraSummon);
  note(SpellTrait::LeavesBombMark, spell.LeavesBombMark);
  note(SpellTrait::MovesToBombMarks, spell.MovesToBombMarks);
  // Both flags are needed: an early effect on somebody else does not change the caster's own move.
  note(SpellTrait::ActsBeforeMovement, spell.AppliesEffectPreMovement && spell.EffectOnSelf);
  note(SpellTrait::KillsCasterEndOfTurn, spell.KillsCasterEndOfTurn);
  // Set for passive charges too, which thus carry this bit and PassiveSummonCharge; a charge that
  // is cast has only this one of the two.
  note(SpellTrait::SummonCharge, spell.IsSummonCharge);
  return traits;
}

}  // namespace core
