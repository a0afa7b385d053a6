#pragma once
// The pawns that stand on a board, each shown by one object. An object can neither turn nor evolve: another one takes
// its place, so callers look it up again by the pawn's id.

#include <span>

#include "match/board/board_grid.h"
#include "match/board/board_sides.h"

namespace match {

class PawnMaker;

struct BoardPawn {
  Pawn data;  // as it is shown: the turn's animation changes this copy step by step
  Ref<Object> object;
  FacingDirection facing = FacingDirection::South;
  std::optional<Position> plannedTile;  // where it stands already, though it only plans to go there
  Color tint;

  Position Tile() const { return plannedTile.value_or(data.Position); }
};

class BoardPawns {
 public:
  BoardPawns(const PawnMaker& maker, const BoardSides& sides);

  void Render(const GameState& state);
  void Clear();

  // Whatever an operation is asked to do to a pawn that isn't here, it leaves undone.
  std::span<BoardPawn> All() { return _pawns; }
  BoardPawn* Find(Name pawnId);
  Object* GetPawnObject(Name pawnId);

  // --- objects that come and go ---
  Object& SpawnPawnAtPosition(const Pawn& pawn, Position tile);
  void Remove(Name pawnId);
  void RefreshPawnVisual(Name pawnId, EvolutionLevel level);
  void UpdatePawnFacing(Name pawnId, FacingDirection facing);
  void ResetPawnFacing(Name pawnId);
  base::Event<const BoardPawn&> replaced;  // another object stands for the pawn

  // --- planned moves ---
  void ShowAt(Name pawnId, Position tile, FacingDirection facing);
  void PutBack(Name pawnId);
  void PutAllBack();  // and forgets their tints

  // --- while a turn is played: the caller moves the object ---
  void UpdatePawnPosition(Name pawnId, Position tile);
  void UpdatePawnSortingOrder(Name pawnId, Position tile);

  // --- looks ---
  void TintPawn(Name pawnId, Color color);  // white: none
  void ResetPawnTint(Name pawnId) { TintPawn(pawnId, {}); }
  void SetAllVisible(bool visible);
  void SetPlayerPawnsVisible(Name playerId, bool visible, bool withoutKings);

  // --- questions ---
  FacingDirection GetPawnFacing(Name pawnId);
  bool IsPawnKing(Name pawnId);
  bool ArePawnsEnemies(Name a, Name b);
  struct PawnOnTile {
    Name pawnId;
    Position tile;
    Ref<Object> object;
  };
  std::vector<PawnOnTile> GetPawnIdsAtPositions(std::span<const Position> tiles, Name excludedPlayer = {});
  std::vector<PawnOnTile> GetPlayerNonKingPawns(Name playerId);
  Object* GetKingObject(Name playerId);
  std::optional<Position> GetKingPosition(Name playerId);
  std::optional<Position> GetNearestEnemyKingPosition(Name playerId, Position from);

 private:
  // What the new object takes over from the one before.
  enum Kept : unsigned { Scale = 1, Motion = 2, Tint = 4, Outline = 8 };
  void Replace(BoardPawn& pawn, FacingDirection facing, unsigned kept);

  const PawnMaker& _maker;
  const BoardSides& _sides;
  std::vector<BoardPawn> _pawns;
};

}  // namespace match
