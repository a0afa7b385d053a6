#pragma once
// What the selected pawn can do, as marks on the tiles.

#include "match/board/planning_input.h"
#include "match/orchestration/planning/tile_marks.h"

namespace match {

class OwnPlan;

class SelectionMarks {
 public:
  explicit SelectionMarks(PlanningInput& input) : _input(input) {}

  void ShowSelected(const Pawn& pawn);
  void ShowMoves(const Pawn& pawn);
  void ShowRange(const Pawn& pawn, const core::Spell& spell);
  void ShowRevivals(const Pawn& reviver);
  void Refresh();  // for the current state of the input
  void Clear();

  // Of a spell that is only pointed at, in the place of the moves.
  void ShowRangeHover(const Pawn& pawn, const core::Spell& spell);
  void ClearRangeHover();

  TileMarks range;     // of the spell that is aimed
  TileMarks revivals;  // where the fallen may return

 private:
  void MarkRange(TileMarks& marks, const Pawn& pawn, const core::Spell& spell, bool isAimed);
  void ShowForcedTile();

  PlanningInput& _input;
  TileMarks _selected, _moves, _rangeHover;
};

}  // namespace match
