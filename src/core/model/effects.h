#pragma once
// Timed effects on pawns, and the small enumerations that spells, pawns and states share.

#include "base/name.h"
#include "base/small_list.h"

namespace core {

enum class StatusEffectType {
  Shield, DuelBonus, DuelMalus, MobilityBuff, MobilityDebuff, Silence, Invisibility, Invulnerability,
  Paralysis, Freeze, Immobile, DoubleHarvest, WinAllDuels, Taunt, Stun, EnergySteal,
  KamikazeCountdown, Cristallisation, PredatorMark, Zombified, PendingExplosion, BoomCountdown, IceQueenAura, Cancelled
};
ENUM(StatusEffectType, Shield, DuelBonus, DuelMalus, MobilityBuff, MobilityDebuff, Silence, Invisibility,
     Invulnerability, Paralysis, Freeze, Immobile, DoubleHarvest, WinAllDuels, Taunt, Stun, EnergySteal,
     KamikazeCountdown, Cristallisation, PredatorMark, Zombified, PendingExplosion, BoomCountdown, IceQueenAura, Cancelled)

// These count down right after the movement phase, all others at the start of the turn.
constexpr bool IsCrowdControl(StatusEffectType type) {
  using enum StatusEffectType;
  return type == Paralysis || type == Freeze || type == Immobile || type == Silence || type == Stun;
}

struct StatusEffect {
  StatusEffectType Type = StatusEffectType::Shield;
  int Value = 0;
  int RemainingTurns = 0;  // negative: permanent; 0: leaves at the next clean-up
  base::Name SourceSpellId;
  base::Name SourcePawnId;
  FIELDS(StatusEffect, Type, Value, RemainingTurns, SourceSpellId, SourcePawnId)
};

using StatusEffects = base::SmallList<StatusEffect, 4>;

enum class PawnClass { Assassin, Tireur, Tank, Piegeur, Combattant, Support, Invocateur, Mage, Farmeur, Mineur, King };
ENUM(PawnClass, Assassin, Tireur, Tank, Piegeur, Combattant, Support, Invocateur, Mage, Farmeur, Mineur, King)

enum class EvolutionLevel { Bronze = 1, Silver, Gold };
ENUM(EvolutionLevel, Bronze, Silver, Gold)

enum class SummonAuraType { None, Paralyze, Kill };
ENUM(SummonAuraType, None, Paralyze, Kill)

enum class FacingDirection { North, South, East, West };
ENUM(FacingDirection, North, South, East, West)

}  // namespace core
