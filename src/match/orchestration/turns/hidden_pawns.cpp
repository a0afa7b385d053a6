/*
 * Remembers the positions that a player's filtered view of a turn leaves out, and writes them back
 * to regain the whole state.
 */
#include "match/orchestration/turns/hidden_pawns.h"

namespace match {

core::TurnResult HiddenPawns::Hide(const core::TurnResult& result, Name playerId, const GameState& before) {
  core::TurnResult view = result.FilterForPlayer(playerId, &before);
  _places = {};
  // Only pawns whose position differs in the view are kept.
  for (const Pawn& pawn : result.NewState.Pawns)
    if (view.NewState.RequirePawn(pawn.Id).Position != pawn.Position) _places[pawn.Id] = pawn.Position;
  return view;
}

GameState HiddenPawns::PutBack(const GameState& view) const {
  GameState whole = view;
  // A pawn that has a position in the view keeps it.
  for (const auto& [pawnId, place] : _places)
    if (Pawn* pawn = whole.FindPawn(pawnId); pawn && pawn->Position.IsNone()) pawn->Position = place;
  return whole;
}

}  // namespace match
