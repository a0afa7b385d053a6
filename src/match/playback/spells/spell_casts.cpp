#include "match/playback/spells/spell_casts.h"

#include "match/board/board_renderer.h"
#include "match/board/pawns/pawn_animations.h"

namespace match::playback {

using engine::Seconds;

Sequence SpellCasts::PlaySpellEvent(core::SpellCastEvent cast, Outcome outcome) {
  co_await Seconds(_stage.settings.spellAnimationDuration);
}

Sequence SpellCasts::PlayCasterAnimationAfterDelay(Name casterId, std::string animation, float delay) {
  if (delay > 0) co_await Seconds(delay);
  if (!_stage.board()) co_return;
  PawnAnimations& pawns = _stage.board()->animations();
  if (!pawns.PlayPawnSpellAnimation(casterId, animation)) pawns.PlayPawnStateAnimation(casterId, PawnStateAnim::Action);
}

}  // namespace match::playback
