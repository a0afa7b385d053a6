#pragma once
// What the pawns of a board do.

#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_figure.h"

namespace match {

class PawnAnimations {
 public:
  explicit PawnAnimations(BoardPawns& pawns) : _pawns(pawns) {}

  // Whether it started. What doesn't loop is followed by the idle animation.
  bool PlayPawnStateAnimation(Name pawnId, PawnStateAnim state, bool loop = false, float timeScale = 1);
  void StopPawnStateAnimation(Name pawnId, PawnStateAnim state);  // if that is what it plays
  bool PlayPawnSpellAnimation(Name pawnId, std::string_view animation);
  void ReturnPawnToIdle(Name pawnId);

  void SetPawnInvisible(Name pawnId);
  void SetPawnVisible(Name pawnId);

  void PlaySpecialAnimations();  // of all
  bool PlayVictoryUnlessPlaying(Name pawnId);
  void PlayVictoryForEnemiesOfKing(Name kingPawnId);
  void PlayKillVictory(Name killerPawnId);  // of its summoner, too

 private:
  PawnFigure FigureOf(Name pawnId) { return PawnFigure(_pawns.GetPawnObject(pawnId)); }
  BoardPawns& _pawns;
};

}  // namespace match
