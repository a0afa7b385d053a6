/*
 * Plays animations on pawns named by id, looking up the figure anew for each call because its
 * object may have been replaced. State animations, spells and idles go straight to the figure; the
 * victory functions first choose who cheers and then share PlayVictoryUnlessPlaying.
 */
#include "match/board/pawns/pawn_animations.h"

#include "base/log.h"
#include "base/text.h"

namespace match {

bool PawnAnimations::PlayPawnStateAnimation(Name pawnId, PawnStateAnim state, bool loop, float timeScale) {
  return FigureOf(pawnId).PlayState(state, loop, timeScale);
}

void PawnAnimations::StopPawnStateAnimation(Name pawnId, PawnStateAnim state) {
  // Only a pawn still in that state goes idle, so an animation begun since then isn't cut off.
  if (PawnFigure figure = FigureOf(pawnId); figure.IsInState(state)) figure.ReturnToIdle();
}

bool PawnAnimations::PlayPawnSpellAnimation(Name pawnId, std::string_view animation) {
  PawnFigure figure = FigureOf(pawnId);
  // No name or no skeleton is quietly answered with false; the warning is for a name that the
  // figure can't play.
  if (animation.empty() || !figure.Skeleton()) return false;
  bool isPlaying = figure.PlayOnce(animation);
  if (!isPlaying)
    base::LogWarning("[PlayPawnSpellAnimation] '" + std::string(animation) + "' not found on " + pawnId.String());
  return isPlaying;
}

void PawnAnimations::ReturnPawnToIdle(Name pawnId) { FigureOf(pawnId).ReturnToIdle(); }
void PawnAnimations::SetPawnInvisible(Name pawnId) { FigureOf(pawnId).ShowInvisibleIdle(_pawns.GetPawnFacing(pawnId)); }

void PawnAnimations::SetPawnVisible(Name pawnId) {
  if (!_pawns.GetPawnObject(pawnId))
    return base::LogInfo(base::Format("[SetPawnVisible] Pawn {0} NOT found in _pawnObjects", pawnId.Text()));
  FacingDirection facing = _pawns.GetPawnFacing(pawnId);
  base::LogInfo(base::Format("[SetPawnVisible] {0} -> idle_{1}", pawnId.Text(), base::NameOf(facing)));
  FigureOf(pawnId).ShowIdle(facing);
}

void PawnAnimations::PlaySpecialAnimations() {
  for (const BoardPawn& pawn : _pawns.All())
    if (pawn.data.IsAlive) PlayPawnStateAnimation(pawn.data.Id, PawnStateAnim::Special);
}

bool PawnAnimations::PlayVictoryUnlessPlaying(Name pawnId) {
  // Any animation with "victory" in its name counts, in upper or lower case, so a second call
  // doesn't start the cheering over.
  if (base::Upper(FigureOf(pawnId).Playing()).find("VICTORY") != std::string::npos) return false;
  return PlayPawnStateAnimation(pawnId, PawnStateAnim::Victory);
}

// The king's entry must still be here: once it is removed, nobody counts as its enemy and nobody
// cheers.
void PawnAnimations::PlayVictoryForEnemiesOfKing(Name kingPawnId) {
  for (const BoardPawn& pawn : _pawns.All())
    if (pawn.data.IsAlive && _pawns.ArePawnsEnemies(pawn.data.Id, kingPawnId)) PlayVictoryUnlessPlaying(pawn.data.Id);
}

void PawnAnimations::PlayKillVictory(Name killerPawnId) {
  PlayVictoryUnlessPlaying(killerPawnId);
  const BoardPawn* killer = _pawns.Find(killerPawnId);
  // For a summoned killer its summoner cheers too, if it is still on the board and alive.
  if (!killer || !killer->data.IsSummon || !killer->data.SummonOwnerPawnId) return;
  const BoardPawn* summoner = _pawns.Find(*killer->data.SummonOwnerPawnId);
  if (summoner && summoner->data.IsAlive) PlayVictoryUnlessPlaying(summoner->data.Id);
}

}  // namespace match
