#pragma once
// Plans the return of a fallen pawn to a tile beside the selected one.

#include "match/board/planning_input.h"

namespace match {

class BoardPointer;
class PawnSelection;
class PlanEditing;
class SelectionMarks;

class RevivePlanning {
 public:
  RevivePlanning(PlanningInput& input, PawnSelection& selection, SelectionMarks& marks, PlanEditing& editing,
                 const BoardPointer& pointer)
      : _input(input), _selection(selection), _marks(marks), _editing(editing), _pointer(pointer) {}

  void Begin(const Pawn& fallen);  // in the place of whom the selected pawn would have revived
  void ReviveAt(Position tile);
  void Cancel();

 private:
  void DropPlannedRevival();
  Position SnapToReviveTile(Position tile) const;  // fingers are thick

  PlanningInput& _input;
  PawnSelection& _selection;
  SelectionMarks& _marks;
  PlanEditing& _editing;
  const BoardPointer& _pointer;
};

}  // namespace match
