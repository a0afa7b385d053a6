/*
 * Keeps one remembered position for a pawn id and swaps it in for the true one when a board is
 * shown to a computer player. An invisible enemy thus seems to stand where it was last noted.
 */
#include "match/orchestration/solo/opponent_knowledge.h"

namespace match {
namespace {

bool IsHiddenFrom(Name aiPlayerId, const Pawn& pawn) {
  return pawn.IsAlive && pawn.PlayerId != aiPlayerId && pawn.HasEffect(StatusEffectType::Invisibility);
}

}  // namespace

void OpponentKnowledge::InitAILastKnownPositions(const GameState& state) {
  _lastKnownPositions.clear();
  for (const Pawn& pawn : state.LivingPawns()) _lastKnownPositions[pawn.Id] = pawn.Position;
}

void OpponentKnowledge::UpdateAILastKnownPositions(const GameState& newState, Name aiPlayerId) {
  for (const Pawn& pawn : newState.Pawns) {
    // A dead pawn loses its entry, while a hidden one keeps its older entry untouched.
    if (!pawn.IsAlive) _lastKnownPositions.Remove(pawn.Id);
    else if (!IsHiddenFrom(aiPlayerId, pawn)) _lastKnownPositions[pawn.Id] = pawn.Position;
  }
}

GameState OpponentKnowledge::FilterStateForAI(const GameState& state, Name aiPlayerId) const {
  GameState seen = state;
  for (Pawn& pawn : seen.Pawns)
    if (IsHiddenFrom(aiPlayerId, pawn))
      if (const Position* last = _lastKnownPositions.Find(pawn.Id)) pawn.Position = *last;
  return seen;
}

}  // namespace match
