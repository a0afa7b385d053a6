#include "match/input/spell_area.h"

#include "content/board/spell_impact_icons.h"
#include "content/catalogues.h"
#include "core/rules/spell_executor.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

using content::SpellTileEffects, content::TileIndicatorBank;

bool MarkIcons(TileMarks& marks, const AimedSpell& aimed, const core::Tiles& tiles, const GameState& state, int boost) {
  const TileIndicatorBank& bank = content::Get().indicators;
  const GameManager* game = GameManager::Instance();
  auto toWorld = [&](Position tile) { return game->board->grid().GridToWorld(tile).Flat(); };
  auto icons = content::SpellImpactIcons::Build(&bank, &aimed.spell, aimed.from, aimed.target, &tiles, &state, aimed.playerId,
                                                game && game->board ? content::SpellImpactIcons::ToWorld(toWorld) : nullptr);
  if (!icons) return false;
  for (const content::SpellImpactTile& icon : *icons)
    marks.Add(icon.Tile, bank.spellImpactIcons.placement, {.boost = boost, .tint = icon.Color, .sprite = icon.Sprite});
  return true;
}

}  // namespace

core::Tiles PreviewTiles(const core::Spell& spell, core::Tiles tiles, const GameState& state) {
  bool isPull = spell.Type == core::SpellType::Displacement && spell.DisplacementMode == core::DisplacementMode::Pull;
  bool coversBoard = std::max(spell.AreaWidth, spell.AreaHeight) >= std::max(state.Width(), state.Height());
  if (!isPull && !coversBoard) return tiles;
  core::Tiles inside;
  for (Position tile : tiles)
    if (state.IsInBounds(tile)) inside.push_back(tile);
  return inside;
}

void MarkSpellArea(TileMarks& marks, const AimedSpell& aimed, const GameState& state, int boost) {
  const TileIndicatorBank& bank = content::Get().indicators;
  core::Tiles tiles = PreviewTiles(aimed.spell, core::SpellExecutor::GetAffectedTiles(aimed.spell, aimed.from, aimed.target), state);
  if (MarkIcons(marks, aimed, tiles, state, boost)) return;
  const content::TileIndicator& mark = bank.spellAoEPreview ? bank.spellAoEPreview : bank.spellHighlight;
  for (Position tile : tiles) marks.Add(tile, mark, {.boost = boost, .tint = bank.SpellTint(&aimed.spell, tile == aimed.target)});
  auto aura = SpellTileEffects::SummonAuraEffect(aimed.spell);
  if (!aura) return;
  for (Position tile : SpellTileEffects::SummonAuraTiles(aimed.target))
    if (state.IsValidPosition(tile)) marks.Add(tile, mark, {.boost = boost, .tint = bank.SpellTint(*aura)});
}

}  // namespace match
