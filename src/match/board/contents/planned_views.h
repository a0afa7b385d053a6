#pragma once
// What the player's plan will do, before anything is sent. A pawn that plans to move stands on its target already, and
// a pale ghost stays where it comes from; spells, revivals and summons have marks and ghosts on their tiles.

#include <span>

#include "match/board/contents/tile_indicators.h"
#include "match/board/pawns/board_pawns.h"

namespace match {

struct PlannedMove {
  Name pawnId;
  Position from, to;
  Ref<Object> ghost, indicator;
};
struct PlannedSpell {
  Name pawnId, spellId;
  Position target;
  Ref<Object> indicator;
};
struct PlannedArrival {  // of a revived or summoned pawn
  Name pawnId;
  Position tile;
  Ref<Object> ghost, indicator;
};

class PlannedViews {
 public:
  static constexpr Color DimmedColor{0.867f, 0.867f, 0.867f, 0.75f};

  PlannedViews(BoardPawns& pawns, const PawnMaker& maker, TileIndicators& tiles, const BoardSides& sides);

  void CreateGhostPawn(const Pawn& pawn, Position target);
  void DestroyGhostPawn(Name pawnId);
  void CreateSpellIndicator(Name pawnId, Position target, Name spellId = {});
  void DestroySpellIndicator(Name pawnId);  // all of the pawn's
  void DestroySpellIndicator(Name pawnId, Name spellId);
  void CreateReviveGhostPawn(const Pawn& pawn, Position target, bool isLyeGaiaRevive = false);
  void DestroyReviveGhost(Name pawnId);
  void CreateSummonPreview(const Pawn& summon, Position target);
  void DestroySummonPreview(Name summonPawnId);
  void CreateSummonGhost(Name summonPawnId);  // pales a summon that stands here
  void DestroySummonGhost(Name summonPawnId);

  void HighlightPawnIndicators(Name pawnId);
  void DimPawnIndicators(Name pawnId);
  void DimAllIndicators();
  void SetUncertain(Name pawnId, bool isUncertain);  // paler: nobody has confirmed this plan yet

  void Clear();              // all of it; pawns stay where they are
  void ResetForResolution(); // and goes back to where it comes from

  std::span<const PlannedMove> Moves() const { return _moves; }
  std::span<const PlannedSpell> Spells() const { return _spells; }
  std::span<const PlannedArrival> Revives() const { return _revives; }
  std::span<const PlannedArrival> Summons() const { return _summons; }
  bool HasPlanOf(Name pawnId) const;
  // Whose plan begins, ends or strikes there, in this order. No id: nobody's.
  Name GetPawnIdForActionPosition(Position tile) const;

 private:
  Object& MakeGhost(const Pawn& pawn, Position tile, Color tint) const;
  void SetIndicatorTint(Name pawnId, Color color);

  BoardPawns& _pawns;
  const PawnMaker& _maker;
  TileIndicators& _tiles;
  const BoardSides& _sides;
  std::vector<PlannedMove> _moves;
  std::vector<PlannedSpell> _spells;
  std::vector<PlannedArrival> _revives, _summons;
  std::vector<Name> _summonGhosts;
  std::vector<Name> _uncertain;
};

}  // namespace match
