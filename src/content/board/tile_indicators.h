#pragma once
// The marks on a board's tiles: where a pawn may go, what a spell will do there.

#include <array>
#include <optional>
#include <vector>

#include "base/vector.h"
#include "content/asset_ids.h"
#include "core/model/position.h"
#include "core/model/spell.h"

namespace content {

// What a spell does on a tile, in one word.
enum class SpellTileEffect { Neutral, Damage, Control, Support, Displacement };
ENUM(SpellTileEffect, Neutral, Damage, Control, Support, Displacement)

struct SpellTileEffects {
  static std::optional<SpellTileEffect> FromEffect(core::OptionalEffect effect);
  static SpellTileEffect Classify(const core::Spell* spell, bool isCenterTile);
  static std::optional<SpellTileEffect> SummonAuraEffect(const core::Spell& spell);
  static std::array<core::Position, 8> SummonAuraTiles(core::Position centre);
};

struct TileIndicator {
  SpriteId sprite;  // without one there is no such mark
  base::Color color{1, 1, 1, 0.5f};
  int sortingOrder = 900;
  base::Vec2 offset;
  base::Vec2 scale{1, 1};
  FIELDS(TileIndicator, sprite, color, sortingOrder, offset, scale)

  explicit operator bool() const { return !sprite.Empty(); }
};

struct SpellEffectTints {
  bool enabled = true;
  base::Color damage{0.9f, 0.2f, 0.2f, 0.5f};
  base::Color control{0.65f, 0.3f, 0.9f, 0.5f};
  base::Color support{0.25f, 0.8f, 0.45f, 0.5f};
  base::Color displacement{0.25f, 0.65f, 0.95f, 0.5f};
  base::Color neutral{0.75f, 0.75f, 0.75f, 0.45f};
  FIELDS(SpellEffectTints, enabled, damage, control, support, displacement, neutral)

  base::Color For(SpellTileEffect effect) const;
};

struct SpellImpactStateIcon {
  core::StatusEffectType type = core::StatusEffectType::Shield;
  SpriteId sprite;
  base::Color color;
  FIELDS(SpellImpactStateIcon, type, sprite, color)
};

// The small icons that tell, while a spell is aimed, what will happen to whom.
struct SpellImpactIconSet {
  bool enabled = true;
  TileIndicator placement{.color = {}, .sortingOrder = 900};
  SpriteId empty;  // without it there are no icons at all
  SpriteId kill;
  SpriteId jumpE, jumpW;
  base::Color jumpColor{0.3f, 0.95f, 0.55f, 1};
  base::Color displacementColor{0, 0.533f, 0.498f, 1};
  SpriteId summon;
  SpriteId shield;
  SpriteId arrowN, arrowNE, arrowE, arrowSE, arrowS, arrowSW, arrowW, arrowNW;
  std::vector<SpellImpactStateIcon> states;
  int maxTilesOutsideBoard = 3;
  FIELDS(SpellImpactIconSet, enabled, placement, empty, kill, jumpE, jumpW, jumpColor, displacementColor, summon,
         shield, arrowN, arrowNE, arrowE, arrowSE, arrowS, arrowSW, arrowW, arrowNW, states, maxTilesOutsideBoard)

  bool Usable() const { return enabled && empty; }
  const SpellImpactStateIcon* StateIcon(core::StatusEffectType type) const;
  // The nearest of eight directions, or its neighbour if that one has no picture.
  SpriteId Arrow(base::Vec2 screenDirection) const;
};

struct TileIndicatorBank {
  TileIndicator moveHighlight, moveBlocked, spellHighlight, selectedHighlight, enemyMovePreview, enemyMoveIcon;
  TileIndicator spellAoEPreview;
  SpellEffectTints spellEffectTints;
  SpellImpactIconSet spellImpactIcons;
  TileIndicator futureMove, futureSpell, reviveHighlight, lyeGaiaReviveHighlight, passiveAuraPreview;
  TileIndicator auraFreezing, auraCatParalyze, auraDogKill, auraIceQueen, goalHighlight, forcedTargetHighlight;
  FIELDS(TileIndicatorBank, moveHighlight, moveBlocked, spellHighlight, selectedHighlight, enemyMovePreview,
         enemyMoveIcon, spellAoEPreview, spellEffectTints, spellImpactIcons, futureMove, futureSpell, reviveHighlight,
         lyeGaiaReviveHighlight, passiveAuraPreview, auraFreezing, auraCatParalyze, auraDogKill, auraIceQueen,
         goalHighlight, forcedTargetHighlight)

  std::optional<base::Color> SpellTint(SpellTileEffect effect) const;
  std::optional<base::Color> SpellTint(const core::Spell* spell, bool isCenterTile) const;
  static base::Color Tinted(base::Color color, std::optional<base::Color> tint);  // keeps the colour's own alpha
};

}  // namespace content
