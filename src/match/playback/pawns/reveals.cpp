#include "match/playback/pawns/reveals.h"

namespace match::playback {

using engine::Seconds;

Sequence Reveals::PlayRevealEvent(core::RevealEvent) { co_await Seconds(0.5); }

}  // namespace match::playback
