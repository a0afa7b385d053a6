#pragma once
// The status effects that a board shows on its pawns, kept in step with a turn as it is played.

#include "match/board/pawns/board_pawns.h"

namespace match {

class PawnEffectDisplay;

class PawnEffects {
 public:
  PawnEffects(BoardPawns& pawns, const PawnMaker& maker) : _pawns(pawns), _maker(maker) {}

  void DecrementPawnShield(Name pawnId);
  void EndShieldsOfTurn();  // those of spells; what strikes after that goes through
  void ShowStatusEffectOnPawn(Name pawnId, StatusEffectType type, int value, int duration, Name sourceSpellId);
  void PlayEffectExpireAnimation(Name pawnId, StatusEffectType type);
  void ClearEffectFromAllPawns(StatusEffectType type);
  void ClearPredatorMarksOfDeadJoel(Name markerPawnId);

  void RefreshEffectDisplay(Name pawnId);
  void RefreshAllEffectDisplays();
  void RefreshPawnCristalAnimation(Name pawnId);

  // Badges step behind the animations on their tile for a while.
  void DuckEffectDisplaysAt(Position tile, float seconds);
  void DuckEffectDisplayForPawn(Name pawnId, float seconds);

 private:
  void LowerShield(BoardPawn& pawn, int left);

  BoardPawns& _pawns;
  const PawnMaker& _maker;
};

PawnEffectDisplay* EffectDisplayOf(const BoardPawn& pawn);

}  // namespace match
