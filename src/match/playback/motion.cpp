/*
 * Fades an object out, then destroys it.
 */
#include "match/playback/motion.h"

#include "match/board/pawns/pawn_maker.h"

namespace match::playback {

Sequence FadeOutAndDestroy(Ref<Object> object, float seconds) {
  // Ends early if the object goes away; otherwise its last step leaves it fully transparent.
  co_await Animate(object, seconds, [](Object& fading, float k) { SetPawnAlpha(&fading, 1 - k); });
  engine::Destroy(object);
}

Sequence DelayedFadeOutAndDestroy(Ref<Object> object, float delay, float seconds) {
  co_await engine::Seconds(delay);
  co_await FadeOutAndDestroy(object, seconds);
}

}  // namespace match::playback
