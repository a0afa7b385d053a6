#include "content/board/tile_indicators.h"

#include <numbers>

#include "base/maths.h"

namespace content {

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
  auto found = std::ranges::find_if(states, [type](const auto& state) { return state.type == type && state.sprite; });
  return found == states.end() ? nullptr : &*found;
}

SpriteId SpellImpactIconSet::Arrow(base::Vec2 direction) const {
  if (direction.x * direction.x + direction.y * direction.y < 0.000001f) return empty;
  const SpriteId arrows[] = {arrowE, arrowNE, arrowN, arrowNW, arrowW, arrowSW, arrowS, arrowSE};
  float eighths = std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float> / 45;
  int nearest = base::Round(eighths), second = eighths >= static_cast<float>(nearest) ? 1 : -1;
  for (int step : {0, second, -second})
    if (SpriteId arrow = arrows[(nearest + step + 8) % 8]) return arrow;
  return empty;
}

std::optional<base::Color> TileIndicatorBank::SpellTint(SpellTileEffect effect) const {
  return spellEffectTints.enabled ? std::optional(spellEffectTints.For(effect)) : std::nullopt;
}

std::optional<base::Color> TileIndicatorBank::SpellTint(const core::Spell* spell, bool isCenterTile) const {
  return SpellTint(SpellTileEffects::Classify(spell, isCenterTile));
}

base::Color TileIndicatorBank::Tinted(base::Color color, std::optional<base::Color> tint) {
  return tint ? tint->WithAlpha(color.a) : color;
}

}  // namespace content
