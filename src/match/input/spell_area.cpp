/*
 * Works out which tiles a spell would strike and how each is painted. AimedSpell::In settles where
 * the caster acts from and what he aims at, SpellAreaMarks turns that into a list of tiles with
 * looks, and MarkSpellArea sorts these among the pawns and adds them to a group of marks. Icons
 * come first; tinted marks stand in when none can be built.
 */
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

// Works on a copy of the look, so the bank's entry stays unchanged. Without a sprite the look
// keeps its own.
AreaMark Painted(Position tile, content::TileIndicator look, std::optional<Color> tint, content::SpriteId sprite = {}) {
  look.color = TileIndicatorBank::Tinted(look.color, tint);
  if (sprite) look.sprite = sprite;
  return {tile, look};
}

}  // namespace

// A self-targeted spell strikes where the forecast has the caster act from, whatever target was
// passed. The result refers to spell and caster, so both must outlive it.
AimedSpell AimedSpell::In(const core::Forecast& forecast, const core::Spell& spell, const Pawn& caster,
                          Position target) {
  Position from = forecast.ActsFrom(caster);
  return {spell, caster, from, spell.SelfTarget ? from : target, forecast.CastOf(caster.Id)};
}

core::Tiles PreviewTiles(const core::Tiles& tiles, Position target, const GameState& state) {
  core::Tiles there;
  for (Position tile : tiles)
    if (state.IsValidPosition(tile) || tile == target) there.push_back(tile);
  return there;
}

std::vector<AreaMark> SpellAreaMarks(const AimedSpell& aimed, const GameState& state, const BoardGrid* grid) {
  const TileIndicatorBank& bank = content::Get().indicators;
  const core::Spell& spell = aimed.spell;
  // Reactivated bombs strike where their marks lie in the state, so neither the aim nor the filter
  // for holes applies to them.
  core::Tiles tiles =
      spell.ReactivatesBombMarks
          ? core::SpellExecutor::GetReactivatedTiles(state, aimed.caster)
          : PreviewTiles(core::SpellExecutor::GetAffectedTiles(spell, aimed.from, aimed.target), aimed.target, state);
  content::SpellImpactIcons::ToWorld toWorld;
  if (grid) toWorld = [grid](Position tile) { return grid->GridToWorld(tile).Flat(); };

  std::vector<AreaMark> marks;
  // Icons replace the tinted marks entirely, including those of the aura below.
  if (auto icons = content::SpellImpactIcons::Build(&bank, &spell, aimed.from, aimed.target, &tiles, &state,
                                                    aimed.caster.PlayerId, toWorld, aimed.foreseen)) {
    for (const content::SpellImpactTile& icon : *icons)
      marks.push_back(Painted(icon.Tile, bank.spellImpactIcons.placement, icon.Color, icon.Sprite));
    return marks;
  }
  const content::TileIndicator& look = bank.spellAoEPreview ? bank.spellAoEPreview : bank.spellHighlight;
  for (Position tile : tiles) marks.push_back(Painted(tile, look, bank.SpellTint(&spell, tile == aimed.target)));
  if (auto aura = SpellTileEffects::SummonAuraEffect(spell))
    for (Position tile : SpellTileEffects::SummonAuraTiles(aimed.target))
      if (state.IsValidPosition(tile)) marks.push_back(Painted(tile, look, bank.SpellTint(*aura)));
  return marks;
}

void MarkSpellArea(TileMarks& marks, const AimedSpell& aimed, const GameState& state, int boost) {
  const GameManager& game = GameManager::Instance();
  const BoardGrid* grid = game.board ? &game.board->grid() : nullptr;
  for (AreaMark& mark : SpellAreaMarks(aimed, state, grid)) {
    // A pawn order of 12 on the tile gives the mark 13, with the boost passed separately. Without
    // a board the look keeps its own order.
    if (grid) mark.look.sortingOrder = grid->GetPawnSortingOrder(mark.tile) + 1;  // over the feet of who stands there
    marks.Add(mark.tile, mark.look, {.boost = boost});
  }
}

}  // namespace match
