#pragma once
// Who stands before whom on the screen. A king shines through those that hide him, and where a pawn's feet are hidden
// its badges hang beside its head.

#include "match/board/pawns/board_pawns.h"

namespace match {

class Overlaps {
 public:
  Overlaps(BoardPawns& pawns, const BoardGrid& grid) : _pawns(pawns), _grid(grid) {}
  void Follow();  // once a frame: pawns walk

 private:
  struct Figure {
    const Object* object;
    Vec2 place;
    bool operator==(const Figure&) const = default;
  };
  void Arrange();

  BoardPawns& _pawns;
  const BoardGrid& _grid;
  std::vector<Figure> _figures, _figuresBefore;
};

// Adds the pale copy of a figure by which it shines through others.
void ShowThroughOthers(Object& pawnObject);

}  // namespace match
