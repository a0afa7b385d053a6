#pragma once
// What the board says of the place under the pointer, between clicks.

#include "match/board/planning_input.h"
#include "match/input/board_pointer.h"
#include "match/orchestration/planning/tile_marks.h"

namespace match {

struct ActionPreviewIcon;

// In a crowd, whoever stands before the tile that is pointed at grows pale, so that it can be seen who stands there.
class SeeThrough {
 public:
  void LookAt(Position tile, const Pawn* pawn, const PlanningInput& input);  // each frame
  void Clear();

 private:
  struct Pale {
    Name pawnId;
    float alpha = 1;
  };
  std::vector<Pale> _pale;
};

struct BombMarkHover {
  static inline Name SpellHoverPawnId;  // whose spell that uses bomb marks is pointed at, on its button
};

class HoverFeedback {
 public:
  HoverFeedback(PlanningInput& input, const BoardPointer& pointer) : _input(input), _pointer(pointer) {}

  void Look(bool marksTile);  // each frame with a pointer
  void TurnSelectedPawn();    // towards the pointer
  void ForgetFacing() { _facedTile.reset(); }
  void ClearTooltip();
  void Leave();               // each frame on which the pointer is over a button or panel
  void LookAway();            // each frame without a pointer: nobody is in its way
  void Clear();               // nothing is pointed at

  void ShowEnemyMovementPreview(const Pawn* pawn);  // none clears it
  void ClearEnemyMovementPreview();

 private:
  void HoverPawn(const Pawn* pawn);
  void LightBombMarks();
  void ShowTooltip();
  void MarkTile(Position tile);

  PlanningInput& _input;
  const BoardPointer& _pointer;
  Ref<ActionPreviewIcon> _icon;
  std::string _tooltip;  // name and description that are shown
  TileMarks _tile, _enemyMoves;
  SeeThrough _seeThrough;
  Name _enemyPawnId;
  std::optional<Position> _facedTile;
};

}  // namespace match
