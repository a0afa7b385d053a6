#pragma once
// Marks that bombers leave on tiles, in the colours of those who left them there.

#include "match/board/board_grid.h"
#include "match/board/board_sides.h"

namespace match {

class BombMarks {
 public:
  BombMarks(Component& board, const BoardGrid& grid, const BoardSides& sides)
      : _board(board), _grid(grid), _sides(sides) {}

  Name BombMarkPerspectivePlayerId;  // whose marks count as the viewer's own; none: the local player's

  void RenderBombMarks(const GameState& state);  // brings them in line with it

  Object* ShowBombMark(Name ownerPawnId, Position tile, float fadeInSeconds);
  void RemoveBombMark(Name ownerPawnId, Position tile, float fadeOutSeconds);
  void ClearBombMarks();
  bool HasBombMark(Name ownerPawnId, Position tile) const;
  bool HasLocalBombMarkAt(Position tile) const;
  void SetBombMarkForced(Position tile, bool forced);  // lit, whosever it is
  void SetBombMarkHighlight(bool on);                  // lights the viewer's own

 private:
  struct Mark {
    Position tile;
    Ref<Object> object;
    std::vector<Name> owners;
    std::string_view animation;  // as wanted, though another one may play for it
    bool isForced = false;
  };
  const Mark* Find(Position tile) const;
  Mark* Find(Position tile) { return const_cast<Mark*>(std::as_const(*this).Find(tile)); }
  bool IsOnViewersSide(Name ownerPawnId) const;
  bool IsMine(Name ownerPawnId) const;
  void Refresh(Mark& mark);
  void Play(Mark& mark, std::string_view animation);

  Component& _board;
  const BoardGrid& _grid;
  const BoardSides& _sides;
  std::vector<Mark> _marks;
  std::vector<std::string_view> _missing;  // animations that were reported
  bool _isHighlighted = false, _hasToldOn = false, _hasToldOff = false;
};

}  // namespace match
