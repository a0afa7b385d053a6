/*
 * Reduces a spell or status effect to the kind of thing it does on a tile. Classify asks the
 * questions in order of weight: damage, then applied effects by way of FromEffect, then helpful
 * flags, and last the bare spell type. Summon auras are judged apart, as they act on the ring
 * around the target.
 */
#include "content/board/spell_tile_effects.h"

namespace content {

// Types not listed give nullopt, which lets Classify go on to the next applied effect.
std::optional<SpellTileEffect> SpellTileEffects::FromEffect(core::OptionalEffect effect) {
  using enum core::StatusEffectType;
  if (!effect) return std::nullopt;
  switch (*effect) {
    case DuelMalus:
    case MobilityDebuff:
    case Silence:
    case Paralysis:
    case Freeze:
    case Immobile:
    case Stun:
    case PredatorMark:
    case Zombified: return SpellTileEffect::Control;
    case Shield:
    case DuelBonus:
    case MobilityBuff:
    case Invisibility:
    case Invulnerability:
    case DoubleHarvest:
    case WinAllDuels:
    case Cristallisation: return SpellTileEffect::Support;
    default: return std::nullopt;
  }
}

SpellTileEffect SpellTileEffects::Classify(const core::Spell* spell, bool isCenterTile) {
  if (!spell) return SpellTileEffect::Neutral;
  bool strikes = spell->Type == core::SpellType::Damage && !spell->NoDamage;
  // With DamageTargetOnly, only the centre counts as damage; the other tiles fall through to the
  // checks below.
  if (strikes && (isCenterTile || !spell->DamageTargetOnly)) return SpellTileEffect::Damage;
  // An effect on the caster himself says nothing about the surrounding tiles, so it is read for
  // the centre only.
  if (isCenterTile || !spell->EffectOnSelf)
    for (const auto& applied : spell->AppliedEffects())
      if (auto effect = FromEffect(applied.type)) return *effect;
  if (spell->AllyTargetOnly || spell->CleansesControlEffects || spell->GrantsAllyShield) return SpellTileEffect::Support;
  switch (spell->Type) {
    case core::SpellType::Control: return SpellTileEffect::Control;
    case core::SpellType::Support:
    case core::SpellType::Summon: return SpellTileEffect::Support;
    case core::SpellType::Displacement:
    case core::SpellType::Swap: return SpellTileEffect::Displacement;
    default: return SpellTileEffect::Neutral;
  }
}

std::optional<SpellTileEffect> SpellTileEffects::SummonAuraEffect(const core::Spell& spell) {
  if (spell.Type != core::SpellType::Summon) return std::nullopt;
  if (spell.SummonAuraType == core::SummonAuraType::Kill) return SpellTileEffect::Damage;
  if (spell.SummonAuraType == core::SummonAuraType::Paralyze) return SpellTileEffect::Control;
  return std::nullopt;
}

// Gives the ring without its centre and without a bounds check: around (0, 0) it includes (-1,
// -1). Callers must filter it against the board.
std::array<core::Position, 8> SpellTileEffects::SummonAuraTiles(core::Position centre) {
  auto [x, y] = centre;
  return {{{x - 1, y - 1}, {x - 1, y}, {x - 1, y + 1}, {x, y - 1}, {x, y + 1}, {x + 1, y - 1}, {x + 1, y}, {x + 1, y + 1}}};
}

}  // namespace content
