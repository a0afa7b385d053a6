#pragma once
// The energy that lies on a board.

#include "match/board/pawns/board_pawns.h"

namespace match {

class OrbController;

class EnergyOrbs {
 public:
  EnergyOrbs(Object& board, BoardPawns& pawns, const BoardGrid& grid, const BoardLook& look)
      : _board(board), _pawns(pawns), _grid(grid), _look(look) {}

  void Render(const GameState& state);  // orbs that lay there before don't appear anew
  void Clear();

  OrbController* GetOrbControllerAt(Position tile);
  void RemoveOrbAt(Position tile);
  void SetEnergyVisible(bool visible);
  void SetOrbSortingBehindPawns(bool behind);
  void UpdateOrbValuesForPawn(const Pawn* pawn);      // shows what this pawn would gain; none: what lies there
  void SetPawnTransparentForOrb(const Pawn* pawn);    // if it hides one; none: nobody is

 private:
  struct Orb {
    Position tile;
    Ref<Object> object;
  };
  static constexpr int behindPawns = -3, beforePawns = 2;  // orders relative to a pawn's

  Object& _board;
  BoardPawns& _pawns;
  const BoardGrid& _grid;
  const BoardLook& _look;
  std::vector<Orb> _orbs;
  std::vector<Position> _tilesBefore;  // where players have seen orbs
  std::int64_t _drawnIn = -1;          // a frame
  int _order = behindPawns;
  Name _transparentPawnId;
};

// All layers keep their order among themselves, and the lowest takes this one.
void SortOrb(Object& orb, int order);

}  // namespace match
