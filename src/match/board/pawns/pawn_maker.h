#pragma once
// Puts together the object that shows a pawn: its figure, a ring, an aura, badges and a name.

#include "match/board/board_grid.h"
#include "match/board/board_sides.h"
#include "match/common.h"

namespace content {
struct PawnSO;
}

namespace match {

class PawnMaker {
 public:
  PawnMaker(Object& board, const BoardGrid& grid, const BoardSides& sides, const BoardLook& look)
      : _board(board), _grid(grid), _sides(sides), _look(look) {}

  // Shows pawns at another level than their own; nothing for those that keep it.
  std::function<std::optional<EvolutionLevel>(const Pawn&)> VisualLevelOverride;

  Object& CreatePawnObject(const Pawn& pawn, Position tile, FacingDirection facing) const;
  void Sort(Object& pawnObject, Position tile) const;  // all its parts
  void UpdateZombieAura(Object& pawnObject, const Pawn& pawn, Position tile) const;

 private:
  Object& MakeBody(const Pawn& pawn, const content::PawnSO* champion, Vec3 place, FacingDirection facing) const;
  Object& MakePlaceholder(const Pawn& pawn) const;
  void AddRing(Object& body, const Pawn& pawn) const;
  void AddEvolutionIndicator(Object& body, EvolutionLevel level) const;
  void AddBadges(Object& body, const Pawn& pawn) const;
  void AddName(Object& body, const Pawn& pawn, const content::PawnSO* champion) const;

  Object& _board;
  const BoardGrid& _grid;
  const BoardSides& _sides;
  const BoardLook& _look;
};

// The ring and the evolution aura of a pawn's object; none without one.
Object* RingOf(const Object& pawnObject);
void SetRenderersOrder(Object* part, int order);
void Tint(Object& pawnObject, Color color);  // its skeleton, else all its sprites
void SetPawnAlpha(Object* pawnObject, float alpha);

// On the object of every pawn and ghost: leads from what is pointed at to the pawn.
struct PawnIdentifier : Component {
  Name PawnId;
  bool IsGhost = false;  // of a planned action
  FIELDS(PawnIdentifier, PawnId, IsGhost)
};

}  // namespace match
