#include "core/ai/opponent_knowledge.h"

namespace core {
namespace {

bool IsHiddenFrom(base::Name aiPlayerId, const Pawn& pawn) {
  return pawn.IsAlive && pawn.PlayerId != aiPlayerId && pawn.HasEffect(StatusEffectType::Invisibility);
}

}  // namespace

void OpponentKnowledge::InitAILastKnownPositions(const GameState& state) {
  _lastKnownPositions.clear();
  for (const Pawn& pawn : state.LivingPawns()) _lastKnownPositions[pawn.Id] = pawn.Position;
}

void OpponentKnowledge::UpdateAILastKnownPositions(const GameState& newState, base::Name aiPlayerId) {
  for (const Pawn& pawn : newState.Pawns) {
    if (!pawn.IsAlive) _lastKnownPositions.Remove(pawn.Id);
    else if (!IsHiddenFrom(aiPlayerId, pawn)) _lastKnownPositions[pawn.Id] = pawn.Position;
  }
}

GameState OpponentKnowledge::FilterStateForAI(const GameState& state, base::Name aiPlayerId) const {
  GameState seen = state;
  for (Pawn& pawn : seen.Pawns)
    if (IsHiddenFrom(aiPlayerId, pawn))
      if (const Position* last = _lastKnownPositions.Find(pawn.Id)) pawn.Position = *last;
  return seen;
}

PlayerActions OpponentKnowledge::FilterActionsForAI(const PlayerActions& plan, const GameState& state) {
  PlayerActions seen = plan;
  std::erase_if(seen.Actions, [&state](const GameAction& action) {
    const Pawn* pawn = state.FindPawn(action.PawnId);
    return pawn && pawn->HasEffect(StatusEffectType::Invisibility);
  });
  return seen;
}

}  // namespace core
