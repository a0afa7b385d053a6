/*
 * Marks the tiles that a spell would affect, and hides the range marks beneath them where impact
 * icons are usable. Aim follows the pointer and redraws when the tile changes, while ShowOnSelf
 * and ShowPassiveAura draw on request. Each of the three clears the former preview before it
 * draws, so two never mix in _area.
 */
#include "match/input/spell_preview.h"

#include "content/catalogues.h"
#include "match/input/spell_area.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/playback/effects/auras.h"

namespace match {

void SpellPreview::Aim(Position tile) {
  const Pawn* caster = _input.SelectedPawn();
  const core::Spell* spell = _input.CurrentState == InputState::SpellTargeting ? _input.SelectedSpell() : nullptr;
  if (!spell) {
    // An aura and a leftover aim both lie in _area; _showsAura tells them apart, so that the aura
    // stays.
    if (!_showsAura && !_area.IsEmpty()) Clear();
    return;
  }
  if (_aimedAt == tile) return;
  Clear();
  // Remembered even where the spell may not target the tile, so an unfit tile is tested once and
  // not again each frame.
  _aimedAt = tile;
  if (OwnPlan(GameManager::Instance()).MayTarget(*caster, *spell, tile)) Show(*caster, *spell, tile);
}

void SpellPreview::Show(const Pawn& caster, const core::Spell& spell, Position target) {
  const GameState& state = *GameManager::Instance().CurrentState();
  core::Forecast forecast = OwnPlan(GameManager::Instance())
                                .ForeseeWith({.Type = core::ActionType::CastSpell,
                                              .PawnId = caster.Id,
                                              .TargetPosition = target,
                                              .SpellId = spell.Id});
  MarkSpellArea(_area, AimedSpell::In(forecast, spell, caster, target), state, 1);
  if (!content::Get().indicators.spellImpactIcons.Usable()) return;
  for (int x = 0; x < state.Width(); ++x)
    for (int y = 0; y < state.Height(); ++y)
      if (_area.Has({x, y})) _range.Hide({x, y});
}

void SpellPreview::ShowOnSelf(const Pawn& pawn, const core::Spell& spell) {
  Clear();
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  Show(pawn, spell, OwnPlan(game).TileOf(pawn));
}

void SpellPreview::ShowPassiveAura(const Pawn& pawn, const core::Spell& spell) {
  Clear();
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  const content::TileIndicatorBank& bank = content::Get().indicators;
  // The marks are tried in order, from the aura's own to the plain highlight.
  const content::TileIndicator* mark = &bank.passiveAuraPreview;
  if (!*mark) mark = &bank.spellAoEPreview;
  if (!*mark) mark = &bank.spellHighlight;
  // Laid around where the forecast has the pawn end, not where it stands now.
  for (Position tile : playback::GetPassiveAuraTiles(spell, OwnPlan(game).Foresee().EndsOn(pawn)))
    _area.Add(tile, *mark);
  _showsAura = true;
}

void SpellPreview::Clear() {
  _area.Clear();
  _range.SetVisible(true);
  _aimedAt.reset();
  _showsAura = false;
}

}  // namespace match
