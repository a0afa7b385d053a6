/*
 * Draws what the selected pawn can do as groups of tile marks, one group for each purpose, so that
 * one can be cleared or hidden without the others. Refresh clears them all and rebuilds what the
 * input's state calls for. The range of a spell that is merely pointed at lies in a group of its
 * own and hides the moves until ClearRangeHover shows them again. Tiles are judged by the player's
 * own plan, not just by the current state.
 */
#include "match/input/selection_marks.h"

#include "content/catalogues.h"
#include "core/rules/path_finder.h"
#include "core/rules/spell_executor.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"

namespace match {
namespace {

const content::TileIndicatorBank& Bank() { return content::Get().indicators; }

// A cast at the limit moves one of the summons that are there, so their tiles are free for it.
core::TileSet TilesClosedToSummons(const OwnPlan& plan, const Pawn& caster, const core::Spell& spell) {
  // Other spells close no tiles here. With a limit of 2 and two summons standing, both of their
  // tiles stay open; with only one standing the list is emptied, and its tile is closed like any
  // other occupied one.
  if (spell.Type != core::SpellType::Summon || !spell.SummonPawnId) return {};
  std::vector<Name> summons;
  for (const Pawn& pawn : plan.state().LivingPawns())
    if (core::SpellExecutor::IsSummonOf(pawn, caster.PlayerId, spell)) summons.push_back(pawn.Id);
  if (static_cast<int>(summons.size()) < core::SpellExecutor::MaxSummonsOfType(&caster)) summons.clear();
  summons.push_back(caster.Id);  // what he has planned to call gives way to this cast
  return plan.OccupiedTiles(summons);
}

}  // namespace

void SelectionMarks::ShowSelected(const Pawn& pawn) { _selected.Add(pawn.Position, Bank().selectedHighlight); }

void SelectionMarks::ShowMoves(const Pawn& pawn) {
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  const Name moving[] = {pawn.Id};
  core::TileSet occupied = OwnPlan(game).OccupiedTiles(moving);
  // The forced tile is left out because ShowForcedTile gives it a mark of its own, even if it
  // isn't among the moves. Occupied tiles get the blocked look only if the bank has one.
  for (Position tile : core::PathFinder::GetMoveTiles(*game.CurrentState(), pawn))
    if (tile != _input.ForcedTargetTile)
      _moves.Add(tile, occupied.Contains(tile) && Bank().moveBlocked ? Bank().moveBlocked : Bank().moveHighlight);
  ShowForcedTile();
}

// Takes the first look that the bank has filled in. The mark goes into the group of the selected
// pawn, so it stays visible when ShowRangeHover hides the moves.
void SelectionMarks::ShowForcedTile() {
  if (!_input.ForcedTargetTile) return;
  const content::TileIndicator* mark = &Bank().forcedTargetHighlight;
  if (!*mark) mark = &Bank().goalHighlight;
  if (!*mark) mark = &Bank().selectedHighlight;
  _selected.Add(*_input.ForcedTargetTile, *mark, {.boost = 2});
}

void SelectionMarks::ShowRange(const Pawn& pawn, const core::Spell& spell) {
  MarkRange(range, pawn, spell, true);
  ShowForcedTile();
}

// Tests every tile of the board against the plan. When aimed, the forced tile is skipped, since
// ShowRange marks it separately; a hover marks it like the rest.
void SelectionMarks::MarkRange(TileMarks& marks, const Pawn& pawn, const core::Spell& spell, bool isAimed) {
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  OwnPlan plan(game);
  core::TileSet closed = TilesClosedToSummons(plan, pawn, spell);
  for (int x = 0; x < plan.state().Width(); ++x)
    for (int y = 0; y < plan.state().Height(); ++y) {
      Position tile{x, y};
      if (plan.MayTarget(pawn, spell, tile) && !closed.Contains(tile) &&
          !(isAimed && tile == _input.ForcedTargetTile) &&
          !core::ActionValidator::IsRepeatedDelayedTarget(plan.state(), pawn.Id, spell, tile))
        marks.Add(tile, Bank().spellHighlight);
    }
}

// RevivePlanning snaps touches to the tiles collected here, so they are more than decoration. The
// offers depend on the reviveTargetId of the input. The special look needs a reviver who isn't a
// king and can resurrect now; otherwise the choice falls to the common revive look, then to that
// of moves.
void SelectionMarks::ShowRevivals(const Pawn& reviver) {
  revivals.Clear();
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  const content::TileIndicator* mark = &Bank().lyeGaiaReviveHighlight;
  if (reviver.IsKing || !reviver.CanResurrectNow() || !*mark) mark = &Bank().reviveHighlight;
  if (!*mark) mark = &Bank().moveHighlight;
  for (const OwnPlan::Revival& revival : OwnPlan(game).Revivals(reviver, _input.reviveTargetId))
    revivals.Add(revival.tile, *mark);
}

void SelectionMarks::ShowRangeHover(const Pawn& pawn, const core::Spell& spell) {
  // Cleared before the early return, so that moving on to a spell without a hover range also
  // brings the moves back.
  ClearRangeHover();
  bool isAimed = _input.CurrentState == InputState::SpellTargeting && _input.selectedSpellId == spell.Id;
  if (spell.SelfTarget || spell.IsPassive || isAimed) return;
  MarkRange(_rangeHover, pawn, spell, false);
  _moves.SetVisible(false);
}

void SelectionMarks::ClearRangeHover() {
  _rangeHover.Clear();
  _moves.SetVisible(true);
}

void SelectionMarks::Refresh() {
  Clear();
  const Pawn* pawn = _input.SelectedPawn();
  if (!pawn) return;
  ShowSelected(*pawn);
  const core::Spell* spell = _input.SelectedSpell();
  bool isTargeting = _input.CurrentState == InputState::SpellTargeting;
  // Targeting without a spell falls back to the moves, which also guarantees that the next branch
  // has a spell to read. A self-targeted spell leaves just the pawn's own mark.
  if (_input.CurrentState == InputState::PawnSelected || (isTargeting && !spell)) ShowMoves(*pawn);
  else if (isTargeting && !spell->SelfTarget) ShowRange(*pawn, *spell);
  else if (_input.CurrentState == InputState::ReviveTileTargeting) ShowRevivals(*pawn);
}

void SelectionMarks::Clear() {
  for (TileMarks* marks : {&_selected, &_moves, &range, &revivals, &_rangeHover}) marks->Clear();
}

}  // namespace match
