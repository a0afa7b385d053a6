#pragma once
// Timed effects on pawns, and the small enumerations that spells, pawns and states share.

#include "base/name.h"
#include "base/small_list.h"

namespace core {

// clang-format off
enum class StatusEffectType {
  Shield, DuelBonus, DuelMalus, MobilityBuff, MobilityDebuff, Silence, Invisibility, Invulnerability,
  Paralysis, Freeze, Immobile, DoubleHarvest, WinAllDuels, Taunt, Stun, EnergySteal,
  KamikazeCountdown, Cristallisation, PredatorMark, Zombified, PendingExplosion, BoomCountdown, IceQueenAura, Cancelled
};
// clang-format on
ENUM(StatusEffectType, Shield, DuelBonus, DuelMalus, MobilityBuff, MobilityDebuff, Silence, Invisibility,
     Invulnerability, Paralysis, Freeze, Immobile, DoubleHarvest, WinAllDuels, Taunt, Stun, EnergySteal,
     KamikazeCountdown, Cristallisation, PredatorMark, Zombified, PendingExplosion, BoomCountdown, IceQueenAura,
     Cancelled)

enum class SpellType {
  Damage,        // hits enemies in its area and gives them its effects
  Control,       // marks its area for some turns; content takes Damage with an effect instead
  Support,  // without an effect of its own it gives allies in its area a point of shield; all passives are Support
  Displacement,  // pulls whom it strikes, or sends them home
  Swap,  // changes places with its target
  Summon  // puts a creature on its target
};
ENUM(SpellType, Damage, Control, Support, Displacement, Swap, Summon)

enum class SpellShape { Rectangle, Line, Cross, Ring, Cone, Diamond, Star };
ENUM(SpellShape, Rectangle, Line, Cross, Ring, Cone, Diamond, Star)

constexpr bool BlocksMovement(StatusEffectType type) {
  using enum StatusEffectType;
  return type == Immobile || type == Paralysis || type == Freeze || type == Stun;
}

// These count down right after the movement phase, all others at the start of the turn.
constexpr bool IsCrowdControl(StatusEffectType type) {
  return BlocksMovement(type) || type == StatusEffectType::Silence;
}

struct StatusEffect {
  StatusEffectType Type = StatusEffectType::Shield;
  int Value = 0;
  int RemainingTurns = 0;  // negative: permanent; 0: leaves at the next clean-up
  base::Name SourceSpellId;
  base::Name SourcePawnId;
  FIELDS(StatusEffect, Type, Value, RemainingTurns, SourceSpellId, SourcePawnId)
};

// A pawn's effects in the order in which they came. Rules ask all the time whether one of a type is among them, and
// mostly there is none: a mask of the types that may be here answers that at once.
class StatusEffects : public base::SmallList<StatusEffect, 4> {
 public:
  StatusEffects() = default;
  StatusEffects(std::initializer_list<StatusEffect> effects) : SmallList(effects) { Note(); }
  StatusEffects(const StatusEffects& other) : SmallList(other), _types(other._types) {
    if (_types == unknown) Note();
  }
  StatusEffects& operator=(const StatusEffects& other) {
    SmallList::operator=(other);
    _types = other._types;
    if (_types == unknown) Note();
    return *this;
  }

  static constexpr std::uint32_t Bit(StatusEffectType type) { return 1u << (static_cast<std::uint32_t>(type) & 31); }
  bool MayHave(std::uint32_t types) const { return _types & types; }
  const StatusEffect* Find(StatusEffectType type) const {
    if (MayHave(Bit(type)))
      for (const StatusEffect& effect : *this)
        if (effect.Type == type) return &effect;
    return nullptr;
  }

  void push_back(const StatusEffect& effect) {
    SmallList::push_back(effect);
    _types |= Bit(effect.Type);
  }
  StatusEffect& emplace_back() {  // to be filled in
    _types = unknown;
    return SmallList::emplace_back();
  }
  void clear() {
    SmallList::clear();
    _types = 0;
  }
  StatusEffect* erase(const StatusEffect* effect) {
    StatusEffect* next = SmallList::erase(effect);
    Note();
    return next;
  }
  template <class Test>
  std::size_t EraseIf(Test test) {
    std::size_t removed = SmallList::EraseIf(test);
    if (removed) Note();
    return removed;
  }
  std::size_t Erase(StatusEffectType type) {
    return MayHave(Bit(type)) ? EraseIf([type](const StatusEffect& effect) { return effect.Type == type; }) : 0;
  }

 private:
  static constexpr std::uint32_t unknown = ~0u;  // what was just filled in; copies know better
  void Note() {
    _types = 0;
    for (const StatusEffect& effect : *this) _types |= Bit(effect.Type);
  }
  std::uint32_t _types = 0;
};

enum class PawnClass { Assassin, Tireur, Tank, Piegeur, Combattant, Support, Invocateur, Mage, Farmeur, Mineur, King };
ENUM(PawnClass, Assassin, Tireur, Tank, Piegeur, Combattant, Support, Invocateur, Mage, Farmeur, Mineur, King)

enum class EvolutionLevel { Bronze = 1, Silver, Gold };
ENUM(EvolutionLevel, Bronze, Silver, Gold)

enum class SummonAuraType { None, Paralyze, Kill };
ENUM(SummonAuraType, None, Paralyze, Kill)

enum class FacingDirection { North, South, East, West };
ENUM(FacingDirection, North, South, East, West)

}  // namespace core

template <>
struct base::Describe<core::StatusEffects> : base::detail::SequenceOf<core::StatusEffects> {};
