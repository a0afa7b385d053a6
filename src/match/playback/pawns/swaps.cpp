#include "match/playback/pawns/swaps.h"

namespace match::playback {

using engine::Seconds;

Sequence Swaps::PlaySwapEvent(core::SwapEvent) { co_await Seconds(0.4); }

}  // namespace match::playback
