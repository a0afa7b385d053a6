/*
 * Marks cells on the stage's board and remembers the marks in one list. Range, area and move marks
 * all pass through Add, which leaves out cells the stage does not show, and they stay until Clear
 * removes them together.
 */
#include "features/spell_demo/preview_indicators.h"

#include "content/catalogues.h"
#include "match/board/contents/tile_indicators.h"
#include "match/input/spell_area.h"

namespace features {

using core::Position;

void PreviewIndicators::Add(Position cell, const content::TileIndicator& look) {
  Object* mark = _stage.Shows(cell) ? _stage.board().tiles().SpawnTileIndicator(cell, look) : nullptr;
  if (!mark) return;
  mark->Rename("PreviewIndicator");
  _shown.push_back(mark);
}

void PreviewIndicators::Clear() {
  for (Ref<Object> mark : std::exchange(_shown, {})) Destroy(mark);
}

void PreviewIndicators::ShowRange(const core::Spell& spell, Position caster) {
  if (spell.SelfTarget) return;
  // At least distance 1, so the caster's own cell is never marked: MinRange 0 and Range 3 mark
  // distances 1 to 3.
  for (int x = 0; x < _stage.BoardSize(); ++x)
    for (int y = 0; y < _stage.BoardSize(); ++y)
      if (int distance = caster.DistanceTo({x, y}); distance >= std::max(spell.MinRange, 1) && distance <= spell.Range)
        Add({x, y}, content::Get().indicators.spellHighlight);
}

void PreviewIndicators::ShowArea(const core::Spell& spell, const core::Pawn& caster, Position target,
                                 const core::GameState& state) {
  match::AimedSpell aimed{spell, caster.PlayerId, caster.Position, spell.SelfTarget ? caster.Position : target};
  for (match::AreaMark& mark : match::SpellAreaMarks(aimed, state, &_stage.board().grid())) {
    ++mark.look.sortingOrder;  // over the range
    Add(mark.tile, mark.look);
  }
}

// The set is taken by value because the sequence goes on after the caller's statement has ended.
// The closing Clear also removes range and area marks that are still shown.
Sequence PreviewIndicators::ShowMoveChoice(core::TileSet reachable, Position chosen) {
  const content::TileIndicatorBank& bank = content::Get().indicators;
  if (!bank.moveHighlight) co_return;
  for (Position cell : reachable) Add(cell, bank.moveHighlight);
  co_await engine::Seconds(0.9);
  Add(chosen, bank.selectedHighlight);
  co_await engine::Seconds(0.7);
  Clear();
}

}  // namespace features
