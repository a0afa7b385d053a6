#include "match/playback/pawns/moves.h"

namespace match::playback {

using engine::Seconds;

Sequence Moves::PlayMoveEvents(std::vector<core::MoveEvent> moves) {
  for (const core::MoveEvent& move : moves) {
    co_await Seconds(_stage.settings.delayBetweenMoves);
    if (Object* pawn = _stage.PawnObject(move.PawnId)) pawn->transform().SetPosition(_stage.PlaceOf(move.To));
  }
}

}  // namespace match::playback
