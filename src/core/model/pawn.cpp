/*
 * Works out what a pawn can do from its base values, status effects and usable spells, and builds
 * pawns from templates. Little is cached here: mobility and the trait questions are answered anew
 * on each call. A new pawn starts at the default level, and SetStartingLevel then raises its score
 * and spells to match another one.
 */
#include "core/model/pawn.h"

#include <stdexcept>

#include "core/model/spell.h"

namespace core {

// The computed members, such as EffectiveMobility and AvailableSpells, are listed without a
// setter, as they follow from the others.
FIELDS_OF(Pawn, Id, Name, PlayerId, TeamId, Class, IsKing, SkinId, Position, IsAlive, Mobility, MobilityBonus,
          IsMovementBlocked, HasEscapeDash, HasDoubledDuelScore, HasDoubledMobility, EffectiveMobility, DuelScore,
          Health, Shield, ShieldPerTurn, EnergyDropOverride, IsSummon, SummonOwnerPawnId, IsShadow, IsAllyTargetable,
          CanResurrect, CanResurrectNow, SummonAuraType, Level, RespawnCost, EvolutionCostSilver, EvolutionCostGold,
          Spells, StatusEffects, AvailableSpells)

base::Name Pawn::ClassicSkin() {
  // Built on the first call, so even a pawn created during static initialization gets a finished
  // name.
  static const base::Name classic = "classic";
  return classic;
}

int Pawn::EffectiveMobility() const {
  if (IsMovementBlocked()) return 0;
  // Doubling covers the base mobility only. Mobility 3 doubled is 6; with bonus 1, buff 2 and
  // debuff 4 that makes 5 steps, and with debuff 10 it stops at 0. The 64-bit sum cannot overflow
  // on the way.
  std::int64_t base = std::int64_t{Mobility} * (HasDoubledMobility() ? 2 : 1);
  std::int64_t steps = base + MobilityBonus + GetEffectValue(StatusEffectType::MobilityBuff) -
                       GetEffectValue(StatusEffectType::MobilityDebuff);
  return static_cast<int>(std::clamp<std::int64_t>(steps, 0, INT32_MAX));
}

bool Pawn::HasEscapeDash() const {
  if (HasEffect(StatusEffectType::Silence) || HasEffect(StatusEffectType::Stun)) return false;
  return Has(SpellTrait::EscapeDash);
}

bool Pawn::HasDoubledDuelScore() const { return Has(SpellTrait::DoublesDuelScore); }
bool Pawn::HasDoubledMobility() const { return Has(SpellTrait::DoublesMobility); }

const Spell* Pawn::FindAvailableSpellById(std::optional<base::Name> spellId) const {
  return spellId ? AvailableSpells().Find(*spellId) : nullptr;
}

int Pawn::GetEffectValue(StatusEffectType type) const {
  // A quick way out for the common case; a set bit still needs the loop below.
  if (!StatusEffects.MayHave(core::StatusEffects::Bit(type))) return 0;
  std::int64_t sum = 0;
  for (const StatusEffect& effect : StatusEffects)
    if (effect.Type == type) sum += effect.Value;
  // The sum must survive the trip through int, otherwise it throws instead of wrapping round.
  if (sum != static_cast<int>(sum)) throw std::overflow_error("the effects of a pawn add up to too much");
  return static_cast<int>(sum);
}

void Pawn::SetStartingLevel(EvolutionLevel level) {
  // Adds the difference to the old level, so it must run before Level changes; setting the same
  // level twice adds nothing the second time.
  DuelScore += static_cast<int>(level) - static_cast<int>(Level);
  Level = level;
  if (level == EvolutionLevel::Gold && Spells.HasGoldPassive()) Spells.ApplyGoldUpgrades();
}

Pawn PawnTemplate::CreatePawn(base::Name playerId, core::Position position) const {
  // The id joins player and template, as in "player2_" plus the template's id, so two pawns of one
  // template for one player share it. Designated initializers must keep the order of the members
  // in Pawn.
  return {.Id = playerId.String() + "_" + Id.String(),
          .Name = Name,
          .PlayerId = playerId,
          .Class = Class,
          .IsKing = IsKing,
          .Position = position,
          .Mobility = Mobility,
          .DuelScore = DuelScore,
          .ShieldPerTurn = ShieldPerTurn,
          .EnergyDropOverride = EnergyDropOverride,
          .IsAllyTargetable = IsAllyTargetable,
          .CanResurrect = CanResurrect,
          .RespawnCost = RespawnCost,
          .EvolutionCostSilver = EvolutionCostSilver,
          .EvolutionCostGold = EvolutionCostGold,
          .Spells = Spells};
}

}  // namespace core
