/*
 * Shows a hidden pawn giving itself away, with a sound, an expiring invisibility effect and a lit
 * tile. A pawn with no object is first put on the board from the state before the turn, because
 * the later steps look it up there. The event takes half a second whether or not there is a board.
 */
#include "match/playback/pawns/reveals.h"

#include "base/log.h"
#include "base/text.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/tile_indicators.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

Sequence Reveals::PlayRevealEvent(core::RevealEvent reveal) {
  constexpr float seconds = 0.5f;
  base::LogInfo(base::Format("Reveal: {0} at {1} (reason: {2})", reveal.PawnId, reveal.Position.ToString(), reveal.Reason));
  ui::SoundManager::Sfx(&ui::Sounds::pawnReveal);
  if (BoardRenderer* board = _stage.board()) {
    const GameState* after = _stage.StateAfter();
    const Pawn* survivor = after ? after->FindPawn(reveal.PawnId) : nullptr;
    // Only a pawn that is still alive after the turn is spawned; otherwise one whose object is
    // already gone through death would come back to the board.
    if (survivor && survivor->IsAlive) SpawnHiddenPawn(_stage, reveal.PawnId, reveal.Position);
    const BoardPawn* pawn = board->pawns().Find(reveal.PawnId);
    if (pawn && pawn->data.HasEffect(StatusEffectType::Invisibility))
      board->effects().PlayEffectExpireAnimation(reveal.PawnId, StatusEffectType::Invisibility);
    board->animations().SetPawnVisible(reveal.PawnId);
    // The highlight runs alongside and lasts as long as the wait below, so both end together.
    if (!reveal.Position.IsNone()) board->tiles().HighlightTile(reveal.Position, {}, seconds);
  }
  co_await engine::Seconds(seconds);
}

void SpawnHiddenPawn(const Stage& stage, Name pawnId, Position tile) {
  const GameState* before = stage.StateBefore();
  const Pawn* pawn = before ? before->FindPawn(pawnId) : nullptr;
  // A pawn the board already has is left alone, so calling this for a visible pawn makes no second
  // object.
  if (!pawn || !pawn->IsAlive || tile.IsNone() || !stage.board() || stage.board()->pawns().Find(pawnId)) return;
  stage.board()->pawns().SpawnPawnAtPosition(*pawn, tile);
}

}  // namespace match::playback
