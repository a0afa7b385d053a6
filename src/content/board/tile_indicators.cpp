/*
 * Chooses colours and pictures for the marks on tiles. A spell is classified into a
 * SpellTileEffect, SpellTint turns that into a colour if tints are enabled, and Tinted lays it
 * over a mark's own colour. The icon set finds state pictures by type and arrows by direction,
 * falling back when a picture is missing.
 */
#include "content/board/tile_indicators.h"

#include <numbers>

#include "base/maths.h"

namespace content {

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

// A null spell is Neutral. For the rest, the first matching rule decides: a Damage spell with
// NoDamage that applies Stun comes out as Control.
SpellTileEffect SpellTileEffects::Classify(const core::Spell* spell, bool isCenterTile) {
  if (!spell) return SpellTileEffect::Neutral;
  bool strikes = spell->Type == core::SpellType::Damage && !spell->NoDamage;
  if (strikes && (isCenterTile || !spell->DamageTargetOnly)) return SpellTileEffect::Damage;
  if (isCenterTile || !spell->EffectOnSelf)
    for (const auto& applied : spell->AppliedEffects())
      if (auto effect = FromEffect(applied.type)) return *effect;
  if (spell->AllyTargetOnly || spell->CleansesControlEffects || spell->GrantsAllyShield)
    return SpellTileEffect::Support;
  switch (spell->Type) {
    case core::SpellType::Control: return SpellTileEffect::Control;
    case core::SpellType::Support:
    case core::SpellType::Summon: return SpellTileEffect::Support;
    case core::SpellType::Displacement:
    case core::SpellType::Swap: return SpellTileEffect::Displacement;
    default: return SpellTileEffect::Neutral;
  }
}

// An aura of any other type gives nullopt, so the summon preview marks no ring.
std::optional<SpellTileEffect> SpellTileEffects::SummonAuraEffect(const core::Spell& spell) {
  if (spell.Type != core::SpellType::Summon) return std::nullopt;
  if (spell.SummonAuraType == core::SummonAuraType::Kill) return SpellTileEffect::Damage;
  if (spell.SummonAuraType == core::SummonAuraType::Paralyze) return SpellTileEffect::Control;
  return std::nullopt;
}

std::array<core::Position, 8> SpellTileEffects::SummonAuraTiles(core::Position centre) {
  auto [x, y] = centre;
  return {
      {{x - 1, y - 1}, {x - 1, y}, {x - 1, y + 1}, {x, y - 1}, {x, y + 1}, {x + 1, y - 1}, {x + 1, y}, {x + 1, y + 1}}};
}

// Neutral, and any value without a case, takes the default branch.
base::Color SpellEffectTints::For(SpellTileEffect effect) const {
  switch (effect) {
    case SpellTileEffect::Damage: return damage;
    case SpellTileEffect::Control: return control;
    case SpellTileEffect::Support: return support;
    case SpellTileEffect::Displacement: return displacement;
    default: return neutral;
  }
}

const SpellImpactStateIcon* SpellImpactIconSet::StateIcon(core::StatusEffectType type) const {
  // Entries without a sprite are passed over, so a later entry of the same type can still match.
  // The pointer leads into states and is valid only until that vector changes.
  auto found = std::ranges::find_if(states, [type](const auto& state) { return state.type == type && state.sprite; });
  return found == states.end() ? nullptr : &*found;
}

SpriteId SpellImpactIconSet::Arrow(base::Vec2 direction) const {
  // A direction shorter than about 0.001 has no usable angle, as when both ends are the same tile.
  if (direction.x * direction.x + direction.y * direction.y < 0.000001f) return empty;
  // Counter-clockwise from east, in steps of 45 degrees, to match the angles of atan2.
  const SpriteId arrows[] = {arrowE, arrowNE, arrowN, arrowNW, arrowW, arrowSW, arrowS, arrowSE};
  float eighths = std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float> / 45;
  // For (1, 0.5) the angle is about 26.6 degrees, or 0.59 eighths. The nearest is 1, and as 0.59
  // lies below it, second is -1: the tries are north-east, east, then north.
  int nearest = base::Round(eighths), second = eighths >= static_cast<float>(nearest) ? 1 : -1;
  // Adding 8 keeps the index from going negative: straight down is -2, which becomes 6, arrowS. If
  // all three pictures are missing, the empty one is returned.
  for (int step : {0, second, -second})
    if (SpriteId arrow = arrows[(nearest + step + 8) % 8]) return arrow;
  return empty;
}

// Nullopt means that tints are switched off, and the caller should keep its own colour.
std::optional<base::Color> TileIndicatorBank::SpellTint(SpellTileEffect effect) const {
  return spellEffectTints.enabled ? std::optional(spellEffectTints.For(effect)) : std::nullopt;
}

std::optional<base::Color> TileIndicatorBank::SpellTint(const core::Spell* spell, bool isCenterTile) const {
  return SpellTint(SpellTileEffects::Classify(spell, isCenterTile));
}

// A tint with alpha 0.5 over a colour with alpha 0.3 gives the tint's red, green and blue at 0.3.
base::Color TileIndicatorBank::Tinted(base::Color color, std::optional<base::Color> tint) {
  return tint ? tint->WithAlpha(color.a) : color;
}

}  // namespace content
