#include "core/ai/known_positions.h"

namespace core {
namespace {

bool IsHidden(const Pawn& pawn, base::Name aiPlayerId) {
  return pawn.IsAlive && pawn.PlayerId != aiPlayerId && pawn.HasEffect(StatusEffectType::Invisibility);
}

}  // namespace

KnownPositions::KnownPositions(const GameState& start) {
  for (const Pawn& pawn : start.LivingPawns()) _tiles[pawn.Id.Text()] = pawn.Position;
}

void KnownPositions::Update(const GameState& state, base::Name aiPlayerId) {
  for (const Pawn& pawn : state.Pawns) {
    if (!pawn.IsAlive) _tiles.erase(pawn.Id.Text());
    else if (!IsHidden(pawn, aiPlayerId)) _tiles[pawn.Id.Text()] = pawn.Position;
  }
}

GameState KnownPositions::View(const GameState& state, base::Name aiPlayerId) const {
  GameState view = state;
  for (Pawn& pawn : view.Pawns)
    if (auto seen = _tiles.find(pawn.Id.Text()); IsHidden(pawn, aiPlayerId) && seen != _tiles.end()) pawn.Position = seen->second;
  return view;
}

PlayerActions WithoutInvisible(const PlayerActions& plan, const GameState& state) {
  PlayerActions seen{plan.PlayerId, {}};
  for (const GameAction& action : plan.Actions) {
    const Pawn* pawn = state.FindPawn(action.PawnId);
    if (!pawn || !pawn->HasEffect(StatusEffectType::Invisibility)) seen.Actions.push_back(action);
  }
  return seen;
}

}  // namespace core
